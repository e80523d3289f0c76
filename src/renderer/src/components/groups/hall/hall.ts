import { isDay } from '../../../../../shared/days';
import { finite, list, number, record, text } from '../../../../../shared/read';
import { answered, readingsOf } from '../../../store/reading';
import type { GroupHallBadge } from '../../badges/groupBadges';
import { apiErrorKind } from '../../kit/apiError';

export interface GroupHallCategory {
  readonly id: string;
  /** Shown by a version that does not know the category. */
  readonly label: string;
  readonly how: string;
}

/** All badges of a group; within a category they stand in their order. */
export interface GroupHall {
  readonly categories: readonly GroupHallCategory[];
  readonly badges: readonly GroupHallBadge[];
}

function readBadge(value: unknown): GroupHallBadge | undefined {
  const said = record(value);
  const id = text(said.id);
  if (!id) return undefined;
  return {
    id,
    category: text(said.category),
    unit: text(said.unit),
    current: finite(said.current, 0),
    target: finite(said.target, 0),
    progress: finite(said.progress, 0),
    state: text(said.state),
    earnedOn: isDay(said.earnedOn) ? said.earnedOn : null,
    membersAtUnlock: number(said.membersAtUnlock) ?? null,
    contributorsAtUnlock: number(said.contributorsAtUnlock) ?? null,
    name: text(said.name),
    rule: text(said.rule),
  };
}

function readHall(answer: unknown): GroupHall {
  const { categories, badges } = record(answer);
  return {
    categories: list(categories, (category) => {
      const { id, label, how } = record(category);
      return { id: text(id), label: text(label), how: text(how) };
    }),
    badges: list(badges, readBadge),
  };
}

/** The service's answer: its hall, or the older list of achievements where it has none. */
export type Glory = { hall: GroupHall } | { old: unknown };

/** That of each group, as it was last heard of. */
export const gloryOf = readingsOf(async (groupId): Promise<Glory> => {
  try {
    return { hall: readHall(answered(await window.api.groups.hall(groupId))) };
  } catch (error) {
    if (apiErrorKind(error) !== 'notfound') throw error;
    return { old: answered(await window.api.groups.achievements(groupId)) };
  }
});
