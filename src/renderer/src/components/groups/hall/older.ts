import type { Translate } from '../../../../../i18n/translate';
import { finite, type Json, list, record, text } from '../../../../../shared/read';
import { isSet } from '../../../store/others/group';
import type { GroupHallBadge } from '../../badges/groupBadges';
import type { GroupHall } from './hall';

/** The answer of a service without a hall of badges: fewer achievements, in sections of its own. */
const OLD_CATEGORIES = ['general', 'goals', 'focus'] as const;
type OldCategory = (typeof OLD_CATEGORIES)[number];

/** Those that count what each member does. */
const OLD_CHILL_HIDDEN: readonly string[] = ['allHands', 'inSync', 'allIn'];

/** No category of badges is called so: these have the common icon and colours. */
const oldCategoryId = (section: OldCategory): string => `old-${section}`;

const oldSectionOf = ({ category }: Json): OldCategory =>
  OLD_CATEGORIES.find((section) => section === text(category)) ?? 'general';

/** They are counted in whole per cent, in tenths of hours, or in whole numbers. */
function counted({ unit, current, target }: Json): Pick<GroupHallBadge, 'current' | 'target'> {
  const value = finite(current, 0);
  if (unit === 'percent') return { current: Math.floor(value * 100), target: 100 };
  const part = unit === 'hoursPerMember' ? 10 : 1;
  return { current: Math.floor(value * part) / part, target: finite(target, 0) };
}

interface Setting {
  chill: boolean;
  t: Translate;
}

/** The same achievements, as a hall has them. */
export function hallFromOldAchievements(old: unknown, { chill, t }: Setting): GroupHall {
  const rows = list(record(old).achievements, record).filter(
    ({ id }) => !chill || !OLD_CHILL_HIDDEN.includes(text(id)),
  );
  const badges = OLD_CATEGORIES.flatMap((section) =>
    rows
      .filter((row) => oldSectionOf(row) === section)
      .map((row): GroupHallBadge => {
        const id = text(row.id);
        const key = `groups.ach.${id}.title`;
        const name: string = t(key as 'groups.ach.firstFocus.title');
        return {
          id,
          category: oldCategoryId(section),
          unit: text(row.unit),
          ...counted(row),
          progress: finite(row.progress, 0),
          state: isSet(row.earned) ? 'earned' : 'locked',
          earnedOn: null,
          membersAtUnlock: null,
          contributorsAtUnlock: null,
          name: name === key ? id : name,
          rule: '',
        };
      }),
  );
  const categories = OLD_CATEGORIES.map((section) => ({
    id: oldCategoryId(section),
    label: t(`groups.ach.cat.${section}`),
    how: '',
  })).filter(({ id }) => badges.some(({ category }) => category === id));
  return { categories, badges };
}
