/**
 * Calendar days as people count them: `YYYY-MM-DD` in the zone they live in. Day keys compare as text.
 * A zone that is empty or unknown means the system's own.
 */
export type Day = string;

const HOUR = 3_600_000;
const formatters = new Map<string, Intl.DateTimeFormat>();

/** None for the system's own zone: a date knows that by itself, and the first of these takes the browser some time. */
function formatterOf(zone: string): Intl.DateTimeFormat | undefined {
  const known = formatters.get(zone);
  if (known || !isZone(zone)) return known;
  const options = { calendar: 'iso8601', numberingSystem: 'latn', year: 'numeric', month: '2-digit', day: '2-digit' };
  const made = new Intl.DateTimeFormat('en', { ...options, timeZone: zone } as Intl.DateTimeFormatOptions);
  formatters.set(zone, made);
  return made;
}

export function isZone(zone: unknown): zone is string {
  if (typeof zone !== 'string' || zone === '') return false;
  try {
    new Intl.DateTimeFormat('en', { timeZone: zone });
    return true;
  } catch {
    return false;
  }
}

const written = (year: unknown, month: unknown, day: unknown): Day =>
  `${String(year).padStart(4, '0')}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}`;

/** The day of an instant. */
export function dayOf(ms: number, zone = ''): Day {
  const formatter = formatterOf(zone);
  if (!formatter) {
    const at = new Date(ms);
    return written(at.getFullYear(), at.getMonth() + 1, at.getDate());
  }
  const parts: Partial<Record<Intl.DateTimeFormatPartTypes, string>> = {};
  for (const { type, value } of formatter.formatToParts(ms)) parts[type] = value;
  return written(parts.year, parts.month, parts.day);
}

export const today = (zone = ''): Day => dayOf(Date.now(), zone);

/** The day of an instant as it is written down; a day stays that day, and what is neither its first ten characters. */
export function dayOfInstant(instant: string, zone = ''): Day {
  const written = instant.trim();
  const ms = /^\d{4}-\d{2}-\d{2}$/.test(written) ? Number.NaN : Date.parse(written);
  return Number.isNaN(ms) ? written.slice(0, 10) : dayOf(ms, zone);
}

const utc = (day: Day): number => Date.parse(`${day}T00:00:00Z`);

/** True for real calendar dates only: no 30 February. */
export function isDay(value: unknown): value is Day {
  if (typeof value !== 'string' || !/^\d{4}-\d{2}-\d{2}$/.test(value)) return false;
  const ms = utc(value);
  return Number.isFinite(ms) && new Date(ms).toISOString().startsWith(value);
}

export const addDays = (day: Day, days: number): Day =>
  new Date(utc(day) + days * 24 * HOUR).toISOString().slice(0, 10);

/** Calendar days from `from` to `to`; negative when `to` is earlier. */
export const daysBetween = (from: Day, to: Day): number => Math.round((utc(to) - utc(from)) / (24 * HOUR));

/** 0 is Sunday. */
export const weekdayOf = (day: Day): number => new Date(utc(day)).getUTCDay();

/** The first day of its week. */
export const mondayOf = (day: Day): Day => addDays(day, -((weekdayOf(day) + 6) % 7));

/** The instant at which the day begins. Where the clock skips midnight, that is the first moment after it. */
export function startOfDay(day: Day, zone = ''): number {
  let before = Math.floor((utc(day) - 16 * HOUR) / 1000);
  let within = Math.floor((utc(day) + 16 * HOUR) / 1000);
  while (within - before > 1) {
    const middle = Math.floor((before + within) / 2);
    if (dayOf(middle * 1000, zone) < day) before = middle;
    else within = middle;
  }
  return within * 1000;
}
