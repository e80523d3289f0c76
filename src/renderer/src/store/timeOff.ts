import { type Day, today, weekdayOf } from '../../../shared/days';
import type { TimeOffState } from '../../../shared/progression/timeOff';
import { withinRange } from '../../../shared/recurrence';
import { keep, readKept } from './kept';
import type { Slice } from './slice';

export interface TimeOff {
  /** Null before the first answer. */
  timeOff: TimeOffState | null;
  /** The day on which the user, on this device, chose to work although it is off. */
  workOverrideDay: Day | null;
  loadTimeOff(): Promise<void>;
  /** The user wants to work today. */
  workTodayOverride(): Promise<void>;
  /** Another window may have been where the user chose to. */
  refreshWorkOverride(): void;
}

/** A day off, unless the user works all the same. */
export const isRestingToday = ({ timeOff, workOverrideDay }: Pick<TimeOff, 'timeOff' | 'workOverrideDay'>): boolean =>
  timeOff !== null && workOverrideDay !== timeOff.today && timeOff.timeOffDays.includes(timeOff.today);

/** As `isRestingToday`, for any day. A leave without an end says nothing of the days ahead. */
export function isRestingOnDate(state: Parameters<typeof isRestingToday>[0], date: Day | null): boolean {
  const { timeOff } = state;
  if (!timeOff || !date) return false;
  const { today, timeOffDays, leaves, weeks, restSchedule } = timeOff;
  if (date === today) return isRestingToday(state);
  if (date < today) return timeOffDays.includes(date);
  if (leaves.some(({ from, to }) => to !== null && withinRange(date, from, to))) return true;
  const planned = weeks.flatMap(({ days }) => days).find((day) => day.date === date);
  return planned?.rest ?? restSchedule?.weekdays.includes(weekdayOf(date)) ?? false;
}

export const WORK_OVERRIDE_KEY = 'tovrin.timeOff.workDay';

export const timeOff: Slice<TimeOff> = (set, get) => ({
  timeOff: null,
  workOverrideDay: readKept(WORK_OVERRIDE_KEY),
  async loadTimeOff() {
    set({ timeOff: await window.api.timeOff.get() });
  },
  async workTodayOverride() {
    const day = get().timeOff?.today ?? today(get().tz);
    keep(WORK_OVERRIDE_KEY, day);
    set({ workOverrideDay: day });
    set({ timeOff: await window.api.timeOff.setWorkDay(day) });
    // A working day counts for the streak.
    set({ progression: await window.api.progression.get() });
  },
  refreshWorkOverride() {
    const workOverrideDay = readKept(WORK_OVERRIDE_KEY);
    if (workOverrideDay !== get().workOverrideDay) set({ workOverrideDay });
  },
});
