import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { addDays } from '../../../../shared/days';
import type { SkyDay, SkyStatus } from '../../../../shared/sky/sky';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { aSky, someMoments } from '../../testing/skies';
import { ToastHost } from '../kit/ToastHost';
import { resetWall } from './gallery/wall';
import { SkyView } from './SkyView';
import { freezeQuote, readQuotes } from './today/quotes';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const stars = () => document.querySelectorAll('.night-target').length;

const DAY = '2026-03-12';
const at = (time: string) => vi.setSystemTime(`${DAY}T${time}Z`);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  at('12:00:00');
  resetWall();
  useTovrin.setState({ tz: 'UTC', skyTourSeen: true });
});

interface Skies {
  today: SkyDay & { secretStatus?: SkyStatus };
  past: SkyDay[];
}

/** A core that keeps skies, and grows today's as the real one does. */
function coreWithSkies({ today = aSky(DAY, 3), past = [] as SkyDay[], ...more }: Answers & Partial<Skies>) {
  const skies: Skies = { today, past };
  const change = (date: string, changes: Partial<SkyDay>) => {
    skies.past = skies.past.map((day) => (day.date === date ? { ...day, ...changes } : day));
    return skies.past.find((day) => day.date === date) ?? null;
  };
  const answers: Answers = {
    ...more,
    constellation: {
      register: () => skies.today,
      list: () => [skies.today, ...skies.past],
      setName: (date, name) => change(date, { name: name.trim() || undefined }),
      setNote: (date, note) => change(date, { note }),
      setProfileHidden: (date, profileHidden) => change(date, { profileHidden }),
      setAiNoteAt: (date, aiNoteAt) => change(date, { aiNoteAt }),
      getDay: (date) => change(date, {}),
      ...more.constellation,
    },
    moments: {
      today: () => someMoments(DAY, skies.today.dots.length).map((one) => ({ ...one, meta: { minutes: 20 } })),
      ...more.moments,
    },
    constellationMeta: { quote: () => null, catalogue: () => null, ...more.constellationMeta },
  };
  return { skies, core: fakeCore(answers) };
}

const open = (target?: 'gallery') =>
  render(
    <>
      <SkyView onClose={() => {}} scrollTo={target && { at: target }} />
      <ToastHost />
    </>,
  );

test('a moment lights its star on the open page, and the keyboard hears what it was', async () => {
  let change = {};
  const { skies } = coreWithSkies({
    moments: { today: () => someMoments(DAY, skies.today.dots.length).map((one) => ({ ...one, ...change })) },
  });
  await open();
  await expect.poll(stars).toBe(3);
  skies.today = aSky(DAY, 4);
  await expect.poll(stars).toBe(4);

  (document.querySelector('.night-target[tabindex="0"]') as HTMLElement).focus();
  await keyboard('{End}{ArrowUp}');
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('9:00 AMa gentle break');
  // Another device knows better what it was.
  change = { type: 'nudgeWater' };
  await expect.element(page.getByRole('tooltip')).not.toHaveTextContent('a gentle break');
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('9:00 AM');
});

test('a long title is cut, and leaves the pet its place', async () => {
  const meta = { taskTitle: 'A chapter '.repeat(20) };
  coreWithSkies({ moments: { today: () => [{ id: 'essay', ts: Date.now(), type: 'taskDone', color: '#fff', meta }] } });
  await open();
  await expect.element(page.getByText(/^finished A chapter/)).toBeVisible();
  const end = (of: string) => document.querySelector(of)?.getBoundingClientRect().right ?? 0;
  expect(end('.chain-pet')).toBeLessThan(end('.sky-tabs'));
});

test('in the evening a day that has earned it is finished, and a failure leaves the offer', async () => {
  let fails = true;
  const { skies, core } = coreWithSkies({
    today: aSky(DAY, 11),
    constellation: {
      rescue() {
        if (fails) throw new Error('gone');
        skies.today = { ...aSky(DAY, 11), discovered: true, rescued: 3 };
        return skies.today;
      },
    },
  });
  await open();
  await expect.poll(stars).toBe(11);
  expect(named('Finish the shape').elements()).toEqual([]);
  at('18:00:00');
  const finish = named('Finish the shape');
  await expect.element(finish).toBeVisible();
  await finish.click();
  await expect.poll(() => core.sent('constellation.rescue')).toEqual([['UTC']]);
  await expect.element(finish).toBeEnabled();
  fails = false;
  await finish.click();
  await expect.poll(() => finish.elements()).toEqual([]);
  await expect.element(page.getByText(/^you found it/)).toBeVisible();
});

test.each<[SkyStatus, string, string]>([
  [{ kind: 'offline' }, "we couldn't reach tonight's sky", "we can't reach tonight's sky"],
  [{ kind: 'rate' }, 'Just a moment, catching up', "we can't reach tonight's sky"],
  [{ kind: 'server' }, 'server-related issue', "we can't reach tonight's sky"],
  [{ kind: 'auth' }, "we've lost hold of your account", "sign in to see tonight's sky"],
  [
    { kind: 'unavailable', reason: 'not_ready' },
    'new constellations are being prepared',
    'a new sky is being prepared',
  ],
  [{ kind: 'unavailable', reason: 'exhausted' }, 'discovered every constellation', "you've found them all"],
  [{ kind: 'unavailable' }, 'no secret for tonight', 'a new sky is being prepared'],
])('without a shape, the page says why: %o', async (secretStatus, notice, inSky) => {
  const bare = { date: DAY, shapeId: '', dots: [], lines: [], discovered: false, perfected: false, secretStatus };
  const { core } = coreWithSkies({ today: bare });
  await open();
  await expect.element(page.getByText(notice)).toBeVisible();
  await expect.element(page.getByText(inSky, { exact: true })).toBeVisible();
  const retry = named('Try again');
  expect(retry.elements()).toHaveLength(['offline', 'rate', 'server'].includes(secretStatus.kind) ? 1 : 0);
  if (retry.elements().length === 0) return;
  await retry.click();
  await expect.poll(() => core.sent('constellation.register')).toContainEqual(['UTC', true]);
});

test('a shape that only stands in for the day’s own is called so', async () => {
  coreWithSkies({ today: { ...aSky(DAY, 3), provisional: true, secretStatus: { kind: 'offline' } } });
  await open();
  await expect.element(page.getByText(/only standing in for tonight/)).toBeVisible();
});

const PAST = [aSky('2026-03-11', 20), aSky('2026-03-10', 9, { note: 'Rain and a library' }), aSky('2026-03-09', 4)];
const tiles = () =>
  [...document.querySelectorAll('.night-tile .opens')].map(({ ariaLabel }) => ariaLabel?.split(',')[1]);

test('past nights of five stars hang in the gallery, and are found by their words', async () => {
  coreWithSkies({ past: PAST });
  await open('gallery');
  await expect.poll(tiles).toEqual([' March 11', ' March 10']);
  await named('find a night').click();
  await keyboard('LIBRARY');
  await expect.poll(tiles).toEqual([' March 10']);
  await expect.element(page.getByText('1 of 2')).toBeVisible();
  await page.getByText('On your profile', { exact: true }).click();
  await expect.element(page.getByText('no night matches that')).toBeVisible();
  await named('clear all').click();
  await expect.poll(tiles).toHaveLength(2);
});

test('words that cannot be saved stay as typed; names that others may not read give way', async () => {
  let refuses = true;
  const { skies, core } = coreWithSkies({
    past: PAST,
    constellation: {
      setName(date: string, name: string) {
        if (refuses) return null;
        skies.past = skies.past.map((day) => (day.date === date ? { ...day, name } : day));
        return skies.past[0] ?? null;
      },
    },
  });
  await open('gallery');
  await named(/March 11/).click();
  const field = page.getByRole('textbox', { name: 'What you call this one' });
  await field.fill('Before the exam');
  await keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent("That didn't work");
  await expect.element(field).toHaveValue('Before the exam');
  // Also for a user who leaves the night and comes back.
  await named('Gallery of Greatness').last().click();
  await named(/March 11/).click();
  await expect.element(field).toHaveValue('Before the exam');
  refuses = false;
  await field.click();
  await keyboard('{Enter}');
  await expect.element(page.getByRole('heading', { name: 'Before the exam' })).toBeVisible();

  await named('Before the exam').click();
  await field.fill('i will kill you');
  await keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('try another name for this one');
  await expect.element(field).toHaveValue('Before the exam');
  expect(core.sent('constellation.setName')).toHaveLength(2);
});

test('a note that is being typed survives news of its day, and whoever leaves', async () => {
  const { skies } = coreWithSkies({ past: PAST });
  await open('gallery');
  await named(/March 11/).click();
  const note = page.getByRole('textbox', { name: 'A note for future me' });
  await note.fill('Three chapters');
  // Another device has sent one: the eye reads the days anew.
  skies.past = skies.past.map((day) => ({ ...day, note: 'From the phone' }));
  await named('On your profile').last().click();
  await expect.element(named('Hidden from your profile').last()).toBeVisible();
  await expect.element(note).toHaveValue('Three chapters');
  await named('Gallery of Greatness').last().click();
  await expect.poll(() => skies.past[0]?.note).toBe('Three chapters');

  // The service ends the session: what was typed is still this user's.
  await named(/March 11/).click();
  await named('Three chapters').click();
  await note.fill('Four chapters');
  beginScopeChange()();
  await expect.poll(() => skies.past[0]?.note).toBe('Four chapters');
});

test('without syncing the eye of a night changes nothing, and says why', async () => {
  useTovrin.setState({ account: anAccount({ signedIn: true, email: 'ada@example.com' }), syncOn: false });
  const { core } = coreWithSkies({ past: PAST });
  await open('gallery');
  await named('On your profile').first().click();
  await expect.element(page.getByText('Sync is off. Turn it on to change this.')).toBeVisible();
  await expect.element(named('On your profile').first()).toBeVisible();
  expect(core.sent('constellation.setProfileHidden')).toEqual([]);
});

test('the AI writes the note of a night once, and says why it did not', async () => {
  useTovrin.setState({ account: anAccount({ signedIn: true, email: 'ada@example.com' }) });
  let reason: 'no-key' | undefined = 'no-key';
  const { core } = coreWithSkies({
    past: PAST,
    coop: { mine: () => ({ data: [], nextPage: null }) },
    progression: { getRaw: () => ({ days: { '2026-03-11': { focusSeconds: 5400 } } }) as never },
    ai: {
      complete: () =>
        reason ? { usedFallback: true, reason } : { usedFallback: false, text: 'You kept going.', aiNoteAt: 5 },
    },
  });
  await open('gallery');
  await named(/March 11/).click();
  await named('let Tovrin write it').click();
  await expect.element(page.getByText('turn AI on in settings')).toBeVisible();
  reason = undefined;
  await named('let Tovrin write it').click();
  await expect.element(named('You kept going.')).toBeVisible();
  expect(named('let Tovrin write it').elements()).toEqual([]);
  const [question] = core.sent('ai.complete').at(-1) ?? [];
  const counts = expect.objectContaining({ focusMinutes: 90, coFocus: 3 });
  expect(question).toMatchObject({ payload: { state: 'discovered', dotCount: 20, counts } });
  expect(JSON.stringify(question)).not.toContain('Noa');
  expect(core.sent('constellation.setNote')).toEqual([['2026-03-11', 'You kept going.']]);
});

test('what is told with a found day is asked for once, and belongs to its user', async () => {
  useTovrin.setState({ account: anAccount({ signedIn: true, email: '', id: 7 }) });
  const quote = { name: 'The Fox', quoteId: 1, text: 'Small steps.', author: null };
  const { core } = coreWithSkies({ today: aSky(DAY, 14), constellationMeta: { quote: () => quote } });
  await open();
  await expect.element(page.getByRole('heading', { name: 'The Fox' })).toBeVisible();
  await expect.element(page.getByText('Unknown')).toBeVisible();
  expect(Object.keys(localStorage)).toContain('tovrin.constellationQuotes:id:7');
  expect(core.sent('constellationMeta.quote')).toEqual([[DAY]]);
});

test('the first quote of a day stays, each account has its own, and the oldest make room', () => {
  const quote = (name: string) => ({ name, text: null, author: null });
  expect(freezeQuote('ada', '2026-03-07', quote('The Fox'))).toEqual(quote('The Fox'));
  expect(freezeQuote('ada', '2026-03-07', quote('The Kite'))).toEqual(quote('The Fox'));
  expect(readQuotes('')).toEqual({});
  for (let n = 1; n <= 400; n += 1) freezeQuote('ada', addDays('2026-03-07', n), quote(`${n}`));
  const days = Object.keys(readQuotes('ada'));
  expect([days.length, days[0]]).toEqual([400, '2026-03-08']);
});
