import { type Day, today } from '../../../shared/days';
import type { TimeOffState } from '../../../shared/progression/timeOff';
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

/** Shared by the windows; a storage that fails has no choice in it. */
export const WORK_OVERRIDE_KEY = 'tovrin.timeOff.workDay';

function readWorkOverrideDay(): Day | null {
  try {
    return localStorage.getItem(WORK_OVERRIDE_KEY) || null;
  } catch {
    return null;
  }
}

function writeWorkOverrideDay(day: Day): void {
  try {
    localStorage.setItem(WORK_OVERRIDE_KEY, day);
  } catch {
    // It holds for the life of this page.
  }
}

export const timeOff: Slice<TimeOff> = (set, get) => ({
  timeOff: null,
  workOverrideDay: readWorkOverrideDay(),
  async loadTimeOff() {
    set({ timeOff: await window.api.timeOff.get() });
  },
  async workTodayOverride() {
    const day = get().timeOff?.today ?? today(get().tz);
    writeWorkOverrideDay(day);
    set({ workOverrideDay: day });
    set({ timeOff: await window.api.timeOff.setWorkDay(day) });
    // A working day counts for the streak.
    set({ progression: await window.api.progression.get() });
  },
  refreshWorkOverride() {
    const workOverrideDay = readWorkOverrideDay();
    if (workOverrideDay !== get().workOverrideDay) set({ workOverrideDay });
  },
});
