import { liveTodaySeconds } from '../../../../shared/midnight';
import type { StreakToday } from '../../../../shared/progression/view';
import type { Tovrin } from '../../store/index';

type Counted = Pick<Tovrin, 'meterHold' | 'meterSessionEnded' | 'progression' | 'timer' | 'tz'>;

/** Today's focus beyond the seconds that the view tells. */
export function liveMeterSeconds(state: Counted, now: number): number {
  const { meterHold, meterSessionEnded, progression, timer, tz } = state;
  // Any newer view has the period in it.
  if (meterHold && meterHold.view === progression) return Math.max(0, meterHold.seconds);
  if (timer?.startedAt && timer.startedAt === meterSessionEnded) return 0;
  return liveTodaySeconds(timer, now, tz);
}

export interface StreakMeterState {
  caption: 'rest' | 'met' | 'need';
  /** 0 to 1. */
  fill: number;
  remainingSeconds: number;
}

/** How far today is on its way to count for the streak. `working`: the user works although the day is off. */
export function streakMeterState(today: StreakToday, working: boolean, liveSeconds = 0): StreakMeterState {
  if (today.resting && !working) return { caption: 'rest', fill: 1, remainingSeconds: 0 };
  const need = Math.max(1, today.needSeconds);
  const live = Math.max(0, liveSeconds);
  const focus = Math.max(0, today.focusSeconds) + live;
  // Without a running focus the core alone decides: a day does not always count by its seconds.
  if (today.met || (live > 0 && focus >= need)) return { caption: 'met', fill: 1, remainingSeconds: 0 };
  return { caption: 'need', fill: Math.min(1, focus / need), remainingSeconds: Math.max(0, need - focus) };
}
