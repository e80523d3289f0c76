import { clamp } from '../../shared/read';

export interface ExtendedBlock {
  /** Whole minutes that the planned length moves. */
  applied: number;
  /** Seconds left. */
  countdown: number;
  /** Minutes from start to end, perhaps with a fraction. */
  planned: number;
}

/** Grows a focus block up to `maxMinutes`, or gives minutes back down to a block of one minute. */
export function extendedBlock(countdown: number, planned: number, change: number, maxMinutes: number): ExtendedBlock {
  const asked = wholeMinutes(change);
  const applied =
    asked > 0
      ? Math.min(asked, Math.max(0, Math.floor(maxMinutes - planned)))
      : Math.max(asked, Math.min(0, Math.ceil(1 - planned)));
  if (applied === 0) return { applied: 0, countdown, planned };
  return { applied, countdown: clamp(countdown + applied * 60, 0, maxMinutes * 60), planned: planned + applied };
}

/** Asking for a little moves at least one minute. */
function wholeMinutes(change: number): number {
  if (change > 0) return Math.max(1, Math.round(change));
  return change < 0 ? Math.min(-1, Math.round(change)) : 0;
}
