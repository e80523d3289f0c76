import { writeTime } from '../../kit/clockTime';

const NEXT_DAY = '09:00';
const STEP = 5;
const LAST_MINUTE = 24 * 60 - 1;

/** The first time that an alarm proposes: today a while from now, on another day the morning. */
export function defaultTime(isToday: boolean, now = new Date()): string {
  if (!isToday) return NEXT_DAY;
  const soon = now.getHours() * 60 + now.getMinutes() + STEP;
  // Shortly before midnight the day has no later one.
  const minutes = Math.min(Math.ceil(soon / STEP) * STEP, LAST_MINUTE);
  return writeTime({ hour: Math.floor(minutes / 60), minute: minutes % 60 });
}

/** A text that is no time at all counts as past too. */
export const isPast = (instant: string, now = Date.now()): boolean => !(new Date(instant).getTime() > now);
