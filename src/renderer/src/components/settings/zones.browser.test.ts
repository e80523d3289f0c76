/*
 * Checks the list of time zones for duplicates, outdated names and order, and the offsets, which
 * are counted in minutes, for their written form.
 */
import { expect, test } from 'vitest';
import { formatOffset, getAllTimezones, nameOfToday, offsetAt } from './zones';

test('every zone stands once, by its name of today, from the west to the east', () => {
  const zones = getAllTimezones();
  const ids = zones.map(({ id }) => id);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids).toEqual(expect.arrayContaining(['UTC', 'Asia/Kolkata', 'Europe/Kyiv', 'America/Argentina/Buenos_Aires']));
  expect(ids).not.toContain('Asia/Calcutta');
  const offsets = zones.map(({ offset }) => offset);
  expect(offsets).toEqual(offsets.toSorted((a, b) => a - b));
  // The list has to reach further west than UTC-10:00, which is -600.
  expect(offsets.at(0)).toBeLessThan(-600);
  // The browser takes either name.
  const now = Date.now();
  for (const id of ['Asia/Calcutta', 'Europe/Kiev', 'Pacific/Truk']) {
    expect(offsetAt(nameOfToday(id), now)).toBe(offsetAt(id, now));
  }
});

test.each([
  ['Asia/Kolkata', 'UTC+05:30'],
  ['America/St_Johns', 'UTC-03:30'],
  ['UTC', 'UTC+00:00'],
  ['Nowhere/Else', 'UTC+00:00'],
])('the offset of %s in winter', (zone, text) => {
  // A fixed day in January keeps summer time out of it: St. John's is at -03:30 then. An unknown
  // zone counts as UTC.
  expect(formatOffset(offsetAt(zone, Date.UTC(2026, 0, 15)))).toBe(text);
});
