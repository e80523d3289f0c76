/// <reference lib="esnext.temporal" />

import { two } from '../../../../lib/clock';

export interface Zone {
  /** Its name of today. */
  id: string;
  /** Minutes east of UTC, now. */
  offset: number;
}

/** The browser goes on calling these by the names that they had long ago. */
const RENAMED: Readonly<Record<string, string>> = {
  'Africa/Asmera': 'Africa/Asmara',
  'America/Buenos_Aires': 'America/Argentina/Buenos_Aires',
  'America/Catamarca': 'America/Argentina/Catamarca',
  'America/Coral_Harbour': 'America/Atikokan',
  'America/Cordoba': 'America/Argentina/Cordoba',
  'America/Godthab': 'America/Nuuk',
  'America/Indianapolis': 'America/Indiana/Indianapolis',
  'America/Jujuy': 'America/Argentina/Jujuy',
  'America/Louisville': 'America/Kentucky/Louisville',
  'America/Mendoza': 'America/Argentina/Mendoza',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Atlantic/Faeroe': 'Atlantic/Faroe',
  'Etc/UTC': 'UTC',
  'Europe/Kiev': 'Europe/Kyiv',
  'Pacific/Enderbury': 'Pacific/Kanton',
  'Pacific/Ponape': 'Pacific/Pohnpei',
  'Pacific/Truk': 'Pacific/Chuuk',
};

export const nameOfToday = (id: string): string => RENAMED[id] ?? id;

/** Where the browser does not say which zones there are. */
const SOME = [
  ...['Europe/Amsterdam', 'Europe/London', 'Europe/Paris', 'Europe/Berlin', 'America/New_York', 'America/Chicago'],
  ...['America/Denver', 'America/Los_Angeles', 'America/Sao_Paulo', 'Asia/Dubai', 'Asia/Tehran', 'Asia/Kolkata'],
  ...['Asia/Singapore', 'Asia/Tokyo', 'Australia/Sydney'],
];

function supported(): readonly string[] {
  try {
    const names = Intl.supportedValuesOf('timeZone');
    return names.length > 0 ? names : SOME;
  } catch {
    return SOME;
  }
}

/** Minutes east of UTC at an instant; 0 in a zone that nobody knows. */
export function offsetAt(zone: string, ms: number): number {
  try {
    // A date formatter would know it too, but to make one for each zone holds the page up.
    const there = Temporal.Instant.fromEpochMilliseconds(ms).toZonedDateTimeISO(zone);
    return Math.round(there.offsetNanoseconds / 60e9);
  } catch {
    return 0;
  }
}

export function formatOffset(minutes: number): string {
  const far = Math.abs(minutes);
  return `UTC${minutes < 0 ? '-' : '+'}${two(Math.floor(far / 60))}:${two(far % 60)}`;
}

let known: readonly Zone[] | undefined;

/**
 * Every zone, from the west to the east. Made once: a page that stays open over a change of clocks shows the old
 * offsets.
 */
export function getAllTimezones(): readonly Zone[] {
  if (known) return known;
  const now = Date.now();
  const { compare } = new Intl.Collator();
  const zones = [...new Set(['UTC', ...supported().map(nameOfToday)])].map((id) => ({ id, offset: offsetAt(id, now) }));
  known = zones.sort((a, b) => a.offset - b.offset || compare(a.id, b.id));
  return known;
}
