import { byName } from '../../../../../shared/locale';
import type { GroupMember } from '../../../store/others/groupDetail';
import type { Direction } from '../list/order';

/** The figures that can be measured of a member. */
const FIGURES = ['weekly', 'daily', 'monthly', 'allTime', 'avgDaily'] as const;
export type Figure = (typeof FIGURES)[number];

export const MEMBER_SORTS = [...FIGURES, 'name', 'joined'] as const;
export type MemberSort = (typeof MEMBER_SORTS)[number];

export interface MemberOrder {
  sort: MemberSort;
  dir: Direction;
}
export const MEMBER_ORDER: MemberOrder = { sort: 'weekly', dir: 'desc' };

const isFigure = (sort: MemberSort): sort is Figure => (FIGURES as readonly string[]).includes(sort);

/** The figure in their rows: without one of its own, an order shows the week. */
export const figureOf = (sort: MemberSort): Figure => (isFigure(sort) ? sort : 'weekly');

/** Members who are measured have places. */
export const hasPlaces = isFigure;

/** In minutes. */
export const minutesOf = (member: GroupMember, figure: Figure): number =>
  figure === 'avgDaily' ? Math.round(member.allTime / Math.max(1, member.activeDays)) : member[figure];

type Compare = (one: GroupMember, other: GroupMember) => number;

const compare = (sort: MemberSort, named: Compare): Compare => {
  if (sort === 'name') return named;
  if (sort === 'joined')
    return (one, other) => Number(one.joinedAt > other.joinedAt) - Number(one.joinedAt < other.joinedAt);
  return (one, other) => minutesOf(one, sort) - minutesOf(other, sort);
};

/**
 * Members who rest come last, by name. Equal members keep the service's order both ways. A calm group has no other
 * order than names.
 */
export function orderMembers(
  members: readonly GroupMember[],
  { sort, dir }: MemberOrder,
  chill: boolean,
  lang: string,
): GroupMember[] {
  const named: Compare = (one, other) => byName(lang)(one.name, other.name);
  const by = compare(chill ? 'name' : sort, named);
  const way = dir === 'desc' && !chill ? -1 : 1;
  const active = members.filter(({ timeOff }) => !timeOff).sort((one, other) => way * by(one, other));
  return [...active, ...members.filter(({ timeOff }) => timeOff).sort(named)];
}
