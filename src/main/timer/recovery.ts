import { addDays, dayOf, today } from '../../shared/days';
import type { FocusCheckpoint } from './checkpoint';

export interface RecoveryPlan {
  seconds: number;
  day: 'today' | 'yesterday';
}

/** Where the focus of a checkpoint counts; null when it is older than yesterday. A time to come counts as today. */
export function planRecovery({ elapsedSec, at }: FocusCheckpoint, zone: string): RecoveryPlan | null {
  const now = today(zone);
  const day = at > 0 ? dayOf(at, zone) : '';
  if (day >= now) return { seconds: elapsedSec, day: 'today' };
  return day === addDays(now, -1) ? { seconds: elapsedSec, day: 'yesterday' } : null;
}
