/*
 * Covers the pet's colours, unlocking, stored looks and mood, all of them pure functions. Stored
 * and sent values pass through readers that drop whatever is no text, and unknown ids get a
 * fallback or pass unchanged. The tables list the boundary cases, so a changed threshold or order
 * of checks shows up there.
 */
import { expect, test } from 'vitest';
import { hslOf, shade, tint } from './colorMath';
import { colorScheme, plusColorHex } from './colors';
import {
  BRAND_PET,
  EYES,
  isCosmeticLocked,
  openStyle,
  othersPetLook,
  readCosmetics,
  readPetLook,
  unlockLevelFor,
} from './look';
import { deriveMood } from './mood';
import { BLOB_COLORS_SORTED } from './swatches';

test('an unknown colour is violet; the plus skin knows more colours', () => {
  for (const id of ['', 'purple', 'toString']) expect(colorScheme(id).bottom).toBe('#5a61e0');
  // `purple` is known to the plus skin only, and `mint` gives its `glow`, which differs from its
  // `top`.
  expect(['violet', 'purple', 'mint', ''].map(plusColorHex)).toEqual(['#7c83ff', '#9d57e2', '#2dd4bf', '#7c83ff']);
});

test('colours are mixed, darkened and ordered as in a rainbow', () => {
  // Shading white by 0.42 leaves 255 × 0.58 = 147.9, rounded to 148, which is 94 in hex.
  expect([tint('#000000', 0.5), shade('#ffffff', 0.42), tint('#abc', 0)]).toEqual(['#808080', '#949494', '#aabbcc']);
  // A saturation of about 0.2 lies under the limit of 0.25, so slate sorts with the greys at the
  // end.
  expect(hslOf('94a3b8').s).toBeCloseTo(0.2, 2);
  expect(hslOf('#f0f')).toEqual({ h: 300, s: 1, l: 0.5 });
  expect(BLOB_COLORS_SORTED.map(({ id }) => id).join(' ')).toBe(
    'flamingo rose cherry sunset coral chocolate tangerine peach cream amber lime sage forest mint turquoise ocean sky midnight violet lavender grape bubblegum slate onyx',
  );
});

test.each([
  // index, level, per level, locked
  [0, 1, 1, false],
  [1, 1, 1, true],
  [1, 2, 1, false],
  [2, 2.9, 1, true],
  [-1, 1, 1, false],
  [3, 0, 1, true],
  [0, 0, 1, false],
  [2, 2, 2, false],
  [3, 2, 2, true],
])('item %d at level %d, %d a level: locked %s', (index, level, perLevel, locked) => {
  expect(isCosmeticLocked(index, level, perLevel)).toBe(locked);
  // Levels below 1 are left out: `isCosmeticLocked` treats them as level 1, but the plain
  // comparison would call even item 0 locked at level 0.
  if (level >= 1) expect(Math.floor(level) < unlockLevelFor(index, perLevel)).toBe(locked);
});

test('a locked style shows as the default, one of another version as it is', () => {
  // Level 3 opens indexes 0 to 2, and `angry` has 7. `laser` is not in the list, so its index is
  // -1, which is never locked.
  expect(['angry', 'round', 'laser'].map((style) => openStyle(EYES, style, 3))).toEqual(['default', 'round', 'laser']);
});

test('of a stored look only its texts count', () => {
  expect(readCosmetics({ eyes: 'dot', mouth: 3, accessory: '', other: 'x' })).toEqual({ eyes: 'dot', accessory: '' });
  for (const value of [null, 'violet', []]) expect(readCosmetics(value)).toEqual({});
});

test('whoever has sent no look has the pet of the product; of a look, what is no text is not there', () => {
  const sent = { color: 'mint', plusHatColor: 7, eyes: null, other: 'x' };
  expect([null, 'mint', sent].map((look) => othersPetLook(readPetLook(look)))).toEqual([
    BRAND_PET,
    BRAND_PET,
    { color: 'mint' },
  ]);
});

const focus = { kind: 'focus', isRunning: true } as const;
const rest = { kind: 'break', isRunning: true } as const;
// Celebrating wins over everything, then a running timer whose face is switched on, then the day
// off, then energy. An energy of exactly 35 is not tired yet.
test.each<[string, Parameters<typeof deriveMood>]>([
  ['celebrating', [focus, true]],
  ['focused', [focus, false, 10, true, true, true]],
  ['tired', [focus, false, 20, false]],
  ['idle', [focus, false, 80, false]],
  ['dayOff', [focus, false, 20, false, true, true]],
  ['resting', [rest, false, 10, false]],
  ['tired', [rest, false, 10, true, false]],
  ['idle', [{ ...focus, isRunning: false }, false, 50]],
  ['idle', [{ kind: null, isRunning: true }, false, 35]],
  ['tired', [null, false, 34.9]],
  ['idle', [null, false]],
])('the pet is %s: %j', (mood, facts) => {
  expect(deriveMood(...facts)).toBe(mood);
});
