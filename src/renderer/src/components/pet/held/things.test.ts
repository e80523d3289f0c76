/*
 * Holds the catalogue together: the topics, pictures, motions and spoken lines must name the same
 * things, and the counts of the motions are fixed numbers. Data is read from the real folders and
 * modules, so adding or changing a thing means changing the expected numbers too. The later tests
 * feed small cases to the functions that check the lines and write the CSS.
 */
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { type KeepsakeFile, keepsakeFaults } from '../../../../../i18n/keepsakeLines';
import { isLang } from '../../../../../i18n/languages';
import { INTEREST_CATEGORIES } from '../../../../../shared/ai/topics';
import english from '../../../assets/tokenLines/en.json';
import { emitters, type HeldObjectMotion, inverseKeys, motionCss, relKeys } from './motion';
import motions from './motions/index';
import { CLUTTER, FALLBACK_TOKEN, pickToken, TOPIC_OBJECTS, tokenByKey, tokenUrl } from './tokens';

const ofTopics = Object.values(TOPIC_OBJECTS).flat();
/**
 * Default sort order, and the measure for the other lists: the things in en.json have to stand in
 * this order, as they are compared unsorted.
 */
const KEYS = [...ofTopics, FALLBACK_TOKEN, ...CLUTTER].sort();

/**
 * Counts how often each value occurs; a missing value is counted under the empty key.
 */
const counts = (values: Iterable<string | number | undefined>) => {
  const found: Record<string, number> = {};
  for (const value of values) found[value ?? ''] = (found[value ?? ''] ?? 0) + 1;
  return found;
};

// The set alone would not notice a thing listed under two topics. The comparison with the folder
// does, since a folder cannot hold the same name twice. A stray file there fails it as well.
test('each thing has a picture, a motion and three lines, and belongs to one topic or to none', () => {
  const folder = join(import.meta.dirname, '../../../assets/tokens');
  const pictures = readdirSync(folder);
  expect(new Set(KEYS).size).toBe(63);
  expect(pictures).toEqual(KEYS.map((key) => `${key}.svg`));
  expect(KEYS.every(tokenUrl)).toBe(true);
  expect(Object.keys(motions).sort()).toEqual(KEYS);
  expect(Object.keys(english.objects)).toEqual(KEYS);
  // The order of the topics counts here, not just their names.
  expect(Object.keys(TOPIC_OBJECTS)).toEqual(INTEREST_CATEGORIES.map(({ id }) => id));
  expect(pictures.reduce((sum, name) => sum + statSync(join(folder, name)).size, 0)).toBeLessThan(1_000_000);
});

test('a keepsake comes from the interests; what nobody knows is a pebble', () => {
  // Stands in for the random source: it hands out the given values one by one, and 0 once they are
  // used up.
  const rolls =
    (...values: number[]) =>
    () =>
      values.shift() ?? 0;
  // Only the second roll differs between this case and the next, so it is the one that chooses
  // among the things of a topic.
  expect(pickToken(['music'], rolls(0, 0.99)).key).toBe('guitar');
  expect(pickToken(['music'], rolls(0, 0)).key).toBe('headphones');
  // The name toString is found on ordinary objects by inheritance, so a careless lookup would take
  // it for a topic. It stands last, where a roll of 0.99 would land on it if it were not dropped.
  expect(pickToken(['knitting', 'space', 'toString'], rolls(0.99, 0.99)).key).toBe('planet');
  expect(pickToken(['knitting']).key).toBe('pebble');
  expect([tokenByKey('sock').key, tokenByKey('Pebble').key, tokenUrl('')]).toEqual(['sock', 'pebble', undefined]);
});

test('what the pet says about them is short, and fits its face', () => {
  const objects = Object.values(english.objects).flatMap(({ lines }) => lines);
  const all = [...objects, ...english.keepsake].map(([text = '', face]) => ({ text, face }));
  // 63 things with three lines each make 189, and with 5 for the keepsake 194; the set has the
  // same size only if no line is said twice.
  expect([objects.length, english.keepsake.length, new Set(all.map(({ text }) => text)).size]).toEqual([189, 5, 194]);
  expect(counts(all.map(({ face }) => face))).toEqual({
    ...{ delighted: 44, wink: 33, laugh: 31, focus: 19, excited: 18, neutral: 16, surprised: 16, sleepy: 13, sad: 4 },
  });
  // One line of words as they are said, without a contraction.
  expect(all.filter(({ text }) => !/^[A-Z][A-Za-z,.!?' -]*[.!?]$/.test(text) || / {2}|'(?!s )/.test(text))).toEqual([]);
  // Lengths from 19 to 56 characters pass, both ends included.
  expect(all.filter(({ text }) => text.length < 19 || text.length > 56)).toEqual([]);
  expect(all.filter(({ text }) => text.includes('Tovrin'))).toHaveLength(2);
});

/** As they are written: a page gets some words with signs that keep them whole. */
const spoken = import.meta.glob<string>('../../../assets/tokenLines/*.json', {
  eager: true,
  query: '?raw',
  import: 'default',
});

// One test for each language file. The English file lies in the same folder and is compared with
// itself.
test.each(Object.entries(spoken))('%s says the same with the same faces, as its language writes it', (path, text) => {
  const lines: KeepsakeFile = JSON.parse(text);
  // Cuts off everything up to the last slash and the ending, so a path that ends in /nl.json gives
  // nl.
  const lang = path.replace(/.*\/|\.json/g, '');
  expect(isLang(lang)).toBe(true);
  expect(keepsakeFaults(lang, lines, english)).toEqual([]);
});

test('lines in another language are told what is wrong with them', () => {
  // Leaves the pebble out, to provoke the faults of a missing thing.
  const { pebble, ...objects } = english.objects;
  // Each line is wrong in its own way: the first has no closing mark, the second has several
  // faults at once, and the third is left in English.
  const mug = {
    topic: 'Mugs',
    lines: [['Warm', 'delighted'], ['Tovrin  7.', 'sad'], english.objects.mug.lines[2] ?? []],
  };
  // The new mug takes the place of the old one in the order of keys, so the fault about order
  // comes from the missing pebble alone. The other things are still English under nl, hence the
  // filter for the faults wanted here.
  const faults = keepsakeFaults('nl', { ...english, objects: { ...objects, mug } }, english);
  expect(faults.filter((fault) => /^(mug|pebble|The)/.test(fault))).toEqual([
    'The things are not the English ones, in their order',
    'mug has the topic "Mugs", not "Coffee & tea"',
    'mug 1 does not end as a sentence',
    'mug 2 has the face sad, not sleepy',
    'mug 2 has characters that no line may have',
    'mug 2 has digits: numbers are words',
    'mug 2 names Tovrin',
    'mug 3 is still English',
    ...[1, 2, 3].map((nth) => `pebble ${nth} is missing`),
  ]);
});

test('the catalogue of motions keeps to its measure', () => {
  const records = Object.values(motions);
  const effects = records.flatMap(({ fx }) => fx);
  const own = (field: 'keys') => effects.filter((effect) => effect[field] !== '').length;
  expect([Math.min(...records.map(({ dur }) => dur)), Math.max(...records.map(({ dur }) => dur))]).toEqual([3, 9]);
  expect(counts(records.map(({ fx }) => fx.length))).toEqual({ 0: 11, 1: 23, 2: 14, 3: 15 });
  expect(counts(effects.map(({ type }) => type))).toEqual({
    ...{ mote: 30, glow: 24, line: 9, puff: 7, spark: 7, ring: 7, steam: 6, drop: 2, bubble: 2, flash: 1, note: 1 },
  });
  // The flash is left out because it has no particles to count, so these add up to 95 of the 96
  // effects.
  expect(counts(effects.filter(({ type }) => type !== 'flash').map(({ n }) => n))).toEqual({
    ...{ 0: 1, 1: 65, 2: 18, 3: 8, 4: 2, 5: 1 },
  });
  expect([own('keys'), effects.filter(({ counter }) => counter).length]).toEqual([84, 29]);
  expect(counts(records.map(({ petKeys }) => String(petKeys !== '')))).toEqual({ true: 17, false: 46 });
  // The largest angle in the keys, without its sign. It is -1 when there is no rotate, which tells
  // a thing that never turns from one that has only rotate(0deg).
  const swing = ({ keys }: HeldObjectMotion) =>
    Math.max(-1, ...Array.from(keys.matchAll(/rotate\((-?[\d.]+)deg\)/g), ([, angle]) => Math.abs(Number(angle))));
  expect(records.filter((record) => swing(record) >= 0)).toHaveLength(61);
  // More than 3, so a swing of exactly 3 degrees does not count.
  expect(records.filter((record) => swing(record) > 3)).toHaveLength(18);
});

test('lengths follow the size of the thing; what falls out of it falls down, however it is tipped', () => {
  // Pixels become shares of a width of 187, so 187px gives 100 units; per cent and degrees stay as
  // they are.
  expect(relKeys('28% { transform: translateX(-2.5%) translateY(187px) rotate(-1.2deg); }')).toBe(
    '28% { transform: translateX(-2.5%) translateY(calc(100 * var(--u))) rotate(-1.2deg); }',
  );
  // The angles of a stop are added and negated: 3 and -1 give -2. A stop without a rotate gets 0,
  // and other declarations are dropped.
  expect(inverseKeys('0% { transform: rotate(3deg) rotate(-1deg); } 40% { opacity: 1; }')).toBe(
    '0% { transform: rotate(-2.000deg); } 40% { transform: rotate(0.000deg); }',
  );
  const { polaroids, wateringcan, fountainpen } = motions as Record<string, HeldObjectMotion>;
  // Also narrows the types, so the three can be used below without further checks.
  if (!polaroids || !wateringcan || !fountainpen) throw new Error('They are in the catalogue');
  expect(emitters(wateringcan)[0]?.particles.map(({ style }) => style['--dl'])).toEqual([
    ...['1.75s', '2.21s', '2.62s', '3.04s'],
  ]);
  expect(emitters(fountainpen)[2]?.particles.map(({ style }) => style['--dl'])).toEqual(['0.00s']);
  // The first effect is the flash, which has no particles; it counts all the same.
  expect(emitters(polaroids).map(({ effect }) => effect)).toEqual([1]);
  // The number in f1 is the place in the full list of effects, which is why the flash has to keep
  // its place.
  expect(motionCss('polaroids', polaroids)).toContain('.im-polaroids .f1 { animation-name: im-polaroids_f1;');
});
