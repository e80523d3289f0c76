/*
 * Runs the prompts in a browser against a fake core and checks when they open, what closes them
 * and what stays behind in the store. The tests put notices, accounts and timers straight into the
 * shared store, render the prompts and read bottomSheetCount to learn whether a sheet is open.
 * Clocks are not faked: where an interval matters, a mark in localStorage is set back from the
 * present by some days.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import type { TimeOffReturn } from '../../store/timeOff';
import { beginScopeChange } from '../../sync/scope';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount, aTimeOff, aView } from '../../testing/fixtures';
import { seen } from '../../testing/seen';
import { ReflectionCard } from '../global/ReflectionCard';
import { ByItself } from '../kit/byItself';
import { AiFeedbackPrompt } from './AiFeedbackPrompt';
import { ChurnPrompt } from './ChurnPrompt';
import { NpsPrompt } from './NpsPrompt';
import { PetNameModeratedPrompt } from './PetNameModeratedPrompt';
import { PulsePrompt } from './PulsePrompt';
import { TimeOffReturnPrompt } from './TimeOffReturnPrompt';
import { TimeOffWelcome } from './TimeOffWelcome';

const { getState, setState } = useTovrin;
const button = (name: string) => page.getByRole('button', { name, exact: true });
const sheet = (name: string) => page.getByRole('dialog', { name });
/**
 * As the timer in the store it holds the sheets back, and a timer of null lets them come.
 */
const focus = { kind: 'focus', remaining: 60, total: 60, isRunning: true } as const;

/**
 * The stretches leave out Mar 4 and Mar 5, so one press has to file two leaves and not the whole
 * range.
 */
const offer: TimeOffReturn = {
  ...{ from: '2026-03-02', to: '2026-03-12', awayDays: 8, restDaysInside: ['2026-03-07', '2026-03-08'] },
  stretches: [
    { from: '2026-03-02', to: '2026-03-03' },
    { from: '2026-03-06', to: '2026-03-12' },
  ],
};

test('what there is to tell waits for the end of a focus, and comes one by one', async () => {
  fakeCore();
  setState({ timer: focus, petName: 'Miso' });
  // Three notices wait at once while the focus runs, and the test then meets them one after the
  // other.
  setState({ timeOffWelcome: { restedDays: 3 }, petNameModeratedNotice: '2026-03-04', reflection: 'Yesterday …' });
  await render(
    <>
      <input aria-label="New task" />
      <TimeOffWelcome />
      <PetNameModeratedPrompt />
      <ReflectionCard />
    </>,
  );
  const field = page.getByRole('textbox', { name: 'New task' });
  await userEvent.type(field, 'Ess');
  setState({ timer: null });
  // Nobody is interrupted in the middle of a word.
  await userEvent.type(field, 'ay');
  await expect.element(field).toHaveValue('Essay');
  // The timer is already gone here, but the user has only just typed, so no sheet may have opened.
  expect(getState().bottomSheetCount).toBe(0);

  await expect.element(sheet('Welcome back')).toHaveTextContent('Your streak stayed safe');
  expect(getState().bottomSheetCount).toBe(1);
  // A new focus takes the sheet away without answering it. The notice has to stay in the store, or
  // the sheet could not come back when the timer is null again.
  setState({ timer: focus });
  await expect.element(sheet('Welcome back')).not.toBeInTheDocument();
  setState({ timer: null });
  await button('Good to be back').click();
  await expect.element(sheet('Your pet’s name was changed')).toHaveTextContent('changed it to Miso');
  await userEvent.keyboard('{Escape}');
  await expect.element(sheet('A look back')).toBeVisible();
  // The button and Escape have each cleared their notice, and the one sheet still counted is the
  // reflection.
  expect(getState()).toMatchObject({ timeOffWelcome: null, petNameModeratedNotice: null, bottomSheetCount: 1 });
});

test('days that were not declared are filed with one press, and what fails is tried again', async () => {
  let works = true;
  // The first stretch succeeds and turns works off, so the second throws within the same press. At
  // the next press the second stretch succeeds and leaves works on, because its date is another
  // one.
  const addLeave = vi.fn((from: string) => {
    if (!works) throw new Error('busy');
    works = from !== '2026-03-02';
    return aTimeOff();
  });
  fakeCore({ timeOff: { addLeave }, progression: { get: () => aView() } });
  await render(<TimeOffReturnPrompt />);
  setState({ timeOffReturn: offer });
  const asks = sheet('Welcome back');
  await expect.element(asks).toHaveTextContent('away for about 8 days');
  await expect.element(asks).toHaveTextContent('Mar 7 and Mar 8 were already your usual time off');
  await expect.element(asks).toHaveTextContent('Mar 2 – Mar 12');
  await button('Mark as time off').click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  works = true;
  await button('Mark as time off').click();
  await expect.element(asks).toHaveTextContent('Done: those days are time off.');
  // Three calls for two stretches: the leave that was filed at the first press is not filed twice,
  // and only the one that failed is sent again.
  expect(addLeave.mock.calls.map(([from]) => from)).toEqual(['2026-03-02', '2026-03-06', '2026-03-06']);
  // The thanks are over when a focus begins, and nothing is asked again.
  setState({ timer: focus });
  await expect.element(asks).not.toBeInTheDocument();
  setState({ timer: null });
  // The same offer, set anew, begins with its question and not with the thanks from before.
  setState({ timeOffReturn: offer });
  await expect.element(asks).toHaveTextContent('away for about 8 days');
  await button('No thanks').click();
  await expect.element(asks).not.toBeInTheDocument();
  expect(getState().timeOffReturn).toBeNull();
});

const user = anAccount({ signedIn: true });
const founder = { ...user, founder: true };
const DAY = 24 * 60 * 60 * 1000;

test('who has started the program often is asked for a score, and for some time not when they would not say', async () => {
  fakeCore();
  /** Another start of the panel, and whether it asks. */
  const start = async (account = user) => {
    setState({ account });
    const { unmount } = await render(<NpsPrompt />);
    const asks = getState().bottomSheetCount > 0;
    // The answer was read a line earlier, because Escape closes the sheet. It also counts as a
    // dismissal, which the next start has to respect.
    if (asks) await userEvent.keyboard('{Escape}');
    await unmount();
    return asks;
  };
  localStorage.setItem('tovrin.nps.opens', '4');
  // Four starts are on record and the sixth asks. The founder's start does not count, so the next
  // one makes 5, the one after makes 6 and asks, and the last is refused because of the fresh
  // dismissal.
  expect([await start(founder), await start(), await start(), await start()]).toEqual([false, false, true, false]);
  // At 90 days the wait is over, as countStart refuses only while less than that has passed. The
  // starts counted before still stand, so the very next one asks.
  localStorage.setItem('tovrin.nps.state', `dismissed:${new Date(Date.now() - 90 * DAY).toISOString()}`);
  expect([await start(), await start()]).toEqual([true, false]);
  localStorage.setItem('tovrin.nps.state', 'responded');
  expect(await start()).toBe(false);
});

test('a founding tester is asked once a week, and not by two questions', async () => {
  fakeCore();
  const start = async (daysAgo: number, surveyedDaysAgo: number) => {
    // With 0 days the expression gives 0 and not a time, which takePulse reads as never asked.
    localStorage.setItem('tovrin.pulse.lastAskedAt', String(daysAgo && Date.now() - daysAgo * DAY));
    localStorage.setItem('tovrin.survey.lastAt', String(Date.now() - surveyedDaysAgo * DAY));
    setState({ account: founder });
    const { unmount } = await render(<PulsePrompt />);
    const asks = getState().bottomSheetCount > 0;
    await unmount();
    return asks;
  };
  // The very first start asks nothing and only sets the mark from which the week is counted.
  expect(await start(0, 30)).toBe(false);
  expect(Number(localStorage.getItem('tovrin.pulse.lastAskedAt'))).toBeGreaterThan(Date.now() - DAY);
  // Six days since the last pulse are too few. Eight are enough, but not with another survey six
  // days ago; only the last pair passes both checks. Each start writes both marks anew, so the
  // results do not depend on one another.
  expect([await start(6, 30), await start(8, 6), await start(8, 30)]).toEqual([false, false, true]);
});

test('an answer that does not arrive stays in its drawer, through a focus too', async () => {
  let works = false;
  // The value is read at each call, so the same core fails first and succeeds once works is true.
  const core = fakeCore({ ai: { submitSurvey: () => works } });
  setState({ account: founder, churnPrompt: { awayDays: 9 } });
  await render(<ChurnPrompt />);
  const field = page.getByPlaceholder('Anything at all, it helps us improve');
  await userEvent.type(field, 'A long winter');
  await button('Send').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't send");
  setState({ timer: focus });
  await expect.element(sheet('Welcome back')).not.toBeInTheDocument();
  setState({ timer: null });
  await expect.element(field).toHaveValue('A long winter');
  works = true;
  await button('Send').click();
  await expect.element(sheet('Welcome back')).toHaveTextContent('Thanks, this really helps us');
  // Both tries carry the same answer, so the text outlived the failure and the focus in between.
  expect(core.sent('ai.submitSurvey')).toEqual(Array(2).fill(['churn', { reason: 'A long winter', awayDays: 9 }]));
  expect(getState().churnPrompt).toBeNull();
  // After the thanks, a focus ends the prompt for good: with the timer gone again, no sheet is
  // counted.
  setState({ timer: focus });
  await expect.element(sheet('Welcome back')).not.toBeInTheDocument();
  setState({ timer: null });
  expect(getState().bottomSheetCount).toBe(0);
});

test('what one user has begun to answer is not there for the next', async () => {
  fakeCore();
  const made = { title: 'Essay', existing: [], tags: [], steps: ['Outline'] };
  setState({ aiFeedbackPrompt: made });
  await render(
    <ByItself value={true}>
      <AiFeedbackPrompt />
    </ByItself>,
  );
  const asks = sheet('How useful was this suggestion?');
  await expect.element(asks).toHaveFocus();
  await seen();
  // The text field is reached only after this choice by keyboard, so its absence at the end shows
  // that the choice is forgotten along with the text.
  await userEvent.keyboard('{Tab}{Tab}{Tab} ');
  await userEvent.type(page.getByPlaceholder('Optional, but it really helps us.'), 'Too coarse');
  setState({ aiFeedbackPrompt: null });
  // Begins a change of scope and at once calls the function it returns. The same suggestion object
  // is set again afterwards, so an answer remembered for that object would show up here.
  beginScopeChange()();
  setState({ aiFeedbackPrompt: made });
  await expect.element(asks).toBeVisible();
  await expect.element(page.getByRole('textbox')).not.toBeInTheDocument();
});
