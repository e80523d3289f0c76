import { expect, test, vi } from 'vitest';
import { addDays, dayOf, dayOfInstant, daysBetween, isDay, startOfDay, weekdayOf } from './days';

test.each([
  ['2026-03-05', 'Asia/Tokyo', '2026-03-04T15:00:00Z'],
  ['2026-03-05', 'Pacific/Kiritimati', '2026-03-04T10:00:00Z'],
  ['2026-03-05', 'Pacific/Niue', '2026-03-05T11:00:00Z'],
  // The clocks change on this day, not at its beginning.
  ['2026-03-29', 'Europe/Amsterdam', '2026-03-28T23:00:00Z'],
  // They skip midnight.
  ['2018-11-04', 'America/Sao_Paulo', '2018-11-04T03:00:00Z'],
])('%s begins in %s at %s', (day, zone, instant) => {
  const start = Date.parse(instant);
  expect(startOfDay(day, zone)).toBe(start);
  expect([dayOf(start - 1, zone), dayOf(start, zone)]).toEqual([addDays(day, -1), day]);
});

test('a zone that nobody knows is the system’s', () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const evening = Date.parse('2026-03-04T22:00:00Z');
  expect(dayOf(evening)).toBe('2026-03-05');
  expect(dayOf(evening, 'Mars/Olympus')).toBe(dayOf(evening));
  expect(startOfDay('2026-03-04', 'Mars/Olympus')).toBe(startOfDay('2026-03-04'));
});

test('days are counted by the calendar', () => {
  expect([addDays('2024-02-28', 1), addDays('2026-01-01', -1), addDays('2026-03-28', 2)]).toEqual([
    '2024-02-29',
    '2025-12-31',
    '2026-03-30',
  ]);
  expect([daysBetween('2026-03-28', '2026-03-30'), daysBetween('2026-01-01', '2025-01-01')]).toEqual([2, -365]);
  expect(weekdayOf('2026-03-01')).toBe(0);
});

test('only real dates are days', () => {
  expect(isDay('2024-02-29')).toBe(true);
  for (const other of ['2026-02-29', '2026-13-01', '2026-1-1', '2026-01-01T00', '', 20260101, null]) {
    expect(isDay(other), String(other)).toBe(false);
  }
});

test('an instant that is written down has its day in the user’s zone', () => {
  const day = (written: string) => dayOfInstant(written, 'Asia/Tokyo');
  expect(day(' 2026-03-04T20:00:00Z ')).toBe('2026-03-05');
  expect(dayOfInstant('2026-03-04T20:00:00Z', 'UTC')).toBe('2026-03-04');
  expect([day('2026-03-04'), day('no instant at all'), day(' ')]).toEqual(['2026-03-04', 'no instant', '']);
});
