/*
 * Pins how EditLedger numbers edits across runs and how changedIds reports the differences between
 * two lists. The first test carries one ledger through all its steps, so each expectation rests on
 * the numbers left by the step before.
 */
import { expect, test } from 'vitest';
import { changedIds } from './edits';
import { EditLedger } from './ledger';

test('what was edited before the last run is known is newer than all of it', () => {
  const ledger = new EditLedger();
  ledger.record({ tasks: ['a'] });
  ledger.record({ settings: ['lang'] }, { settings: { lang: 'de' } });
  // The highest saved number is 40, so this run's edits 1 and 2 become 41 and 42. The saved 12 for
  // a is below 41 and is passed over; b comes in with its 40.
  const written = ledger.absorb({ seq: 40, entries: { tasks: { a: 12, b: 40 } } });
  expect(written).toEqual({
    set: { tasks: { a: 41 }, settings: { lang: 42 } },
    values: { settings: { lang: 'de' } },
  });
  // Only b, at 40, is covered by this push; a at 41 stays.
  expect(ledger.clearUpTo(40)).toBe(true);
  expect([ledger.has('tasks', 'a'), ledger.has('tasks', 'b'), ledger.seq]).toEqual([true, false, 42]);
  // Another page of the same run has written them.
  expect(
    ledger.absorb({ seq: 42, entries: { settings: { lang: 42 } }, values: { settings: { lang: 'fr' } } }),
  ).toBeNull();
  expect(ledger.valueOf('settings', 'lang')).toEqual({ value: 'de' });
  ledger.record({ settings: ['lang'] });
  expect([ledger.has('settings', 'lang'), ledger.valueOf('settings', 'lang')]).toEqual([true, undefined]);
});

test('a list tells what came, went, changed or moved', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((id) => ({ id })) as [{ id: string }, { id: string }, { id: string }];
  expect(changedIds([a, b], [b, a], true)).toEqual(['@order']);
  expect(changedIds([a, b], [b, a])).toEqual([]);
  expect(changedIds([a, b], [{ ...a }, b, c], true)).toEqual(['c']);
  expect(changedIds([a, b, c], [a, c], true)).toEqual(['b']);
});
