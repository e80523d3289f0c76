import { expect, test } from 'vitest';
import { growDay } from './day';
import { mergeConstellations } from './merge';
import { unionMomentsById } from './moments';
import type { SkyDay, SkyMoment, SkyShape } from './sky';

const DAY = '2026-03-04';
const shape: SkyShape = {
  shapeId: 'kite',
  viewBox: [0, 0, 9, 9],
  colourCount: 1,
  points: Array.from({ length: 6 }, (_, order) => ({ x: order, y: 0, role: order < 3 ? 'key' : 'fill', order })),
};
const moment = (id: string, ts: number, change: Partial<SkyMoment> = {}): SkyMoment => ({
  id,
  ts,
  type: 'taskDone',
  color: '#7c83ff',
  ...change,
});

/** A day on which these moments happened, each at the time of its place. */
const day = (ids: string, change: Partial<SkyDay> = {}, on = shape): SkyDay => ({
  ...growDay(
    DAY,
    { shape: on, seed: 7 },
    [...ids].map((id, at) => moment(id, at + 1)),
    change,
  ),
  ...change,
});
const lit = (days: SkyDay[]) => days.map(({ dots }) => dots.map(({ id, ts }) => `${id}${ts}`).join(' '));

test('moments of both devices are placed anew, each once and at its earliest time', () => {
  const local = day('abc');
  const server = day('cda');
  const merged = mergeConstellations([local], [server], false);
  expect(lit(merged)).toEqual(['a1 c1 b2 d2']);
  expect(merged).toMatchObject([{ discovered: true }]);
  expect(mergeConstellations([server], [local], true)).toEqual(merged);
});

test('a union has one moment for each id, with all that either list knows of it', () => {
  const bare = moment('a', 5);
  const told = moment('a', 3, { seat: 1, meta: { taskTitle: 'Essay' } });
  const nameless = moment('', 1);
  expect(unionMomentsById([nameless, bare, moment('b', 2)], [told, nameless])).toEqual([
    told,
    moment('b', 2),
    nameless,
    nameless,
  ]);
  // Named differently on two devices, it has the same name on both.
  const [one, other] = [moment('a', 5, { meta: { taskTitle: 'Letter', minutes: 9 } }), told];
  expect(unionMomentsById([one], [other])).toEqual(unionMomentsById([other], [one]));
});

test('what was deleted or taken back on one device goes from all', () => {
  const merge = (deletedDates: string[], takenBack: string[]) =>
    mergeConstellations([day('abc')], [day('abc')], false, deletedDates, takenBack);
  expect(merge([DAY], [])).toEqual([]);
  expect(merge([], ['a@1', 'odd', 'b@1'])).toMatchObject([{ dots: [{ id: 'b' }, { id: 'c' }], discovered: false }]);
  expect(lit(mergeConstellations([day('abc')], [], false, [], ['a@1']))).toEqual(['b2 c3']);
  // A moment of the same name that came later stays.
  expect(lit(mergeConstellations([day('xa')], [day('ab')], false, [], ['a@1']))).toEqual(['x1 a2 b2']);
});

test.each([
  ['Ours', 'Theirs', true, 'Ours'],
  ['Ours', 'Theirs', false, 'Theirs'],
  ['Ours', undefined, false, 'Ours'],
  ['', 'Theirs', false, 'Theirs'],
  [undefined, 'Theirs', true, 'Theirs'],
  // Emptied on either side, it stays so.
  ['', 'Theirs', true, ''],
  ['Ours', '', false, ''],
  ['', undefined, false, ''],
])('of the texts %o here and %o there, edited here: %o, stays %o', (mine, theirs, edited, kept) => {
  const isEdited = (date: string) => edited && date === DAY;
  const words = (text?: string) => day('a', { note: text, name: text });
  const [merged] = mergeConstellations([words(mine)], [words(theirs)], isEdited);
  expect([merged?.note, merged?.name]).toEqual([kept, kept]);
});

test('a finish on either device holds, the first note of the AI counts, and an unsent choice of the profile wins', () => {
  const local = day('a', { profileHidden: false, aiNoteAt: 9 });
  const server = day('b', { profileHidden: true, aiNoteAt: 5, rescued: 2 });
  const both = {
    discovered: true,
    rescued: 2,
    aiNoteAt: 5,
    dots: [{ id: 'a' }, { id: 'b' }, { id: `rescue:${DAY}:0` }, {}],
  };
  expect(mergeConstellations([local], [server], true)).toMatchObject([{ ...both, profileHidden: false }]);
  expect(mergeConstellations([local], [server], false)).toMatchObject([{ ...both, profileHidden: true }]);
});

test('the real shape of a day wins, with nothing of another', () => {
  const lines = [[0, 1]] as const;
  const other = { ...shape, shapeId: 'boat', difficulty: 'good', lines } as const;
  const real = day('ab', { retiredShapeId: 'kite' });
  const madeUp = day('bc', {}, { ...other, shapeId: 'premade:1' });
  for (const merged of [mergeConstellations([real], [madeUp], false), mergeConstellations([madeUp], [real], false)]) {
    expect(merged).toEqual([{ ...day('ab'), ...merged[0], shapeId: 'kite', lines: [], retiredShapeId: 'kite' }]);
    expect(merged[0]).not.toHaveProperty('shapeLines');
  }
  // Two real ones: all devices follow the service.
  const guest = day('ab', { retiredShapeId: 'boat' }, other);
  expect(mergeConstellations([guest], [real], true)).toMatchObject([{ shapeId: 'kite', retiredShapeId: 'kite' }]);
  expect(mergeConstellations([guest], [{ date: DAY, shapeId: '', dots: [] }], true)).toMatchObject([guest]);
});

test('a day that only one side knows', () => {
  const other = { ...day('abc'), date: '2026-03-05', kept: 'as it is' };
  const asMade = mergeConstellations([], [other, { date: 'never' }, null], false);
  expect(asMade).toEqual([{ ...day('abc'), date: '2026-03-05' }]);
  expect(mergeConstellations([other], [day('a')], false)).toEqual([day('a'), other]);
  expect(mergeConstellations([day('a')], undefined, false)).toEqual([day('a')]);
});
