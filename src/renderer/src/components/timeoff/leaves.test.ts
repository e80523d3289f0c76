/*
 * Tests two rules about leaves: which days off count as standing ones, and how a filed leave is
 * told from a refused one. Both run on plain fixtures with a fixed today.
 */
import { expect, test } from 'vitest';
import type { LeaveEntry } from '../../../../shared/progression/timeOff';
import { aTimeOff } from '../../testing/fixtures';
import { isFiled, standingRest } from './leaves';

const TODAY = '2026-03-04';

const aLeave = (from: string, to: string | null, note?: string): LeaveEntry => ({
  index: 0,
  from,
  to,
  note,
  status: 'future',
  locked: false,
  startLocked: false,
  deletable: true,
});

test('days of a leave are no standing days off', () => {
  const timeOff = aTimeOff({
    today: TODAY,
    restSchedule: { weekdays: [0] },
    leaves: [aLeave('2026-02-10', '2026-02-12')],
    timeOffDays: ['2026-02-08', '2026-02-11'],
  });
  // February 11 lies in the leave and drops out, while the 8th stays. The Sundays after today come
  // from the schedule, and the set keeps the order in which the days were walked.
  expect([...standingRest(timeOff)].slice(0, 3)).toEqual(['2026-02-08', '2026-03-08', '2026-03-15']);
});

test.each([
  { name: 'as it was asked for', to: '2026-03-12', isThere: true },
  { name: 'open, up to the next one', to: '', isThere: true },
  { name: 'with another end than was asked for', to: '2026-03-11', isThere: false },
  { name: 'with another note', to: '2026-03-12', note: 'Porto', isThere: false },
])('a leave is filed or not: $name', ({ to, note = '', isThere }) => {
  // The second leave begins the day after the first ends. That makes the first look cut short,
  // which is how a draft without an end is recognised as filed; a draft that ends on the 11th is
  // not, as the filed end is later.
  const leaves = [aLeave('2026-03-10', '2026-03-12'), aLeave('2026-03-13', '2026-03-20')];
  expect(isFiled(aTimeOff({ today: TODAY, leaves }), { from: '2026-03-10', to, note })).toBe(isThere);
});
