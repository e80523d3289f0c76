/**
 * Turns the expressions of an animation into keyframes: pages evaluate no text as code. Run it after a source has changed;
 * the program imports only what it writes.
 *
 *   node scripts/bake-lottie-expressions.mjs                 bakes every pair
 *   node scripts/bake-lottie-expressions.mjs --check         only says whether what was baked still fits its source
 *   node scripts/bake-lottie-expressions.mjs SOURCE BAKED    this pair instead
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';

const ROOT = join(import.meta.dirname, '..');
const PAIRS = [['src/renderer/src/assets/confetti.json', 'src/renderer/src/assets/confetti.baked.json']];

/** @typedef {number | number[]} Value */
/** @typedef {[frame: number, value: Value]} Sample */
/** @typedef {Record<string, any>} Json */

/** @type {(value: unknown) => value is number} */
const isNum = (value) => Number.isFinite(value);
/** @type {(value: unknown) => value is number[]} */
const isVec = (value) => Array.isArray(value) && value.every(isNum);
/** @type {(value: Value) => number[]} */
const asList = (value) => (isNum(value) ? [value] : value);

/**
 * An operator as the player has it: only for these kinds of operands.
 *
 * @param {string} name
 * @param {(a: number, b: number) => number} does
 * @param {{ vecNum?: boolean, numVec?: boolean }} kinds
 */
const operator =
  (name, does, { vecNum = false, numVec = false } = {}) =>
  (/** @type {unknown} */ a, /** @type {unknown} */ b) => {
    if (isNum(a) && isNum(b)) return does(a, b);
    if (isVec(a) && isVec(b) && a.length === b.length)
      return a.map((one, at) => does(one, /** @type {number} */ (b[at])));
    if (vecNum && isVec(a) && isNum(b)) return a.map((one) => does(one, b));
    if (numVec && isNum(a) && isVec(b)) return b.map((one) => does(a, one));
    throw new Error(
      `${name} of ${JSON.stringify(a)} and ${JSON.stringify(b)}: this bake does not do it the way the player does`,
    );
  };

const mul = operator('mul', (a, b) => a * b, { vecNum: true, numVec: true });
const div = operator('div', (a, b) => a / b, { vecNum: true });
const sum = operator('sum', (a, b) => a + b);
const sub = operator('sub', (a, b) => a - b);
/** @type {Record<string, (...values: any[]) => unknown>} */
const HELPERS = {
  $bm_mul: mul,
  mul,
  $bm_div: div,
  div,
  $bm_sum: sum,
  sum,
  add: sum,
  $bm_sub: sub,
  sub,
  $bm_neg: (value) => (isNum(value) ? -value : isVec(value) ? value.map((one) => -one) : sub(0, value)),
  clamp: (value, low, high) => Math.min(high, Math.max(low, value)),
  degreesToRadians: (degrees) => (degrees * Math.PI) / 180,
  radiansToDegrees: (radians) => (radians * 180) / Math.PI,
};
const NAMES = Object.keys(HELPERS);
const WORDS = new Set(['var', '$bm_rt', 'time', 'value', 'Math', ...NAMES]);
const MATH = new Set(Object.getOwnPropertyNames(Math));
/** Its own copy, so that no expression changes what the next one reckons with. */
const SAFE_MATH = Object.freeze(Object.defineProperties({}, Object.getOwnPropertyDescriptors(Math)));

const TOKEN = /[A-Za-z_$][\w$]*|(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?|\S/g;
const isName = (token = '') => /^[A-Za-z_$]/.test(token);
const isNumber = (token = '') => /^\.?\d/.test(token);

/**
 * Lets nothing through but arithmetic on the time and the property's own value. An entry of a list is taken by a plain
 * number: with any other, brackets and signs alone would be enough to write every program.
 *
 * @param {string} text
 * @param {string} place
 */
function admit(text, place) {
  const tokens = text.match(TOKEN) ?? [];
  tokens.forEach((token, at) => {
    const [before, next] = [tokens[at - 1], tokens[at + 1]];
    if (token === '.') {
      if (before === 'Math' && isName(next)) return;
      throw new Error(`${place}: only Math's members may be read; bake it by hand: ${text}`);
    }
    const isMember = before === '.' && tokens[at - 2] === 'Math';
    const isIndex = token === '[' && (isName(before) || before === ')' || before === ']' || isNumber(before));
    const isAllowed = isName(token)
      ? isMember
        ? MATH.has(token)
        : WORDS.has(token)
      : isIndex
        ? /^\d+$/.test(next ?? '') && tokens[at + 2] === ']'
        : isNumber(token) || /^[-+*/%()=,;?:<>!&|[\]]$/.test(token);
    if (!isAllowed)
      throw new Error(
        `${place}: this bake runs only arithmetic on time and value, and "${token}" is not that; bake it by hand: ${text}`,
      );
  });
}

const messageOf = (/** @type {unknown} */ error) => (error instanceof Error ? error.message : String(error));

/**
 * @param {string} text
 * @param {string} place
 * @returns {(time: number, value: Value) => unknown}
 */
function compile(text, place) {
  admit(text, place);
  /** @type {Function} */
  let run;
  try {
    run = new Function('Math', 'time', 'value', ...NAMES, `"use strict";${text}\n;return $bm_rt;`);
  } catch (error) {
    throw new Error(`${place}: the expression does not parse (${messageOf(error)}): ${text}`);
  }
  return (time, value) => {
    try {
      return run(SAFE_MATH, time, structuredClone(value), ...Object.values(HELPERS));
    } catch (error) {
      throw new Error(`${place}: this bake cannot run the expression (${messageOf(error)}); bake it by hand: ${text}`);
    }
  };
}

/** @type {(from: Sample, to: Sample, sample: Sample) => boolean} */
function onLine([start, from], [end, to], [frame, value]) {
  const way = (frame - start) / (end - start);
  const [a, b] = [asList(from), asList(to)];
  return asList(value).every((one, at) => {
    const [first = 0, last = 0] = [a[at], b[at]];
    return Math.abs(first + (last - first) * way - one) <= 1e-9 * Math.max(1, Math.abs(one));
  });
}

/**
 * Few samples whose straight joins pass through all of them.
 *
 * @param {Sample[]} samples
 */
function simplify(samples) {
  let anchor = 0;
  const kept = [0];
  for (let at = 2; at < samples.length; at++) {
    const [from, to] = /** @type {[Sample, Sample]} */ ([samples[anchor], samples[at]]);
    if (samples.slice(anchor + 1, at).every((sample) => onLine(from, to, sample))) continue;
    anchor = at - 1;
    kept.push(anchor);
  }
  kept.push(samples.length - 1);
  return kept.map((at) => /** @type {Sample} */ (samples[at]));
}

const tidy = (/** @type {number} */ value) => Math.round(value * 1e6) / 1e6 || 0;

/** @param {Sample[]} samples */
const keyframes = (samples) =>
  samples.map(([t, value], at) => {
    const s = asList(value).map(tidy);
    if (at === samples.length - 1) return { t, s };
    const handle = (/** @type {number} */ by) => ({ x: s.map(() => by), y: s.map(() => by) });
    return { i: handle(0.833), o: handle(0.167), t, s };
  });

/** @type {(first: number, end: number) => number[]} */
function framesOf(first, end) {
  const frames = [];
  for (let frame = Math.ceil(first); frame < end; frame++) frames.push(frame);
  return [...(frames[0] === first ? [] : [first]), ...frames, end];
}

/**
 * @param {Json} layer
 * @param {string} composition
 * @param {number} rate
 * @param {string[]} report
 */
function bakeLayer(layer, composition, rate, report) {
  const frames = framesOf(layer.ip, layer.op);

  /** @type {(property: Json, place: string) => void} */
  function bakeProperty(property, place) {
    const { a, k, x: text } = property;
    if (layer.sr !== undefined && layer.sr !== 1)
      throw new Error(`${place}: the layer is time-stretched (sr ${layer.sr}); bake it by hand`);
    if (a !== 0 || !(isNum(k) || isVec(k)))
      throw new Error(`${place}: the expression sits on a keyframed or non-numeric value; bake it by hand`);
    const run = compile(text, place);
    const samples = frames.map((frame) => {
      const value = run(frame / rate, k);
      const isAlike = isNum(k) ? isNum(value) : isVec(value) && value.length === k.length;
      if (!isAlike)
        throw new Error(
          `${place}: the expression gave ${JSON.stringify(value)} at frame ${frame}, not a value like ${JSON.stringify(k)}`,
        );
      return /** @type {Sample} */ ([frame, value]);
    });
    const kept = simplify(samples);
    const told = kept.map(([frame, value]) => {
      const tidied = isNum(value) ? tidy(value) : value.map(tidy);
      return `f${frame} ${JSON.stringify(tidied)}`;
    });
    report.push(`${place}: ${text.replace(/\s+/g, ' ')}  ->  ${kept.length} keyframes (${told.join(', ')})`);
    property.a = 1;
    property.k = keyframes(kept);
    delete property.x;
  }

  /** @type {(node: any, place: string) => void} */
  function walk(node, place) {
    if (typeof node !== 'object' || node === null) return;
    if (Array.isArray(node)) node.forEach((entry, at) => void walk(entry, `${place}[${at}]`));
    else if (typeof node.x === 'string') bakeProperty(node, place);
    else for (const [name, member] of Object.entries(node)) walk(member, `${place}.${name}`);
  }
  walk(layer, `${composition} layer ${layer.ind} "${layer.nm}" `);
}

/**
 * The same animation without expressions, and a line for each that it had.
 *
 * @param {Json} document
 */
export function bake(document) {
  const baked = structuredClone(document);
  /** @type {string[]} */
  const report = [];
  for (const layer of baked.layers) bakeLayer(layer, 'root', baked.fr, report);
  for (const { id, layers = [] } of baked.assets ?? [])
    for (const layer of layers) bakeLayer(layer, id, baked.fr, report);
  return { baked, report };
}

/** @param {string} path */
function readText(path) {
  try {
    return readFileSync(path, 'utf8');
  } catch {
    return undefined;
  }
}

/**
 * Answers whether all that was baked fits its source now.
 *
 * @param {string[]} args
 */
export function main(args) {
  const isCheck = args.includes('--check');
  const files = args.filter((arg) => arg !== '--check');
  const pairs =
    files.length === 2
      ? [files.map((file) => resolve(file))]
      : PAIRS.map((pair) => pair.map((file) => join(ROOT, file)));
  let fits = true;
  for (const [source = '', target = ''] of pairs) {
    const { baked, report } = bake(JSON.parse(readFileSync(source, 'utf8')));
    const text = JSON.stringify(baked);
    if (isCheck) {
      const isFresh = readText(target) === text;
      fits &&= isFresh;
      console.log(`${isFresh ? 'up to date' : 'STALE'}: ${target} (${report.length} expressions baked from ${source})`);
      continue;
    }
    writeFileSync(target, text);
    console.log([source, `-> ${target}`, ...report, `${report.length} expressions baked`].join('\n  '));
  }
  if (!fits) console.log('Run the bake again without --check.');
  return fits;
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href)
  process.exitCode = main(process.argv.slice(2)) ? 0 : 1;
