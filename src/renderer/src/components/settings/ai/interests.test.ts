import { expect, test } from 'vitest';
import { chipsFromInput, cleanChip, parseInterests, serializeInterests } from './interests';

test.each<[stored: string, chips: string[]]>([
  ['', []],
  ['Real Madrid', ['Real Madrid']],
  ['rock and roll', ['rock and roll']],
  ['I really love sci-fi books and jazz', ['sci-fi books', 'jazz']],
  ["i'm into chess", ['chess']],
  ['my favourites are owls', ['owls']],
  ['cats, Cats\ndogs,, my faves: tea', ['cats', 'dogs', 'tea']],
  ['into, the woods', ['into', 'the woods']],
  ['音楽、映画，旅行', ['音楽', '映画', '旅行']],
  [Array.from({ length: 14 }, (_, at) => `${at}`).join(','), [...'0123456789', '10', '11']],
])('%j is kept as %j', (stored, chips) => {
  expect(parseInterests(stored)).toEqual(chips);
});

test.each<[typed: string, chips: string[]]>([
  ['rock and roll', ['rock', 'roll']],
  ['tea / owls|chess • R&B & jazz', ['tea', 'owls', 'chess', 'R&B', 'jazz']],
  [' “Dune” ; ', ['Dune']],
  ['音楽、映画、旅行', ['音楽', '映画', '旅行']],
  [' , ', []],
])('%j is typed for %j', (typed, chips) => {
  expect(chipsFromInput(typed)).toEqual(chips);
});

test('no chip and no list is too long, or ends in half a character', () => {
  expect(cleanChip(`${'a'.repeat(39)}🦉`)).toBe('a'.repeat(39));
  const long = Array.from({ length: 12 }, (_, at) => String.fromCharCode(97 + at).repeat(40));
  const stored = serializeInterests(long);
  expect(stored).toHaveLength(300);
  expect(serializeInterests(parseInterests(stored))).toBe(stored);
});
