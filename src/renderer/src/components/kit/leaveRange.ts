import { addDays, type Day, isDay } from '../../../../shared/days';
import type { Month } from '../../../../shared/months';
import { clamp } from '../../../../shared/read';
import { withinRange } from '../../../../shared/recurrence';

/** Which days a range can begin and end on, and which two months are shown to choose them. */

/** Both ends are included, and one that is not given is open. */
export interface Stretch {
  from?: Day;
  to?: Day;
}

export interface LeaveRange {
  /** Empty while it is not chosen. */
  from: Day;
  /** Empty while the range is open. */
  to: Day;
  /** The days that are offered, from the first to the last. */
  first: Day;
  last: Day;
  /** Days that are taken: no range has any of them. */
  blocked?: readonly Stretch[];
  /** The latest end. */
  maxTo?: Day;
  /** The start is fixed, and only the end can be chosen. */
  lockFrom?: boolean;
}

/** Gets what has changed; an empty end is none. */
export type RangePatch = Partial<Record<'from' | 'to', Day>>;

const earliest = (...days: Day[]): Day => days.filter(Boolean).sort()[0] ?? '';
const latest = (...days: Day[]): Day => days.sort().at(-1) ?? '';

export function leaveRules({ from, to, first, last, blocked = [], maxTo = '', lockFrom = false }: LeaveRange) {
  const choosesEnd = lockFrom || (from !== '' && to === '');
  /** The first day after the start that is taken. */
  const wall = earliest(
    ...blocked.map((taken) => {
      const day = latest(first, taken.from ?? '', from && addDays(from, 1));
      return withinRange(day, taken.from, earliest(last, taken.to ?? '')) ? day : '';
    }),
  );
  const end = choosesEnd ? earliest(last, isDay(maxTo) ? maxTo : '', wall && addDays(wall, -1)) : last;
  const isTaken = (day: Day) =>
    withinRange(day, first, last) && blocked.some((one) => withinRange(day, one.from, one.to));
  const canPick = (day: Day): boolean =>
    withinRange(day, first, last) && !isTaken(day) && (choosesEnd && day >= from ? day <= end : !lockFrom);
  return {
    isTaken,
    canPick,
    pick: (day: Day): RangePatch => (choosesEnd && day >= from ? { to: day } : { from: day, to: '' }),
    /** No month after it has a day to choose. */
    lastMonth: choosesEnd && isDay(maxTo) ? earliest(last, maxTo) : last,
  };
}

/** Months counted through all years, so that one follows the other. */
export const countOf = (day: Day): number => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - 1;
export const monthAt = (count: number): Month => ({ year: Math.floor(count / 12), month: count % 12 });

/** The months of the two calendars. The left one is always the earlier; they need not be neighbours. */
export interface Panes {
  left: number;
  right: number;
}

/** The first and the last month that can be shown. */
export type MonthBounds = readonly [first: number, last: number];

/** Shows another month on one side. The other side makes room. */
export function showMonth({ left, right }: Panes, side: keyof Panes, month: number, [first, last]: MonthBounds): Panes {
  if (side === 'left') {
    const shown = clamp(month, first, last - 1);
    return { left: shown, right: Math.max(right, shown + 1) };
  }
  const shown = clamp(month, first + 1, last);
  return { left: Math.min(left, shown - 1), right: shown };
}
