/*
 * Leads the whole app through the welcome in a real browser, and its keepsake scene once by
 * itself, and checks what the user sees, what is sent to the core and what the store holds in the
 * end. Most of the cases have motion switched off before they render, so that they need not wait
 * for the pet; those about the introduction and the search need it. The core is a fake whose
 * answers each case may replace, and clicks and keys go through the page as a user's would.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../test/support/time';
import type { SignInResult } from '../../../../shared/account';
import type { AiResult } from '../../../../shared/ai/request';
import { useTovrin } from '../../store/index';
import type { Answers } from '../../testing/fakeCore';
import { coreWithTimer } from '../../testing/fakeTimer';
import { anAccount } from '../../testing/fixtures';
import { App } from '../App';
import { TokenReveal } from './TokenReveal';

/**
 * The name must match in full, so that "Step 1" or "Continue" does not find a longer label; a
 * pattern is matched as it is written.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const title = (name: string) => page.getByRole('heading', { name });
const next = () => button('Continue').click();

/** The system wants nothing to move. */
function keepStill() {
  // The real function is kept, bound to its window, before the spy takes its place: the mock still
  // needs it for both of its answers. The query "all" matches everywhere, so whoever asks for
  // reduced motion gets a true media list that says yes.
  const real = window.matchMedia.bind(window);
  vi.spyOn(window, 'matchMedia').mockImplementation((query) =>
    query.includes('reduced-motion') ? real('all') : real(query),
  );
}

/**
 * Answers replace whole groups, not single calls. A case that passes its own "ai" loses both
 * defaults of that group and has to bring the settings again, as the last case here does.
 */
async function arrive(answers: Answers = {}) {
  const core = coreWithTimer({
    ai: { getSettings: () => ({ interestCategories: [] }) as never, setSettings: (patch) => patch as never },
    prefs: { get: () => ({}), set: (patch) => patch },
    ...answers,
  });
  await render(<App />);
  return core;
}

beforeEach(() => page.viewport(620, 768));

test('a newcomer is led by the keyboard from the greeting to the first task, and nothing else leads out', async () => {
  keepStill();
  const core = await arrive();
  const field = page.getByRole('textbox', { name: 'What do you want to call me?' });
  await expect.element(field).toHaveFocus();
  expect(page.getByRole('tab', { name: 'Today' }).query()).toBeNull();
  await userEvent.keyboard('{Escape}');
  await title('Hi buddy, nice to meet you!').click({ button: 'right' });

  // Spaces alone are no name: at the end the pet is still called Tovrin.
  await field.fill('   ');
  // A key that is held, and a double click, go one step.
  await userEvent.keyboard('{Enter>3/}');
  await expect.element(button('Continue')).toHaveFocus();
  await button('Tangerine').click();
  await next();
  await expect.element(title('I…')).toBeVisible();
  await next();
  await page.getByRole('checkbox', { name: 'Water' }).click();
  await next();
  await button(/Gardening/).click();
  await next();
  // Other preferences may be sent too; the empty list drops each patch without a keepsake, and the
  // first key that is left is the one handed over. Gardening was chosen just before, so it has to
  // be one of these two.
  const [given] = core
    .sent('prefs.set')
    .flatMap(([patch]) => (patch as { onboardingToken?: string }).onboardingToken ?? []);
  expect(['sprout', 'wateringcan']).toContain(given);
  await button('Continue').dblClick();
  await expect.element(button('Plan it with my chatbot')).toBeVisible();
  (button('Plan it with my chatbot').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Copy the prompt')).toHaveFocus();
  // From the first page of the plan, a step back closes the plan and lands on the first task:
  // index 7 becomes 6.
  await button('Back').click();
  await page.getByRole('textbox', { name: 'What is the one thing' }).fill('Write the report');
  await button('25 min').click();
  await button("Let's go").click();

  await expect.element(page.getByRole('tab', { name: 'Today' })).toBeVisible();
  // The id is taken out to compare it with the only task: what was typed here is also the active
  // task.
  const { tasks, activeId, ...state } = useTovrin.getState();
  expect(state).toMatchObject({ onboarded: true, todayTourSeen: false, petName: 'Tovrin', blobColor: 'tangerine' });
  expect(state.nudges.filter(({ enabled }) => enabled)).toMatchObject([{ kind: 'water' }]);
  expect(tasks).toMatchObject([{ id: activeId, title: 'Write the report', minutes: 25 }]);
  expect(localStorage.getItem('tovrin.returning')).toBe('1');
});

test('a sign-in that is answered late leaves the user where they are', async () => {
  keepStill();
  const ada = anAccount({ signedIn: true, id: 1, email: 'ada@example.com' });
  // Does nothing until the app asks to sign in; from then on it is the resolver of that pending
  // promise, so the case decides when the answer comes.
  let answer = (_: SignInResult) => {};
  const signIn = () => new Promise<SignInResult>((resolve) => (answer = resolve));
  await arrive({ account: { get: () => anAccount(), signIn } });
  await button('Already have an account?').click();
  await page.getByRole('tab', { name: 'Password' }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill(ada.email);
  await page.getByRole('textbox', { name: 'Password' }).fill('secret');
  await userEvent.keyboard('{Enter}');
  await button('Back').click();
  await next();
  await next();
  await expect.element(title('I…')).toBeVisible();
  answer({ ok: true, message: '', account: ada });
  // This button shows that the answer has arrived. Without waiting for it, the title below could
  // be found before the sign-in had any effect.
  await expect.element(button('Skip')).toBeVisible();
  await expect.element(title('I…')).toBeVisible();
});

test('what was asked for meanwhile comes after the welcome, which the settings can show once more', async () => {
  keepStill();
  const core = await arrive({
    window: { consumePendingSoundscapes: () => false, isMaximized: () => false, isShown: () => true },
    deepLink: { peekNav: () => ({ kind: 'devices' }), clearNav: () => true },
  });
  await expect.element(title('Hi buddy, nice to meet you!')).toBeVisible();
  // Counted only once the welcome is visible. The link must still be waiting then, and is cleared
  // once, after the welcome has ended.
  expect(core.sent('deepLink.clearNav')).toHaveLength(0);
  useTovrin.getState().setPreferences({ onboarded: true, tourSeen: true });
  await expect.element(page.getByRole('button', { name: 'Devices' })).toHaveAttribute('aria-current', 'page');
  expect(core.sent('deepLink.clearNav')).toHaveLength(1);

  await button('Advanced').click();
  await button('Replay welcome').click();
  await expect.element(title('Hi buddy, nice to meet you!')).toBeVisible();
  expect(useTovrin.getState()).toMatchObject({ onboarded: false, tourSeen: false });
});

test('the first button ends the introduction, the second goes on; back there it is whole', async () => {
  keepStill();
  await arrive();
  await next();
  // The first page was passed without motion. From here the real media query answers again, so
  // that the introduction has something left to show when its button is pressed.
  vi.restoreAllMocks();
  await next();
  const last = page.getByText(/^hold your hand/).first();
  expect(last.query()).toBeNull();
  // Both clicks together only complete the introduction; leaving it takes the separate press that
  // follows.
  await button('Continue').dblClick();
  await expect.element(last).toBeInTheDocument();
  await next();
  await button('Back').click();
  await expect.element(last).toBeInTheDocument();
});

test('the pet searches to the end, whatever becomes known of its keepsake meanwhile', async () => {
  stopTime();
  // Registered at once, so that the clock is given back even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  coreWithTimer();
  const [shown, done] = [vi.fn(), vi.fn()];
  const scene = (more: object) => <TokenReveal topics={[]} onShown={shown} onDone={done} {...more} />;
  const screen = await render(scene({}));
  expect(shown.mock.calls).toEqual([['pebble']]);
  // Both keys now name the keepsake that was just reported, as they may once it is stored. The
  // running search must neither start again nor report it twice.
  await screen.rerender(scene({ pinnedKey: 'pebble', existingKey: 'pebble' }));
  // 3000 is the walk to the pile, 14,800 the search, and 2999 the walk back less one millisecond.
  // The keepsake is already there by then, and the single millisecond below completes the walk.
  vi.advanceTimersByTime(2540 + 3000 + 14_800 + 2999);
  await expect.poll(() => document.querySelector('.keepsake')?.className).toContain('is-come');
  vi.advanceTimersByTime(1);
  await expect.element(page.getByText(/^I kept this/).first()).toBeInTheDocument();
  expect(done).not.toHaveBeenCalled();
  // Moves the clock at every poll, since a timer that is set by a later render would miss a single
  // long advance.
  const end = () => {
    vi.advanceTimersByTime(10_000);
    return done.mock.calls.length;
  };
  // The page may still have to draw what it then waits for.
  await expect.poll(end).toBe(1);
  expect(shown).toHaveBeenCalledTimes(1);

  // Taking the scene away makes the next one start afresh. With a pinned keepsake it reaches its
  // end without a further advance of the clock here, and reports no new key.
  await screen.rerender(<div />);
  await screen.rerender(scene({ pinnedKey: 'mug' }));
  await expect.element(page.getByText(/being my buddy\.$/).first()).toBeVisible();
  await expect.poll(() => done.mock.calls.length).toBe(2);
  expect(shown).toHaveBeenCalledTimes(1);
});

test('a new account has its first task broken into steps, and keeps those that are left', async () => {
  keepStill();
  const steps = Array.from({ length: 9 }, (_, at) => ({ title: `Step ${at}`, minutes: 5, tags: ['Essay', 'More'] }));
  // Taken one per request: the first fails, and "Try again" gets the steps.
  const answers: AiResult[] = [
    { usedFallback: true, reason: 'error' },
    { usedFallback: false, chunks: steps },
  ] as never;
  const member = anAccount({ signedIn: true, id: 1, email: 'ada@example.com' });
  await arrive({
    account: { get: () => member, markOnboarded: () => undefined, setOnboardingToken: () => member },
    ai: {
      getSettings: () => ({ interestCategories: [] }) as never,
      setSettings: (patch) => patch as never,
      onboardingPlan: () => answers.shift() as AiResult,
    },
  });
  // Each step is awaited before the next press, so that no press falls on the page before it. Six
  // presses lead to the seventh step, the task.
  for (const step of [
    'What do you want to call me?',
    'How do you want me to look?',
    'I…',
    'Do you want',
    'What do you love?',
    '',
  ]) {
    await expect.element(page.getByText(step).first()).toBeInTheDocument();
    await next();
  }
  // No field is clicked first: the task's field must have the focus by itself.
  await userEvent.keyboard('Essay');
  await page.getByRole('tab', { name: 'Plan with AI' }).click();
  await button('Break it down for me').click();
  await button('Try again').click();
  // Of nine steps six are kept, Step 0 to Step 5. Removing the first and renaming Step 1 leaves
  // the five titles below.
  await expect.element(page.getByText('6 steps')).toBeVisible();
  await button('Remove step').first().click();
  await button('Step 1').click();
  await userEvent.keyboard('First of all{Enter}');
  await button("Let's go").click();
  await expect.poll(() => useTovrin.getState().onboarded).toBe(true);
  const { tasks, tags, account } = useTovrin.getState();
  expect(tasks[0]?.chunks.map(({ title }) => title)).toEqual(['First of all', 'Step 2', 'Step 3', 'Step 4', 'Step 5']);
  // Every step came with two tags, but only the first of them becomes a tag of the user.
  expect([tags.map(({ name }) => name), account?.onboarded]).toEqual([['Essay'], true]);
});
