import type { PlanBadge as Badge } from '../../../../shared/plan/draft';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';

/** The effect of an import on a row, told by word and tone. */
const STYLES: Record<Badge, string> = {
  new: 'is-good',
  active: 'is-good',
  updated: 'is-updated',
  needsFix: 'is-wrong',
  unchanged: '',
  archived: '',
  notAdded: 'is-faint',
  leftAlone: 'is-faint',
};

export function PlanBadge({ badge }: { badge: Badge }) {
  const t = useT();
  return (
    <span className={`plan-badge ${STYLES[badge]}`}>
      {badge === 'archived' && <Icon name="archive" size={12} />}
      {t(`plan.badge.${badge}`)}
    </span>
  );
}
