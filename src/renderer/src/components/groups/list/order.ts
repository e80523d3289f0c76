/*
 * Filters and sorts the user's groups. Comparators are written for ascending order, and descending
 * reverses the finished result.
 */
import { byName } from '../../../../../shared/locale';
import type { Group, Visibility } from '../../../store/others/group';

export const MINE_SORTS = ['newest', 'name', 'members', 'daily', 'weekly', 'monthly'] as const;
export type MineSort = (typeof MINE_SORTS)[number];
export type Direction = 'asc' | 'desc';

export interface MineOrder {
  show: 'all' | Visibility;
  sort: MineSort;
  dir: Direction;
}
export const MINE_ORDER: MineOrder = { show: 'all', sort: 'newest', dir: 'desc' };

/**
 * A missing text counts as empty and so comes first when ascending.
 */
const byText = (one = '', other = ''): number => (one === other ? 0 : one < other ? -1 : 1);

const COMPARE: Readonly<Record<MineSort, (one: Group, other: Group, lang: string) => number>> = {
  // Equal creation times fall back to the id: 7 comes before 12 ascending, after it descending.
  newest: (one, other) => byText(one.createdAt, other.createdAt) || Number(one.id) - Number(other.id),
  name: (one, other, lang) => byName(lang)(one.name, other.name),
  members: (one, other) => one.members - other.members,
  daily: (one, other) => one.currentDaily - other.currentDaily,
  weekly: (one, other) => one.currentWeekly - other.currentWeekly,
  monthly: (one, other) => one.currentMonthly - other.currentMonthly,
};

/** Downwards is upwards read from the end, also where groups are equal. */
export function filterSortMine(groups: readonly Group[], { show, sort, dir }: MineOrder, lang: string): Group[] {
  // The filter makes a new array, so sorting and reversing in place leave the caller's list
  // untouched.
  const shown = groups
    .filter(({ visibility }) => show === 'all' || visibility === show)
    .sort((one, other) => COMPARE[sort](one, other, lang));
  return dir === 'desc' ? shown.reverse() : shown;
}
