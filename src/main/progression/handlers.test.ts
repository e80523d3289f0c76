/*
 * Calls the handlers that pages reach, on a program started in a temporary folder with the time
 * stopped. Each test checks both sides of a call: what it leaves in the progression document, and
 * which moments it logs. Arguments are typed as unknown on purpose, because the handlers
 * themselves must turn away what makes no sense.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { startProgression } from '../../../test/support/progression';
import { temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import type { Sender } from '../../shell/contract';

const TODAY = '2026-07-15';
const from = {} as Sender;
let program: ReturnType<typeof startProgression>;

beforeEach(() => {
  stopTime(`${TODAY}T10:00:00Z`);
  const { dataFolder, remove } = temporaryFolder();
  // Registered before the program starts, so the folder is removed even if the start throws.
  onTestFinished(remove);
  program = startProgression(dataFolder);
});

type Method = keyof typeof program.pages;
/**
 * A handler takes its arguments as one array, with the sender after it; the cast drops the
 * separate signatures, so wrong arguments can be passed.
 */
const call = (method: Method, ...args: unknown[]): unknown =>
  (program.pages[method] as (args: unknown[], from: Sender) => unknown)(args, from);
const day = (date = TODAY) => program.progression.look(({ days }) => days[date]);
const logged = () => program.moments.list().map(({ type, meta }) => [type, meta]);

test.each<[Method, unknown[], object, string, object]>([
  ['logBreak', [2.5], { breakSeconds: 180 }, 'breakLogged', { minutes: 3 }],
  ['recordActivity', [9.6], { activityMinutes: 10 }, 'activity', { minutes: 10, aspect: 'body' }],
  ['recordSocialActivity', [5], { socialMinutes: 5 }, 'social', { minutes: 5, aspect: 'social' }],
])('%s of %j is written down, and is a moment of the day', (method, args, counted, type, meta) => {
  call(method, ...args);
  expect(day()).toMatchObject(counted);
  expect(logged()).toContainEqual([type, meta]);
});

// Besides bad numbers there are days that no calendar has, a real day whose grace is over, and
// names such as `__proto__` and `constructor`, which a plain lookup would find on any object.
test.each<[Method, unknown[]]>([
  ['logBreak', [-4]],
  ['recordActivity', ['10']],
  ['recordSocialActivity', [Number.NaN]],
  ['adjustFocus', [0]],
  ['adjustFocus', [Number.POSITIVE_INFINITY]],
  ['creditStoppedFocus', [0.4, { free: true }]],
  ['recordFreeFocus', [600, '2026-02-30']],
  ['recordFreeFocus', [600, '__proto__']],
  ['recordSharedFocus', [600, 'yesterday']],
  ['allocateUnsorted', [600, '2026-07-10']],
  ['refundUnsorted', [{}]],
  ['recordSocial', [-1]],
  ['recordFreezeIdle', [null]],
  ['recordNudgeResponse', ['__proto__', 'no']],
  ['recordNudgeResponse', ['water', 'constructor']],
  ['mergeRemote', [null]],
  ['mergeRemote', [[]]],
])('%s of %j changes nothing', (method, args) => {
  const before = program.progression.look((document) => document);
  call(method, ...args);
  // Compares by identity: a change works on a copy of the document, so even one that altered no
  // value would show here.
  expect(program.progression.look((document) => document)).toBe(before);
  expect(logged()).toEqual([]);
});

test('focus of a task is added and taken back with its experience', () => {
  expect(call('adjustFocus', 600, 'essay')).toMatchObject({ todayFocusMinutes: 10, todaySessions: 1 });
  expect(call('adjustFocus', -600, 'essay')).toMatchObject({ todayFocusMinutes: 0, todaySessions: 0 });
  expect(program.progression.getRaw().aspects.mind).toBe(0);
});

test('unsorted focus goes to tasks, as far as it reaches', () => {
  call('creditStoppedFocus', 600, { free: true });
  call('recordFreeFocus', 300, '2026-07-14');
  // Without a day only today's 600 can be taken, although 900 are asked for and yesterday holds
  // 300 more.
  expect(call('allocateUnsorted', 900)).toMatchObject({ moved: 600, view: { unsortedFocusSeconds: 0 } });
  expect(call('refundUnsorted', 100)).toMatchObject({ unsortedFocusSeconds: 100 });
  // Free focus adds to the bank of its day but makes no session.
  expect(day('2026-07-14')).toMatchObject({ unsortedFocusSeconds: 300, sessions: 0 });
});

test('a followed nudge is a moment of its kind; one that nobody knows counts as water, and is not logged', () => {
  call('recordNudge', 'eyeRest');
  call('recordNudge', 'constructor');
  call('recordNudgeResponse', 'posture', 'ignored');
  // Nudges bring experience, and the levels it reaches are moments as well; those have a `level`
  // in their meta and are left out here.
  const types = logged().filter(([, meta]) => !(meta && 'level' in (meta as object)));
  expect(types).toEqual([
    ['nudgeEyeRest', { aspect: 'body' }],
    ['nudgeWater', { aspect: 'body' }],
  ]);
  const id = program.deviceId();
  // The unknown kind is honoured and shown as water, but raises neither `waterCount` nor the water
  // tally of the day. The ignored posture is tallied without being honoured, and logs no moment.
  expect(program.progression.getRaw()).toMatchObject({ nudgesHonored: 2, waterCount: 0 });
  expect(program.progression.getRaw().nudgeDays).toEqual({
    [TODAY]: { eyeRest: { done: { [id]: 1 } }, posture: { ignored: { [id]: 1 } } },
  });
});

test('new levels are moments, each time that experience is granted, and so are new badges', () => {
  call('creditStoppedFocus', 1800, {});
  // One session grants twice, first 30 for mind and then 90 for discipline. The second grant jumps
  // from level 2 to 4, and only the level reached is a moment, so there is none for 3. Badges come
  // after both grants.
  expect(program.moments.list().map(({ id }) => id)).toEqual([
    'levelUp:2',
    'aspectMilestone:mind:2',
    'levelUp:4',
    'aspectMilestone:discipline:4',
    'achievement:focus1',
    'achievement:sessions1',
    'achievement:bond1',
  ]);
});

test('only a text names a badge', () => {
  expect(call('achievementEarned', 42)).toBe(false);
  // Every plain object inherits this name, so a lookup that did not ask for own keys would take it
  // for a badge.
  expect(call('achievementEarned', 'constructor')).toBe(false);
});
