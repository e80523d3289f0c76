import type { ReactNode } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { CloseButton } from '../kit/CloseButton';
import { Icon } from '../kit/Icon';
import { OriginDialog } from '../kit/OriginDialog';
import { AchievementIcon, badgeHue } from './AchievementIcon';
import { type BadgeView, badgeDetail, badgeDetailTexts } from './badgeDetail';
import { hallPillInk, type Mark, markOf } from './categories';

/** The size of every badge that is shown alone. */
export const DETAIL_BADGE_PX = 192;

interface BadgeDialogFrameProps {
  /** Over the whole window, or inside the dialog that it is drawn in. */
  mode: 'page' | 'layer';
  /** Says its name, and lends its colours. */
  label: string;
  mark: Mark;
  z?: number;
  onClose: () => void;
  children: (close: () => void) => ReactNode;
}

/** The dialog around any badge. */
export const BadgeDialogFrame = ({ mode, label, mark, children, ...dialog }: BadgeDialogFrameProps) => (
  <OriginDialog
    inside={mode === 'layer'}
    ariaLabel={label}
    className="badge-detail badge-hue"
    panelStyle={badgeHue(mark)}
    {...dialog}
  >
    {children}
  </OriginDialog>
);

interface BadgeDetailLayoutProps {
  /** The badge itself. */
  art: ReactNode;
  mark: Mark;
  category: string;
  /** The ink of the category's name, where its own would be too faint. */
  pillInk?: string;
  name: string;
  /** How such badges are earned. */
  how?: string | null;
  goal?: string | null;
  earned: boolean;
  status: string;
  /** More about that. */
  sub?: string | null;
  /** How much of the way is behind. */
  fraction?: number | null;
  progress?: string | null;
  onClose: () => void;
}

/** One badge, large, and all that is known of it. */
export function BadgeDetailLayout(props: BadgeDetailLayoutProps) {
  const { art, mark, category, pillInk, name, how, goal, earned, status, sub, fraction, progress, onClose } = props;
  return (
    <>
      <CloseButton onClick={onClose} />
      <div className="badge-art">{art}</div>
      <span className="badge-pill" style={{ color: pillInk }}>
        <Icon name={mark.icon} size={13} />
        {category}
      </span>
      <h2>{name}</h2>
      {how && <p>{how}</p>}
      {goal && <p>{goal}</p>}
      <hr />
      {earned ? (
        <p className="badge-got">
          <Icon name="hall_glory" size={16} className="badge-ink" />
          {status}
        </p>
      ) : (
        <p>{status}</p>
      )}
      {sub && <p>{sub}</p>}
      {typeof fraction === 'number' && (
        <div className="progress">
          <i style={{ width: `${(fraction * 100).toFixed(2)}%` }} />
        </div>
      )}
      {progress && <p className="badge-way">{progress}</p>}
    </>
  );
}

interface BadgeDetailDialogProps {
  view: BadgeView;
  mode: BadgeDialogFrameProps['mode'];
  onClose: () => void;
}

/** A badge of the user's own, or of somebody else. */
export function BadgeDetailDialog({ view, mode, onClose }: BadgeDetailDialogProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  const theme = useTovrin((state) => state.theme);
  const detail = badgeDetail(view, lang, zone);
  if (!detail) return null;
  const { category, status } = detail;
  const mark = markOf(category);
  const name = t(`achv.${view.id}` as 'achv.focus1');
  return (
    <BadgeDialogFrame mode={mode} label={name} mark={mark} onClose={onClose}>
      {(close) => (
        <BadgeDetailLayout
          art={<AchievementIcon id={view.id} unlocked={view.unlocked} size={DETAIL_BADGE_PX} />}
          mark={mark}
          category={t(`achvcat.${category}`)}
          pillInk={hallPillInk(category, theme)}
          name={name}
          // The hall says it for the whole category.
          how={mode === 'layer' ? t(`achvhow.${category}`) : null}
          earned={view.unlocked}
          fraction={status.kind === 'locked' ? status.fraction : null}
          onClose={close}
          {...badgeDetailTexts(detail, t)}
        />
      )}
    </BadgeDialogFrame>
  );
}
