/*
 * Checks the rules of idle play without a page or a clock: when it may start, what is drawn and
 * what is said. Chance is passed in as a function, so each test fixes the rolls or walks through
 * all of them evenly. The lines are the real English ones.
 */
import { expect, test } from 'vitest';
import english from '../../../assets/tokenLines/en.json';
import { canIdlePlay, pickIdleLine, pickIdleObject } from './idlePlay';
import type { KeepsakeLines } from './loads';

const lines = english as unknown as KeepsakeLines;

test('it plays only while nothing else goes on', () => {
  expect(canIdlePlay({ timerKind: null })).toBe(true);
  expect(canIdlePlay({ timerKind: null, resting: false, bubble: false, onboarded: true, tourSeen: true })).toBe(true);
  // Each entry gives one single reason, so a gate that is ignored shows up by itself in the
  // result.
  const busy = [
    ...[{ timerKind: 'break' }, { resting: true }, { minimalist: true }, { celebrating: true }, { bubble: true }],
    ...[{ overlayOpen: true }, { cheerDeliver: true }, { breakCard: true }, { coFocus: true }],
    ...[{ onboarded: false }, { tourSeen: false }],
  ];
  expect(busy.filter((one) => canIdlePlay({ timerKind: null, ...one }))).toEqual([]);
});

/** How often each is drawn, over every place of a fine grid. */
function draws(tastes: Parameters<typeof pickIdleObject>[0]) {
  const found = new Map<string, number>();
  // Divides evenly by the 2 liked things of one topic and by the 63 things there are without
  // topics, so those shares come out exact.
  const fine = 630;
  for (let source = 0; source < 10; source++)
    for (let n = 0; n < fine; n++) {
      // The first roll chooses the source, the second the thing. Half a step keeps both off the
      // borders between entries.
      const rolls = [(source + 0.5) / 10, (n + 0.5) / fine];
      const pick = pickIdleObject(tastes, () => rolls.shift() ?? 0);
      const name = `${pick?.source} ${pick?.key}`;
      found.set(name, (found.get(name) ?? 0) + 1 / (10 * fine));
    }
  return (name: string) => Number(found.get(name)?.toFixed(4) ?? 0);
}

test('the keepsake and what the user likes come out most; with neither, all do alike', () => {
  const share = draws({ pickedTopics: ['music', 'unheard-of'], keepsake: 'guitar', avoid: [] });
  expect(share('keepsake guitar')).toBe(0.3);
  // Weight 4 of 10, shared by two things. The guitar is also the keepsake and so comes to 0.5 in
  // all.
  expect([share('liked guitar'), share('liked headphones')]).toEqual([0.2, 0.2]);
  // Weight 3 of 10 over the 61 things left: 0.3 / 61.
  expect(share('unpicked sock')).toBeCloseTo(3 / 610, 3);
  // A keepsake without a picture drops out along with its weight, leaving 1 / 63 for each thing.
  const any = draws({ pickedTopics: [], keepsake: 'unheard-of', avoid: [] });
  expect([any('unpicked pebble'), any('unpicked guitar')]).toEqual([0.0159, 0.0159]);
});

test('what was held lately is drawn again only when the draw insists', () => {
  // Two draws give the guitar; in the third, 0.9 of six entries is the last, an unpicked one.
  const rolls = [0, 0, 0, 0, 0.9, 0.9];
  const tastes = { pickedTopics: [], keepsake: 'guitar', avoid: ['guitar'] };
  expect(pickIdleObject(tastes, () => rolls.shift() ?? 0)?.source).toBe('unpicked');
  // After five draws the guitar is taken all the same.
  expect(pickIdleObject(tastes, () => 0)?.key).toBe('guitar');
});

test('it does not say the same of a thing twice in a row', () => {
  const mug = { key: 'mug', source: 'liked' } as const;
  const [first, second] = lines.objects.mug?.lines.map(([text]) => text) ?? [];
  expect(pickIdleLine(lines, mug, undefined, () => 0)?.text).toBe(first);
  expect(pickIdleLine(lines, mug, first, () => 0)?.text).toBe(second);
  // A keepsake has lines of its own, whatever its key; 0.99 picks the last.
  const keepsake = pickIdleLine(lines, { key: 'mug', source: 'keepsake' }, first, () => 0.99);
  expect([keepsake?.text, keepsake?.face]).toEqual(lines.keepsake.at(-1));
  expect(pickIdleLine(lines, { key: 'unheard-of', source: 'liked' })).toBeNull();
});
