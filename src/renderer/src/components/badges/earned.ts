import { type Day, dayOfInstant, isDay, isZone } from '../../../../shared/days';
import { writeInstant } from '../../../../shared/locale';
import { groupDate, writeDay } from '../../../../shared/months';

/** When a badge was earned. Its stamp is an instant, read in the user's zone, or of older versions a bare day. */

/** A time stands closer to its half of the day: "3:05pm". */
const tidyTime = (time: string): string => time.replace(/\s*([ap]m)\s*$/i, (_, half) => half.toLowerCase());

/** The day that the stamp names; undefined for one that cannot be read. */
function dayEarned(stamp: string | null, zone: string): Day | undefined {
  if (!stamp) return undefined;
  const isInstant = stamp.includes('T') && !Number.isNaN(Date.parse(stamp));
  const day = isInstant ? dayOfInstant(stamp, zone) : stamp;
  return isDay(day) ? day : undefined;
}

export interface Earned {
  date: string;
  /** Of an instant. */
  time?: string;
}

/** "March 5, 2026" and "3:05pm". */
export function formatEarned(stamp: string | null, locale: string, zone: string): Earned | null {
  const day = dayEarned(stamp, zone);
  if (!stamp || !day) return null;
  const date = writeDay(day, locale, { year: 'numeric', month: 'long', day: 'numeric' });
  if (!stamp.includes('T')) return { date };
  const timeZone = isZone(zone) ? zone : undefined;
  const time = writeInstant(Date.parse(stamp), locale, { hour: 'numeric', minute: '2-digit', timeZone });
  return { date, time: tidyTime(time) };
}

/** "5 Mar", of another year "5 Mar 2025". */
export function earnedCardDate(stamp: string | null, locale: string, zone: string, today: Day): string | null {
  const day = dayEarned(stamp, zone);
  return day ? groupDate(day, locale, day.slice(0, 4) !== today.slice(0, 4)) : null;
}
