/*
 * Follows a story from its making to its button: `buildWhatsNew` makes it, `asDoc` and
 * `sanitizeKeptStories` decide whether it may be kept, `readSlides` prepares it for showing,
 * `decideWhatsNew` offers it, and the destination functions say where it leads. Two builders
 * supply the data. `story()` makes a raw document for the checks of kept stories, while `build()`
 * makes a release story out of `SCREENS`. Both start from something sound and change one part, so
 * a refusal can be put down to that part.
 */
import { expect, test } from 'vitest';
import { decideWhatsNew } from './choice';
import { pickStoryGroup, resolveStoryDestination, storyWhenHolds } from './destinations';
import { asDoc, MAX_SRC, type StoryDoc, sanitizeKeptStories } from './document';
import { readSlides } from './slides';
import { buildWhatsNew, type WhatsNewScreen } from './whatsNew';

const PNG = 'data:image/png;base64,';
const slide = (...elements: unknown[]) => ({ id: 'one', elements });
/**
 * The changes replace whole top-level fields: a changed `title` or `slides` takes the place of the
 * default and is not merged with it.
 */
const story = (changed: object = {}) => ({
  schema: 1,
  source: 'local',
  id: 'whats-new-1.20.3',
  kind: 'whatsNew',
  title: { k: 'stories.title' },
  slides: [slide()],
  ...changed,
});

// The cases sit on both sides of each limit: 12 slides and 13, a picture of `MAX_SRC` characters
// and one more. The length counts the whole address, which is why `PNG` is padded up to the limit
// and not followed by that many characters. In the title that says two things, `text` is null, yet
// the key is there, and that is enough to refuse it.
test.each<[string, unknown, boolean]>([
  ['a sound one', story(), true],
  ['no record', null, false],
  ['one that is no news', story({ kind: 'return' }), false],
  ['one from elsewhere', story({ source: 'service' }), false],
  ['an id with more behind it', story({ id: 'whats-new-1.2.3-a' }), false],
  ['an id that lacks a number', story({ id: 'whats-new-1.2' }), false],
  ['an empty title', story({ title: { text: '' } }), true],
  ['a title that says two things', story({ title: { k: 'a', text: null } }), false],
  ['12 slides', story({ slides: Array(12).fill(slide()) }), true],
  ['13 slides', story({ slides: Array(13).fill(slide()) }), false],
  ['no slide', story({ slides: [] }), false],
  ['an element that is null', story({ slides: [slide(null)] }), false],
  ['an image without a picture', story({ slides: [slide({ type: 'image' })] }), false],
  [
    'an image that lies elsewhere',
    story({ slides: [slide({ type: 'image', src: 'https://a.example/b.png' })] }),
    false,
  ],
  ['a moving image', story({ slides: [slide({ type: 'image', src: 'data:image/gif;base64,AA' })] }), false],
  ['the largest image', story({ slides: [slide({ type: 'image', src: PNG.padEnd(MAX_SRC, 'A') })] }), true],
  ['a larger one', story({ slides: [slide({ type: 'image', src: PNG.padEnd(MAX_SRC + 1, 'A') })] }), false],
])('may be kept or not: %s', (_, value, may) => {
  // `toBe` asks for the same object: `asDoc` hands back the value it was given, not a copy.
  expect(asDoc(value)).toBe(may ? value : undefined);
});

test('of many stories the first 24 are kept, of each id the first that is sound', () => {
  const many = Array.from({ length: 30 }, (_, n) => story({ id: `whats-new-1.0.${n}` }));
  const second = { ...many[0], title: { text: 'Again' } };
  // The first entry has the id of `many[0]` but no slides, so it is refused without taking up the
  // id. The sound `many[0]` then claims it, and `second` and the repeat inside `many` are passed
  // over. Counting on to 24 ends at `whats-new-1.0.23`.
  expect(sanitizeKeptStories([{ ...many[0], slides: [] }, many[0], second, ...many])).toEqual(many.slice(0, 24));
  // An object with a length is still no array, so it counts as no stories.
  expect(sanitizeKeptStories({ length: 1 })).toEqual([]);
});

test('what an element of a kept story lacks costs that element alone', () => {
  const at = { x: 0.5, y: 0.5 };
  const kept = asDoc(
    story({
      slides: [
        slide(
          7,
          { type: 'text', copy: { text: 'Nowhere' } },
          { type: 'text', at },
          { type: 'hologram', at },
          { type: 'button', at, copy: { text: 'Go' }, action: { kind: 'format' } },
          { type: 'text', at: { ...at, anchor: 'inside' }, variant: 'huge', copy: { text: 'Here' }, when: 5 },
        ),
        {
          id: 'two',
          ms: '9',
          elements: [],
          background: { kind: 'solid', color: 'red;}*{display:none', tone: 'dark' },
        },
      ],
    }),
  ) as StoryDoc;
  // `asDoc` lets this story through although five of its elements are unusable, since it looks
  // only for null and for pictures that are not local. `readSlides` has to sort out the rest.
  const [first, second] = readSlides(kept);
  // Only the sixth element has a place, a known type and a copy. Its wrong variant is merely left
  // out, but its condition, the number 5, becomes `unknown` instead of vanishing, or the element
  // would be shown to everybody.
  expect(first?.elements).toEqual([
    expect.objectContaining({ id: 'one-5', copy: { text: 'Here' }, variant: undefined, when: 'unknown' }),
  ]);
  // The time is the text `'9'` and not a number, so the default of 6000 stands in.
  expect(second).toEqual({ id: 'two', ms: 6000, background: undefined, elements: [] });
  expect(storyWhenHolds('unknown', { signedIn: true })).toBe(false);
});

/**
 * Four is the fewest screens that are accepted, so leaving one out is enough to be refused.
 */
const SCREENS: WhatsNewScreen[] = [
  { slug: 'a', role: 'lead' },
  { slug: 'b', role: 'feature', cta: { page: 'settings', tab: 'streaming', when: 'signedIn' } },
  { slug: 'c', role: 'feature' },
  { slug: 'd', role: 'closer' },
];
/**
 * Replaces the screen at one index with a changed copy, by default the feature that has a button.
 * Fields not named stay as they are, so a case without the button must set `cta` to undefined
 * itself.
 */
const build = (changed: Partial<WhatsNewScreen> = {}, at = 1) =>
  buildWhatsNew('0.25.0', SCREENS.toSpliced(at, 1, { ...(SCREENS[at] as WhatsNewScreen), ...changed }));

test.each<[string, () => unknown, string]>([
  ['too short', () => buildWhatsNew('0.25.0', SCREENS.slice(1)), "what's-new 0.25.0: 3 screens. Under 4"],
  ['a slug twice', () => build({ slug: 'a' }), 'two screens share a slug'],
  ['silence too early', () => build({ role: 'quiet', cta: undefined }), 'the QUIET screen only works'],
  ['the pet too early', () => build({ art: { kind: 'pet' } }), 'the pet belongs on the CLOSER'],
  ['a button to nowhere', () => build({ cta: { page: 'moon' } }), 'not a page a story button can open'],
  [
    'a button that says too little',
    () => build({ cta: { page: 'settings', tab: 'account' } }),
    'the "b" button does not land exactly: "settings" > "account" has sections (signup); name one',
  ],
  [
    'a button for the wrong people',
    () => build({ cta: { page: 'settings', tab: 'account', section: 'signup' } }),
    `exists only for someone signed out; give the button when: 'signedOut'`,
  ],
])('a story of a release is refused: %s', (_, make, why) => {
  // Given a string, `toThrow` looks for it anywhere in the message, so the cases need to quote
  // just a part.
  expect(make).toThrow(why);
});

test('the layout of a screen follows from its role, its picture and its button', () => {
  const { id, title, slides } = build();
  // The version loses its dots in the key of the title: 0.25.0 becomes `v0250`.
  expect([id, title]).toEqual(['whats-new-0.25.0', { k: 'stories.v0250.title' }]);
  expect(slides.map(({ ms, background }) => [ms, background])).toEqual([
    [9000, { kind: 'gradient', from: '#1a1a38', to: '#3b2b66' }],
    [8000, { kind: 'pattern', motions: ['drifting-clouds'] }],
    [8000, { kind: 'pattern', motions: ['city-lights-twinkle'] }],
    [10_000, { kind: 'gradient', from: '#2a3154', to: '#151a2e' }],
  ]);
  const heights = (made: StoryDoc, at = 1) => made.slides[at]?.elements.map((one) => [one.type, one.at.x, one.at.y]);
  const pair = { cta2: { page: 'hall' }, art: { kind: 'token', src: 'mug.png' } } as const;
  // Screen `b` keeps its own button and gets a second, so the two share a height and stand equally
  // far from the middle, at 0.28 and 0.72.
  expect(heights(build(pair))).toEqual([
    ['image', 0.5, 0.37],
    ['text', 0.5, 0.46],
    ['text', 0.5, 0.59],
    ['text', 0.5, 0.74],
    ['button', 0.28, 0.86],
    ['button', 0.72, 0.86],
  ]);
  // The index is given twice, once for the screen that `build` changes and once for the slide that
  // `heights` reads; the two must agree.
  expect(heights(build({ art: { kind: 'pet' }, cta: { page: 'hall' } }, 2), 2)).toEqual([
    ['text', 0.5, 0.42],
    ['text', 0.5, 0.56],
    ['pet', 0.5, 0.78],
    ['text', 0.5, 0.76],
  ]);
});

// The news is offered if its version is later than the last one run, not later than the current
// one, and of the same major and minor number as the current one. From 0.24.3 to 0.25.2 all three
// hold; from 0.24.3 to 0.26.0 the last fails. The row with 0.9.9 shows that parts are compared as
// numbers: 9 is less than 25, though as text it would come after.
test.each<[last: string, now: string, offered: boolean]>([
  ['', '0.25.2', false],
  ['0.24.3', '0.25.2', true],
  ['0.25.0', '0.25.2', false],
  ['0.25.2', '0.25.2', false],
  ['0.26.0', '0.25.2', false],
  ['0.24.3', '0.26.0', false],
  ['0.9.9', '0.25.0', true],
])('who had %s and starts %s is offered the news of 0.25.0: %s', (lastRunVersion, currentVersion, offered) => {
  const news = build();
  const start = { lastRunVersion, currentVersion, stories: [news] };
  expect(decideWhatsNew({ ...start, seen: {} })).toBe(offered ? news : undefined);
  // Having been opened is enough: the id is looked up in `seen`, and a story that was skipped is
  // not offered again.
  expect(decideWhatsNew({ ...start, seen: { [news.id]: { at: '', outcome: 'skipped' } } })).toBeUndefined();
});

test('a button leads as near as it can; among the groups to one that has the place', () => {
  expect(resolveStoryDestination('social', 'friends', 'invite')).toEqual({ page: 'social', tab: 'friends' });
  // The section `signup` does exist under another tab, but without a known tab it is not looked
  // for, so the page alone is left.
  expect(resolveStoryDestination('settings', 'cellar', 'signup')).toEqual({ page: 'settings' });
  expect(resolveStoryDestination('templates', 'any')).toEqual({ page: 'templates' });
  // Each object inherits a `constructor`; the lookup must see own keys only, or this would pass
  // for a page.
  expect(resolveStoryDestination('constructor')).toBeUndefined();
  const groups = [
    { id: 1, isOwner: false },
    { id: 2, isOwner: true },
  ];
  // `list` means no single group. `invite` needs a group that the user owns, so the first is
  // passed over for 2, while `sky` takes the first in order.
  expect(['list', 'invite', 'sky'].map((section) => pickStoryGroup(groups, section))).toEqual([undefined, 2, 1]);
  expect(pickStoryGroup(groups.slice(0, 1), 'invite')).toBeUndefined();
});
