/*
 * Checks by a table which days can be picked for a range and what a pick changes, then how two
 * shown months push each other along. The cases of the table share one window and one set of taken
 * days, and each adds only the fields that matter to it. The days are plain strings, so no clock
 * is involved.
 */
import { expect, test } from 'vitest';
import { countOf, type LeaveRange, leaveRules, showMonth } from './leaveRange';

/**
 * Both ends are empty, so a case without fields of its own chooses a start.
 */
const WINDOW = { from: '', to: '', first: '2026-03-04', last: '2026-06-30' };
/** From 20 to 22 March; one before the window, and one that goes on for ever. */
const BLOCKED = [{ from: '2026-03-20', to: '2026-03-22' }, { to: '2026-01-05' }, { from: '2026-06-20' }];

// No patch means that the day cannot be picked. An empty one asks only that it can, since any
// object matches it.
test.each<[why: string, range: Partial<LeaveRange>, day: string, patch: object | undefined]>([
  ['a range begins anywhere in the window', {}, '2026-06-19', { from: '2026-06-19', to: '' }],
  ['not before it', {}, '2026-03-03', undefined],
  ['and not on a day that is taken', {}, '2026-06-25', undefined],
  ['it may have one day', { from: '2026-03-10' }, '2026-03-10', { to: '2026-03-10' }],
  ['an earlier day moves its start', { from: '2026-03-10' }, '2026-03-05', { from: '2026-03-05', to: '' }],
  ['it ends before the next taken day', { from: '2026-03-10' }, '2026-03-19', { to: '2026-03-19' }],
  ['and never after it', { from: '2026-03-10' }, '2026-03-23', undefined],
  ['a start of long ago stays', { from: '2025-01-01' }, '2026-03-04', { to: '2026-03-04' }],
  ['the latest end holds', { from: '2026-04-01', maxTo: '2026-05-01' }, '2026-05-02', undefined],
  ['but not for a new range', { from: '2026-04-01', to: '2026-04-02', maxTo: '2026-05-01' }, '2026-05-02', {}],
  ['a whole range gives way to a new one', { from: '2026-03-10', to: '2026-03-11' }, '2026-03-23', {}],
  ['a fixed start stays', { from: '2026-03-10', to: '2026-03-15', lockFrom: true }, '2026-03-12', { to: '2026-03-12' }],
  ['nothing lies before it', { from: '2026-03-10', lockFrom: true }, '2026-03-09', undefined],
  [
    'it ends before the next taken day, also anew',
    { from: '2026-03-10', to: '2026-03-15', lockFrom: true },
    '2026-04-01',
    undefined,
  ],
])('%s', (_, range, day, patch) => {
  const { canPick, pick } = leaveRules({ ...WINDOW, blocked: BLOCKED, ...range });
  expect(canPick(day)).toBe(patch !== undefined);
  if (patch) expect(pick(day)).toMatchObject(patch);
});

test('of two months the left one is always the earlier, and both stay in the window', () => {
  const [march, may] = [countOf('2026-03-01'), countOf('2026-05-01')];
  // The bounds run from March to June, so the left side can reach May at most and the right side
  // April at least.
  const bounds = [march, may + 1] as const;
  const shown = { left: march, right: may };
  expect(showMonth(shown, 'left', march + 1, bounds)).toEqual({ left: march + 1, right: may });
  expect(showMonth(shown, 'left', may, bounds)).toEqual({ left: may, right: may + 1 });
  // Nine months on is held at May, and June is then the first room for the right.
  expect(showMonth(shown, 'left', may + 9, bounds)).toEqual({ left: may, right: may + 1 });
  expect(showMonth(shown, 'right', march, bounds)).toEqual({ left: march, right: march + 1 });
});
