/*
 * Runs the daily summary against a test service and test models, with the clock set to 10:00 on 4
 * March 2026. The tests build an instance through `start`, then look both at the card and at the
 * requests the service received, since a remembered answer and a repeated one can look the same.
 * Without sharing, the mode of the device decides who writes; with it, the service's read comes
 * first.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { reply } from '../../../test/service/router';
import { startAi } from '../../../test/support/ai';
import { stopTime } from '../../../test/support/time';
import { canned } from '../../i18n/en/canned';
import { translator } from '../../i18n/translate';
import type { AiSettings } from '../../shared/ai/settings';
import type { DailySummaryStats } from '../progression/view';
import { cannedSummary } from './canned';
import { createDailySummary } from './summary';

const english = translator('en', canned);

const CLAUDE = 'POST /claude/v1/messages';
const READ = 'GET /api/ai/daily-read';
const HOSTED = 'GET /api/ai/daily-summary';
const RECAP = /^You came back/;

/**
 * Energy 80 and hour 9 reappear in the prompt below as 80/100 and 09:00, so changing a number here
 * changes that expected text.
 */
const stats: DailySummaryStats = {
  ...{ streak: 3, todayMin: 40, sessionsToday: 2, weekMin: 210, avgMin: 30, busiestHour: 9, lifetimeMin: 30, level: 2 },
  ...{ energy: 80, energyAt: 0, energyIdlePerMin: 0, energyBusySince: null },
};

beforeEach(() => {
  stopTime(new Date(2026, 2, 4, 10));
  onTestFinished(() => void vi.useRealTimers());
});

/**
 * The default of 30 is the least that gets a summary from the device's own numbers.
 */
async function start(chosen: Partial<AiSettings>, { lifetimeMin = 30 } = {}) {
  const ai = await startAi(chosen);
  const summary = createDailySummary({
    ...ai,
    ...ai.connection,
    openDocument: ai.storage.open,
    scope: ai.storage.scope,
    progression: { dailySummaryStats: () => ({ ...stats, lifetimeMin }) },
  });
  return { ...ai, ...summary };
}

// The rows sit on both sides of the 30 minute limit. Hosted passes with 0 because the service is
// asked before the limit is checked, and the unwanted row gives nothing although its 30 minutes
// would do.
test.each<[string, Partial<AiSettings>, lifetimeMin: number, summary: unknown]>([
  ['off', { mode: 'off' }, 30, cannedSummary(stats, english)],
  ['off', { mode: 'off' }, 29, undefined],
  ['hosted', { mode: 'hosted' }, 0, expect.stringMatching(RECAP)],
  ['byo', { mode: 'byo' }, 30, expect.stringMatching(RECAP)],
  ['byo', { mode: 'byo' }, 29, undefined],
  ['unwanted', { mode: 'hosted', features: { dailySummary: false } as AiSettings['features'] }, 30, undefined],
])('a device that does not sync makes its own summary: %s', async (_, chosen, lifetimeMin, text) => {
  const { dailyRead, service } = await start(chosen, { lifetimeMin });
  expect(await dailyRead('en', false)).toEqual(text ? { text, ai: null } : null);
  expect(service.received(READ)).toEqual([]);
});

test('the summary of an own key is written once a day and language, also where two ask at once', async () => {
  const { dailyRead, service } = await start({ mode: 'byo' });
  // Both calls start before either has an answer, so the second joins the first one's promise
  // under the same key.
  const [one, other] = await Promise.all([dailyRead('pt-BR', false), dailyRead('pt-BR', false)]);
  expect(one).toEqual(other);
  const [asked] = service.received(CLAUDE);
  expect(asked?.body).toMatchObject({
    max_tokens: 500,
    system: expect.stringMatching(/with IETF code "pt-br", using natural, friendly wording\.$/),
    messages: [
      {
        content:
          'Numbers: current streak=3 days, today=40 min focused in 2 sessions, this week=210 min (avg 30/day), energy=80/100, overall level=2, busiest hour=09:00.',
      },
    ],
  });
  // The first answer has settled by now, so this one comes from the stored document and leaves the
  // count at 1.
  await dailyRead('pt-BR', false);
  expect(service.received(CLAUDE)).toHaveLength(1);
  service.models.say(' ');
  // A fixed text stands for the rest of the day too.
  expect(await dailyRead('en', false)).toEqual({ text: cannedSummary(stats, english), ai: null });
  service.models.say(null);
  expect(await dailyRead('en', false)).toEqual({ text: cannedSummary(stats, english), ai: null });
  // A new date no longer matches the stored one, so the model is asked anew.
  vi.setSystemTime(new Date(2026, 2, 5, 10));
  expect(await dailyRead('en', false)).toEqual({ text: expect.stringMatching(RECAP), ai: null });
});

test('all devices of an account show the same, in the language that was asked for', async () => {
  const { dailyRead, service } = await start({ mode: 'hosted' });
  const card = { text: expect.stringMatching(RECAP), ai: true };
  // The awaits run one after the other, so the second card comes from memory and not from a joined
  // promise.
  expect([await dailyRead('en', true), await dailyRead('en', true)]).toEqual([card, card]);
  expect(service.received(READ)).toHaveLength(1);
  await dailyRead('de', true);
  expect(service.received(READ).map(({ query }) => String(query))).toEqual([
    'locale=en&mode=hosted',
    'locale=de&mode=hosted',
  ]);
  // A 503 makes the shared read null, and the device's own hosted summary takes over, marked by
  // `ai: null`.
  service.fail(READ, { answer: reply(503) });
  expect(await dailyRead('fr', true)).toEqual({ ...card, ai: null });
});

test('the service has it written with the key of the user, and without one by rules each time', async () => {
  const { dailyRead, service } = await start({ mode: 'byo' });
  expect(await dailyRead('en', true)).toEqual({ text: expect.stringMatching(RECAP), ai: true });
  expect(service.received('POST /api/ai/daily-read')[0]?.body).toMatchObject({ locale: 'en', date: '2026-03-04' });

  const other = await start({ mode: 'byo' });
  // With the key gone, byo goes out as off, and the text by rules comes back with `ai: false`.
  // That is not remembered, so two calls make two reads.
  other.secretStore.clearSecret('byo:claude');
  const ruled = { text: 'You focused for 40 minutes today.', ai: false };
  expect([await other.dailyRead('en', true), await other.dailyRead('en', true)]).toEqual([ruled, ruled]);
  expect(other.service.received(READ).map(({ query }) => query.get('mode'))).toEqual(['off', 'off']);
});

test('whoever comes meanwhile gets nothing of it', async () => {
  const { dailyRead, service, storage } = await start({ mode: 'hosted' });
  const letGo = service.hold(READ);
  const reading = dailyRead('en', true);
  // Waits until the request is at the service, so that the user changes while its answer is
  // pending.
  await vi.waitFor(() => expect(service.received(READ)).toHaveLength(1));
  storage.scope.switchScope('ben@example.org', true);
  letGo();
  expect(await reading).toBeNull();
  expect(service.received(HOSTED)).toEqual([]);
});

test('what the user thinks of a summary is kept by the service', async () => {
  const { getFeedback, submitFeedback, ask } = await start({ mode: 'hosted' });
  expect(await getFeedback('2026-03-04')).toBeNull();
  // An empty `liked` is sent as null, which is how it is read back.
  expect(await submitFeedback('2026-03-04', { rating: 4, liked: '', improve: 'Shorter' })).toBe(true);
  expect(await getFeedback('2026-03-04')).toEqual({ rating: 4, liked: null, improve: 'Shorter' });
  await ask('signOut');
  expect(await submitFeedback('2026-03-04', { rating: 4, liked: '', improve: '' })).toBe(false);
});
