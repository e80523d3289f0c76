import type { Day } from '../../../shared/days';
import type { TimeOffState } from '../../../shared/progression/timeOff';
import type { Slice } from './slice';

export interface TimeOff {
  /** Null before the first answer. */
  timeOff: TimeOffState | null;
  /** The day on which the user, on this device, chose to work although it is off. */
  workOverrideDay: Day | null;
  /** The user wants to work today. */
  workTodayOverride(): Promise<void>;
}

export const isRestingToday = ({ timeOff, workOverrideDay }: Pick<TimeOff, 'timeOff' | 'workOverrideDay'>): boolean =>
  timeOff !== null && workOverrideDay !== timeOff.today && timeOff.timeOffDays.includes(timeOff.today);

export const timeOff: Slice<TimeOff> = (set, get) => ({
  timeOff: null,
  workOverrideDay: null,
  async workTodayOverride() {
    const day = get().timeOff?.today;
    if (!day) return;
    set({ workOverrideDay: day });
    set({ timeOff: await window.api.timeOff.setWorkDay(day) });
  },
});
