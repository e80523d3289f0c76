/*
 * Checks the rules behind today's sky through plain function calls, with nothing rendered:
 * wording, merging of dots, the companion's line, face and place, glyph colours, and when a day
 * can be finished. Texts are compared with the real English catalogue, so rewording an entry there
 * means changing the expected strings here. Instants and zones are passed in as arguments, which
 * lets the evening limit be tested to the second.
 */
import { expect, test } from 'vitest';
import { catalog } from '../../../../../i18n/en/index';
import { translator } from '../../../../../i18n/translate';
import type { SkyMoment } from '../../../../../shared/sky/sky';
import { aSky, someMoments } from '../../../testing/skies';
import { canFinish } from './canFinish';
import { type ChainSpace, companionFace, companionLineKey, placeCompanion } from './companion';
import { glyphOn } from './MomentLight';
import { companionProgress, momentDetail, momentText, withSyncedDots } from './moments';

const t = translator('en', catalog);

// The third entry is the longer detail; where it is left out, the detail has to equal the short
// text. Level 0 must be told although it is falsy. `toString` and `constructor` are names that
// plain objects inherit, so a lookup that took inherited members would fail these rows.
test.each<[Pick<SkyMoment, 'type' | 'meta'>, string, string?]>([
  [{ type: 'focusTask', meta: { taskTitle: 'Essay' } }, 'focus on Essay'],
  [{ type: 'focusTask', meta: { taskTitle: '' } }, 'a quiet stretch of focus'],
  [{ type: 'coFocus', meta: { friendName: 'Noa' } }, 'side by side with •••'],
  [{ type: 'levelUp', meta: { level: 0 } }, 'your companion reached level 0'],
  [{ type: 'aspectMilestone', meta: { aspect: 'bond' } }, 'your Bond grew'],
  [{ type: 'aspectMilestone', meta: { aspect: 'toString' } }, 'a part of you grew'],
  [{ type: 'subtaskDone', meta: { taskTitle: 'Outline' } }, 'a small piece done', 'a small piece done: Outline'],
  [{ type: 'constructor' }, 'a quiet stretch of focus'],
])('%o is told in a few words', (moment, text, detail = text) => {
  const mask = () => '•••';
  expect([momentText(t, moment, mask), momentDetail(t, moment, mask)]).toEqual([text, detail]);
});

// Two moments are in the local log and the day has three dots of its own: the two shared ids
// appear once, the third is added, and the rescued dot is left out.
test('a moment of another device is listed once, starlight never', () => {
  const day = aSky('2026-03-07', 3);
  const [first, second] = someMoments('2026-03-07', 2) as [SkyMoment, SkyMoment];
  const rescue = { ...day.dots[0], id: 'rescue:1', type: 'rescue', rescued: true } as (typeof day.dots)[number];
  const dots = [...day.dots, rescue];
  expect(withSyncedDots([first, second], { ...day, dots }).map(({ id }) => id)).toEqual([
    '2026-03-07:0',
    '2026-03-07:1',
    '2026-03-07:2',
  ]);
});

test('the pet says how far the shape has come', () => {
  // Keeps only the last part of the key, so the expectations do not depend on its prefix.
  const said = (...way: Parameters<typeof companionLineKey>) =>
    companionLineKey(...way)
      .split('.')
      .at(-1);
  // Steps go by tenths: 0.15 gives step 1. A full ratio of 1 stays at step 9, and NaN falls back
  // to step 0.
  expect([0.05, 0.15, 0.95, 1, Number.NaN].map((ratio) => said(ratio, false))).toEqual(
    [0, 1, 9, 9, 0].map((step) => `step${step}`),
  );
  // When both flags are set, being discovered comes before being able to finish.
  expect([said(0.3, false, true), said(0.3, true, true)]).toEqual(['canFinish', 'discovered']);
  expect([0.79, 0.8].map((ratio) => companionFace(ratio, false))).toEqual([undefined, 'excited']);
  expect(companionProgress(aSky('2026-03-07', 7))).toBe(0.5);
  // A day without dots has to give 0.
  expect(companionProgress({ dots: [] })).toBe(0);
});

/**
 * The common ground of the rows below, each of which overrides a few fields. As it stands, 0 to
 * 400 is visible, and the pet is expected in the middle, at 200.
 */
const SPACE: ChainSpace = {
  firstY: 17,
  lastY: 600,
  visTop: 0,
  visBottom: 400,
  bandTop: 0,
  bandBottom: 400,
  bubbleH: 60,
  narrowH: 60,
};
// Only the fields named in a row are compared. In the scrolled row the pet sits halfway between
// 300 and 617, which is 458.5.
test.each<[string, Partial<ChainSpace>, Partial<ReturnType<typeof placeCompanion>>]>([
  ['beside what is seen', {}, { top: 200, bubbleAbove: true, bubbleShown: true, bubbleWide: false }],
  [
    'further down when the user scrolls',
    { visTop: 300, visBottom: 617, bandTop: 300, bandBottom: 700 },
    { top: 458.5 },
  ],
  ['with its bubble below at the top of a short chain', { lastY: 51, visBottom: 68 }, { top: 44, bubbleAbove: false }],
  ['with a lower bubble in little room', { bandBottom: 150, visBottom: 150 }, { bubbleWide: true, bubbleShown: false }],
  ['in the middle of hardly any room', { bandBottom: 60, visBottom: 60 }, { top: 30, bubbleShown: false }],
])('the pet floats %s', (_, space, place) => expect(placeCompanion({ ...SPACE, ...space })).toMatchObject(place));

// Light chips get the dark glyph, and short hex is understood like the long form. A colour in
// `rgb()` notation gets the light glyph, even when it is white.
test('a glyph is read on its chip', () => {
  expect(['#fbbf24', '#fff', '#7c83ff', 'rgb(255 255 255)'].map(glyphOn)).toEqual([
    '#0b1020',
    '#0b1020',
    '#f5f8ff',
    '#f5f8ff',
  ]);
});

// Eleven moments of 15 minutes make 165 minutes, which is enough; three make 45, which is not.
// Evening begins at 18:00 sharp in the given zone: 16:30 UTC is already 18:30 in Johannesburg. A
// day that has been rescued once is refused.
test('a day can be finished in the evening, once, for ten minutes of focus a point', () => {
  const day = aSky('2026-03-07', 11);
  const moments = someMoments('2026-03-07', 11).map((moment) => ({ ...moment, meta: { minutes: 15 } }));
  const at = (time: string) => Date.parse(`2026-03-07T${time}Z`);
  expect(canFinish(day, moments, at('17:59:59'), 'UTC')).toBe(false);
  expect(canFinish(day, moments, at('18:00:00'), 'UTC')).toBe(true);
  expect(canFinish(day, moments, at('16:30:00'), 'Africa/Johannesburg')).toBe(true);
  expect(canFinish({ ...day, rescued: 1 }, moments, at('18:00:00'), 'UTC')).toBe(false);
  expect(canFinish(day, moments.slice(0, 3), at('18:00:00'), 'UTC')).toBe(false);
});
