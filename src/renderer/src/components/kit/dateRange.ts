import type { Day } from '../../../../shared/days';
import { type Month, toYmd } from '../../../../shared/months';
import { withinRange } from '../../../../shared/recurrence';

interface Offered {
  /** The days that there is something on, in any order. */
  available: readonly Day[];
  /** Every day between the oldest and the newest of them can be picked too. */
  selectableInRange: boolean;
  /** The days that the other end of the range leaves open. */
  min: Day;
  max: Day;
}

/** The oldest and the newest; both empty where there is none. */
export function endsOf(days: readonly Day[]): readonly [oldest: Day, newest: Day] {
  const inOrder = days.toSorted();
  return [inOrder[0] ?? '', inOrder.at(-1) ?? ''];
}

const keyOf = ({ year, month }: Month): string => toYmd(year, month, 1).slice(0, 7);

/** Which days, months and years of a calendar can be chosen for one end of a range. */
export function rangeRules({ available, selectableInRange, min, max }: Offered) {
  if (selectableInRange) {
    const [oldest, newest] = endsOf(available);
    return {
      canPick: (day: Day) => withinRange(day, oldest, newest) && withinRange(day, min, max),
      canOpenMonth: (month: Month) => withinRange(keyOf(month), oldest.slice(0, 7), newest.slice(0, 7)),
      canOpenYear: () => true,
    };
  }
  const days = new Set(available.filter((day) => withinRange(day, min, max)));
  const months = new Set([...days].map((day) => day.slice(0, 7)));
  const years = new Set([...days].map((day) => Number(day.slice(0, 4))));
  return {
    canPick: (day: Day) => days.has(day),
    canOpenMonth: (month: Month) => months.has(keyOf(month)),
    canOpenYear: (year: number) => years.has(year),
  };
}
