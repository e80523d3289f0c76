/*
 * Checks the bake on small documents of one layer, and the baked file on disk against its source.
 * The helpers wrap an expression into such a document, with frames 29 to 105 at 25 a second unless
 * a test gives others. The tests go from the file in use, through the keyframes that come out, to
 * what is refused.
 */
import { expect, test, vi } from 'vitest';
import { bake, main } from './bake-lottie-expressions.mjs';

const layer = (x: string, k: unknown = 0, more: object = {}) => ({
  fr: 25,
  layers: [{ ind: 1, nm: 'paper', ip: 29, op: 105, ks: { r: { a: 0, k, x, ix: 10 } }, ...more }],
});
const times = (by: number) => `var $bm_rt;\n$bm_rt = $bm_mul(time, ${by});`;
const returns = (text: string) => `var $bm_rt; $bm_rt = ${text};`;
const frames = (document: object) => bake(document).baked.layers[0].ks.r.k;

test('what the pages import is baked from its source as it is now', () => {
  vi.spyOn(console, 'log').mockReturnValue();
  expect(main(['--check'])).toBe(true);
});

test('a steady motion becomes two keyframes, any other as many as it bends; the source stays as it was', () => {
  const source = layer(times(500));
  const before = structuredClone(source);
  const { baked, report } = bake(source);
  expect(source).toEqual(before);
  const by = (one: number) => ({ x: [one], y: [one] });
  // Time is the frame divided by 25: frame 29 gives 1.16 * 500 = 580, and frame 105 gives 4.2 *
  // 500 = 2100.
  expect(baked.layers[0].ks.r).toEqual({
    a: 1,
    k: [
      { i: by(0.833), o: by(0.167), t: 29, s: [580] },
      { t: 105, s: [2100] },
    ],
    ix: 10,
  });
  expect(report).toEqual([
    'root layer 1 "paper" .ks.r: var $bm_rt; $bm_rt = $bm_mul(time, 500);  ->  2 keyframes (f29 580, f105 2100)',
  ]);
  // A sine bends at every frame, so no sample is dropped: 105 - 29 + 1 = 77.
  expect(frames(layer(returns('Math.sin(time)')))).toHaveLength(77);
  // The layer starts between two frames, so 29.5, 30 and 31 are sampled. Each gives about -1e-7
  // and -2e-7, which round to -0; toEqual tells that from 0, so the bake has to turn it into a
  // plain 0.
  const short = frames(layer(returns('mul(value, value[0] - 1.0000001)'), [1, 2], { ip: 29.5, op: 31 }));
  expect(short.map(({ t, s }: { t: number; s: number[] }) => [t, s])).toEqual([
    [29.5, [0, 0]],
    [31, [0, 0]],
  ]);
});

test.each<[string, object, string]>([
  ['another word', layer(returns('wiggle(1, 2)')), '"wiggle" is not that'],
  ['a text', layer(returns('"a"')), 'is not that'],
  ['a member', layer(returns('value.length')), "only Math's members"],
  ['what every object has', layer(returns('Math.constructor')), '"constructor" is not that'],
  ['an index that is reckoned', layer(returns('[][+[]]'), 0), '"[" is not that'],
  ['a name that was not declared', layer('$bm_rt = 1'), 'cannot run the expression'],
  ['half an expression', layer(returns('(1')), 'does not parse'],
  ['a list in place of a number', layer(returns('[1, 2]')), 'not a value like 0'],
  ['a number divided by a list', layer(returns('div(1, value)'), [1]), 'the way the player does'],
  ['a stretched layer', layer(times(1), 0, { sr: 2 }), 'time-stretched (sr 2)'],
  ['a colour', layer(times(1), '#fff'), 'keyframed or non-numeric'],
])('the bake refuses %s', (_, document, why) => {
  expect(() => bake(document)).toThrow(why);
});
