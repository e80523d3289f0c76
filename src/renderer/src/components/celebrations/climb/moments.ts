import type { Day } from '../../../../../shared/days';
import type { StreakMoment, StreakNow } from '../../../../../shared/progression/view';
import { keep, readKept } from '../../../store/kept';

/** The day whose streak this device has shown last, for each user. */
const seenKey = (scope: string) => `tovrin.streakClimb.seen:${scope}`;
export const readSeen = (scope: string): Day | null => readKept(seenKey(scope));
export const markSeen = (scope: string, date: Day): void => keep(seenKey(scope), date);

/** The streak to show, of the one that waits and the one that comes. */
export function newerMoment(waiting: StreakMoment | null, coming: StreakMoment): StreakMoment {
  if (!waiting || waiting.scope !== coming.scope) return coming;
  if (waiting.date !== coming.date) return waiting.date > coming.date ? waiting : coming;
  return coming.streak >= waiting.streak ? coming : waiting;
}

/** The verdict on a streak that was waiting, now that its time has come. */
export function playVerdict(moment: StreakMoment, now: StreakNow, seen: Day | null) {
  if (moment.scope !== now.scope) return 'account';
  if (moment.date !== now.date) return 'stale';
  if (seen === moment.date) return 'seen';
  return now.met && now.streak === moment.streak ? 'play' : 'taken-back';
}
