/*
 * Checks the plain functions behind the welcome without drawing anything: how a line of the
 * introduction is split and typed, how typed minutes are read, how the pages of a plan join the
 * steps, and how names are drawn.
 */
import { describe, expect, test } from 'vitest';
import { onboarding } from '../../../../i18n/en/onboarding';
import { readDuration, readStepMinutes } from './entries';
import { parseIntroLine, typedPieces } from './introLine';
import { suggestPetNames } from './petNames';
import { planBackTarget, withPlanPages } from './steps';

// Only a pair of stars around words marks them; a single star or an empty pair stays in the text.
// The order counts marks, not words: "trust" is 0 and "self-report" is 1.
test.each([
  ['*trust* you to *self-report*.', 'trust you to self-report.', ['trust', 'self-report']],
  ['a lone * stays', 'a lone * stays', []],
  ['as do ** two', 'as do ** two', []],
])('the marked words of %j', (text, plain, marked) => {
  const line = parseIntroLine(text, () => 'stroke');
  expect(line).toMatchObject({ plain, markCount: marked.length });
  const marks = line.tokens.filter((token) => token.mark);
  expect(marks.map((token) => token.text)).toEqual(marked);
  expect(marks.map((token) => token.order)).toEqual(marked.map((_, at) => at));
});

test('a line is typed across its words, with one caret', () => {
  const { tokens } = parseIntroLine('am *gentle*', () => 'stroke');
  const shown = (typed: number) =>
    typedPieces(tokens, typed).map(({ shown, cursor }) => `${shown}${cursor ? '|' : ''}`);
  // The line has nine characters, three of them in "am ". At 3 the caret has already moved to the
  // next word, and at 9 it is gone.
  expect([-1, 2, 3, 5, 9].map(shown)).toEqual([
    ['|', ''],
    ['am|', ''],
    ['am ', '|'],
    ['am ', 'ge|'],
    ['am ', 'gentle'],
  ]);
});

// The sixth point has two wordings, and either must bring the sum to the same fifteen.
test('both introductions mark fifteen words', () => {
  const marksIn = (sixth: 'onboard.pointOffline' | 'onboard.pointSynced') =>
    ([1, 2, 3, 4, 5, 7] as const)
      .map((n) => onboarding[`onboard.point${n}`] as string)
      .concat(onboarding[sixth])
      .reduce((sum, line) => sum + parseIntroLine(line, () => '').markCount, 0);
  expect([marksIn('onboard.pointOffline'), marksIn('onboard.pointSynced')]).toEqual([15, 15]);
});

describe('lengths', () => {
  test.each([
    ['120', 90],
    ['12.7', 12],
    ['', 0],
    ['-5', 0],
  ])('of the task: %j', (typed, minutes) => expect(readDuration(typed)).toBe(minutes));
  // Unlike a task's length, a step's is rounded and is at least 1; both end at 90.
  test.each([
    ['12.6', 13],
    ['150', 90],
    ['0', 1],
    ['', undefined],
    ['soon', null],
  ])('of a step: %j', (typed, minutes) => expect(readStepMinutes(typed)).toBe(minutes));
});

// Seven steps come before the plan, so its pages are 7 and 8.
test('the pages of a plan join the way, and leave it with the first step back', () => {
  expect(withPlanPages(['task'], true)).toEqual(['task', 'planCopy', 'planBack']);
  expect(planBackTarget(true, 'planBack', 8)).toEqual({ open: true, idx: 7 });
  expect(planBackTarget(true, 'planCopy', 7)).toEqual({ open: false, idx: 6 });
});

// The draw is random, so only counts are compared. 1000 is cut to the size of the pool.
test('names are drawn from the language, each once', () => {
  const names = suggestPetNames('en', 4);
  expect(new Set(names).size).toBe(4);
  expect(suggestPetNames('xx', 1000).length).toBe(new Set(suggestPetNames('en', 1000)).size);
});
