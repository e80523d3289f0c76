/*
 * Draws one step of the task plan as a list row whose title, tag and minutes are edited in place.
 * It holds no values itself: the typed text is cleaned here, handed to the owner through
 * callbacks, and comes back as new props. With a tag the row shows a removable chip, without one a
 * field that adds it.
 */
import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { useChip } from '../kit/useChip';
import { useKeptFocus } from '../kit/useKeptFocus';
import { readStepMinutes, tagColor } from './entries';
import { InPlace } from './InPlace';

interface PlanRowProps {
  title: string;
  /**
   * Undefined and 0 both read as no length, and the row then offers to add one.
   */
  minutes?: number;
  tag?: string;
  /**
   * Called with a trimmed title that is neither empty nor the present one.
   */
  onTitle: (title: string) => void;
  /**
   * Undefined takes the length away.
   */
  onMinutes: (minutes: number | undefined) => void;
  /**
   * A typed " home " arrives as "home"; a blank text or the remove button gives undefined.
   */
  onTag: (tag: string | undefined) => void;
  onDelete: () => void;
}

/** A step of the first task. All that it says is pressed to be edited. */
export function PlanRow({ title, minutes, tag, onTitle, onMinutes, onTag, onDelete }: PlanRowProps) {
  const t = useT();
  // Setting or removing the tag swaps the pressed element for another, so the tag is the value
  // that this hook watches.
  const kept = useKeptFocus(tag);
  const rename = (text: string) => {
    const next = text.trim();
    if (next && next !== title) onTitle(next);
  };
  const changeMinutes = (text: string) => {
    // A blank text gives undefined and clears the length, "12.6" gives 13 if that is within the
    // limits, and "abc" gives null, which leaves the old length.
    const next = readStepMinutes(text);
    if (next !== null) onMinutes(next);
  };
  return (
    <li>
      <StepStar />
      <InPlace className="first-title" value={title} label={title} tip={t('onboard.ai.editHint')} onCommit={rename}>
        {title}
      </InPlace>
      <div className="flex" {...kept}>
        {tag ? (
          <StepTag name={tag} onRemove={() => onTag(undefined)} />
        ) : (
          <InPlace
            className="chip chip-btn"
            value=""
            label={t('onboard.ai.tag')}
            tip={t('onboard.ai.addTag')}
            onCommit={(text) => onTag(text.trim() || undefined)}
            data-next
          >
            <Icon name="add" size={12} />
            {t('onboard.ai.tag')}
          </InPlace>
        )}
      </div>
      <InPlace
        className="how-long num"
        value={minutes || ''}
        label={t('onboard.ai.addTime')}
        tip={t('onboard.ai.editHint')}
        within={[MIN_MINUTES, MAX_FOCUS_MINUTES]}
        onCommit={changeMinutes}
      >
        <Icon name="clock_time" size={12} />
        {minutes ? t('unit.min', { n: minutes }) : t('onboard.ai.addTime')}
      </InPlace>
      <IconButton label={t('onboard.ai.removeStep')} className="small" onClick={onDelete}>
        <Icon name="close" size={12} strokeWidth={2} />
      </IconButton>
    </li>
  );
}

/**
 * A component of its own because useChip is a hook: called in the row's tag branch, it would run
 * in some renders and not in others. The tint follows from the name: "a" has the code 97, and 97 %
 * 8 picks the second colour.
 */
function StepTag({ name, onRemove }: { name: string; onRemove: () => void }) {
  const t = useT();
  const label = t('onboard.ai.removeTag');
  return (
    <span className="chip is-solved" style={useChip(tagColor(name))}>
      <span>{name}</span>
      <Press className="chip-remove" tip={label} aria-label={label} onClick={onRemove} data-next>
        <Icon name="close" size={10} strokeWidth={2.4} />
      </Press>
    </span>
  );
}

/** The steps of a task are a constellation too. */
export const StepStar = () => (
  <svg className="step-star" viewBox="-6 -6 12 12" aria-hidden="true">
    <path d="M0-5L1.2-1.2 5 0 1.2 1.2 0 5-1.2 1.2-5 0-1.2-1.2z" />
  </svg>
);
