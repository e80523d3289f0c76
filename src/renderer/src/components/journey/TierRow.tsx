/*
 * Shows one tier of another person's journey as a button that folds its level cells in and out. It
 * holds no state: what is open, chosen or once opened comes from the parent, and presses go back
 * to it. Two places on the ladder meet here and must not be mixed up: the subject's decides the
 * chip and the locks, the viewer's decides whether the world is shown whole or as a preview.
 */
import type { JourneyTier } from '../../../../shared/media/scenes';
import { SUBLEVELS, TIERS } from '../../../../shared/media/scenes';
import { isUnlocked, overallLevelFor } from '../../../../shared/progression/journey';
import { useT } from '../../useT';
import { Collapse } from '../kit/Collapse';
import { Icon } from '../kit/Icon';
import type { JourneyElementView } from './JourneyElementDialog';
import { LevelCell } from './LevelCell';
import { elementAt, LEVELS_IN_TIER, tierState } from './ladder';
import { StageIcon } from './StageIcon';
import { TierChip } from './TierChip';
import { TierScene } from './TierScene';

interface TierRowProps {
  scene: JourneyTier;
  /** The worlds are still to come. */
  pending: boolean;
  /** Where the person is whose journey it is. */
  subjectTier: number;
  subjectSublevel: number;
  /** The level that they work towards, and how much of the way is behind them. */
  nextLevel: number | undefined;
  /**
   * A share from 0 to 1, handed only to the cell of nextLevel.
   */
  progress: number;
  /** Where the user is: further worlds are not given away. */
  viewerTier: number;
  /** The level that was chosen, in whatever tier. */
  selected: number;
  /**
   * Called for every pressed cell, with or without a picture.
   */
  onSelect: (level: number) => void;
  onOpenElement: (view: JourneyElementView) => void;
  open: boolean;
  /** Its pictures are fetched from then on. */
  everOpened: boolean;
  onToggle: () => void;
}

/** One tier in the journey of somebody else. */
export function TierRow(props: TierRowProps) {
  const { scene, pending, subjectTier, subjectSublevel, nextLevel, progress, viewerTier, selected } = props;
  const { onSelect, onOpenElement, open, everOpened, onToggle } = props;
  const { tier } = scene;
  const t = useT();
  // Measured by the subject: for a viewer in tier 2, a person in tier 3 still makes this row
  // current, while its scene stays a preview.
  const state = tierState(tier, subjectTier);
  // The first overall level of the tier: 21 for tier 3, so with ten sublevels the range reads 21
  // to 30.
  const from = overallLevelFor(tier, 1);
  return (
    <li className={`tier-row is-${state}`}>
      <button type="button" aria-expanded={open} onClick={onToggle}>
        <TierScene world={scene} reached={viewerTier >= tier} pending={pending} glyph={24} />
        <span className="min-w-0 flex-1">
          <b>
            <StageIcon stage={tier} size={22} />
            <span className="cut">{t(`title.${tier}` as 'title.1')}</span>
          </b>
          <small>
            {tier === TIERS
              ? t('growth.lvRangeMax', { n: from })
              : t('growth.lvRange', { from, to: from + SUBLEVELS - 1 })}
          </small>
        </span>
        <TierChip state={state} here={t('profile.journey.theyAreHere')} />
        <Icon name={open ? 'chevron_down' : 'chevron_right'} size={16} />
      </button>
      <Collapse open={open}>
        {everOpened && (
          <div className="level-cells">
            {LEVELS_IN_TIER.map((sublevel) => {
              const level = overallLevelFor(tier, sublevel);
              // Never true at the end of the ladder, where nextLevel is undefined.
              const isNext = level === nextLevel;
              // The next level carries the ring and no lock, though it is not reached yet: for
              // somebody at 25, level 26 is free of the lock and 27 has it.
              const locked = !isNext && !isUnlocked(tier, sublevel, subjectTier, subjectSublevel);
              return (
                <LevelCell
                  key={level}
                  level={level}
                  element={elementAt(scene, sublevel)}
                  near
                  pending={pending}
                  locked={locked}
                  progress={isNext ? progress : undefined}
                  selected={selected === level}
                  label={String(level)}
                  onPress={(el, url) => {
                    // Choosing comes first and needs no picture; the dialog opens only if there is
                    // an element with a loaded picture.
                    onSelect(level);
                    if (el && url) onOpenElement({ el, url, level, tier, sublevel, locked });
                  }}
                />
              );
            })}
          </div>
        )}
      </Collapse>
    </li>
  );
}
