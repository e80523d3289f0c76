/*
 * Drives the focus tab in a real browser against a fake core and logs breaks, activities and days
 * off through the drawer. Each test calls `open`, which renders the tab beside a toast host and
 * returns the core; the test scripts the core's answers and reads back with `core.sent` what
 * reached it. Where a situation would take long to play through, the store's state is set
 * directly. The remembered minutes live in localStorage, one key per kind of report.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import type { Answers } from '../../testing/fakeCore';
import { aTimeOff, aView } from '../../testing/fixtures';
import { openPage } from '../../testing/openPage';
import { FocusView } from '../focus/FocusView';
import { ToastHost } from '../kit/ToastHost';
import { useToasts } from '../kit/toasts';

const { keyboard } = userEvent;
/**
 * The exact match matters: `Log` would otherwise also find the handle `Log a break or activity`.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const tab = (name: string) => page.getByRole('tab', { name });
/**
 * The handle and the drawer share a name and differ by role. Locators look the element up anew on
 * each use, so they outlive a rerender.
 */
const handle = button('Log a break or activity');
const drawer = page.getByRole('dialog', { name: 'Log a break or activity' });

async function open(answers: Answers = {}) {
  const core = await openPage([], { answers });
  // The toast store outlives a test; `true` replaces its whole state, so no toast is left for the
  // next one.
  onTestFinished(() => useToasts.setState(useToasts.getInitialState(), true));
  const tabOf = (overlayOpen: boolean) => (
    <div className="h-dvh">
      <FocusView overlayOpen={overlayOpen} />
      <ToastHost />
    </div>
  );
  const { rerender } = await render(tabOf(false));
  return { core, openPageOver: () => rerender(tabOf(true)) };
}

test('with the keyboard alone a break is logged; the drawer says so once it has counted, and goes', async () => {
  // Filled in once `logBreak` is called. The request stays open until the test calls `answer`,
  // which leaves time to see the busy button.
  let answer = (_?: unknown) => {};
  const { core } = await open({
    progression: { logBreak: () => new Promise((resolve) => (answer = () => resolve(aView({ energy: 61 })))) },
  });
  (handle.element() as HTMLElement).focus();
  await keyboard('{Enter}');
  await expect.element(drawer).toBeVisible();
  await expect.poll(() => drawer.element().contains(document.activeElement)).toBe(true);
  // A break starts at 5 minutes: 6, 7, then back to 6, the number sent below.
  for (const name of ['More', 'More', 'Less']) {
    (button(name).element() as HTMLElement).focus();
    await keyboard('{Enter}');
  }
  (button('Log').element() as HTMLElement).focus();
  await keyboard('{Enter}');
  await expect.element(button('Log')).toHaveAttribute('aria-busy', 'true');
  expect(core.sent('progression.logBreak')).toEqual([[6]]);
  answer();
  await expect.element(page.getByText('Break logged · 6 min · energy restored')).toBeVisible();
  expect(useTovrin.getState().progression?.energy).toBe(61);
  await expect.element(drawer).not.toBeInTheDocument();
  await expect.element(handle).toHaveFocus();
  await handle.click();
  await expect.element(button('Log')).toBeVisible();
  await expect.element(drawer.getByText('6m')).toBeVisible();
});

test('what could not be counted says so, and can be sent again as it was', async () => {
  // 400 is above the 300 that can be chosen. More leaves it at 400 and Less makes it 399, so both
  // sends carry 399.
  localStorage.setItem('tovrin.log.activity.mins', '400');
  let works = false;
  const { core } = await open({
    progression: {
      recordActivity() {
        if (!works) throw new Error('The disk is full');
        return aView();
      },
    },
  });
  await handle.click();
  await tab('Physical').click();
  await expect.element(drawer.getByText('400m')).toBeVisible();
  await button('More').click();
  await button('Less').click();
  await button('Log').click();
  await expect.element(page.getByText('Something went wrong.')).toBeVisible();
  works = true;
  await button('Log').click();
  await expect.element(page.getByText('Activity logged · 399 min · energy restored')).toBeVisible();
  expect(core.sent('progression.recordActivity')).toEqual([[399], [399]]);
  expect(localStorage.getItem('tovrin.log.activity.mins')).toBe('399');
});

test('a period takes the drawer away as it is; a page over the tab closes it', async () => {
  const { core, openPageOver } = await open();
  await handle.click();
  await tab('Social').click();
  await useTovrin.getState().startFreeFocus(25);
  await expect.element(drawer).not.toBeInTheDocument();
  await expect.element(handle).not.toBeInTheDocument();
  // The break that follows offers Skip and still has no handle. Once it is skipped the drawer
  // comes back, with Social selected as before.
  core.finish();
  await expect.element(button('Skip')).toBeVisible();
  await expect.element(handle).not.toBeInTheDocument();
  await button('Skip').click();
  await expect.element(tab('Social')).toHaveAttribute('aria-selected', 'true');
  await openPageOver();
  await expect.element(drawer).not.toBeInTheDocument();
  expect(useTovrin.getState().bottomSheetCount).toBe(0);
});

test('a day on which nothing was done yet can be marked as off; after a walk the streak alone has it', async () => {
  let off = aTimeOff();
  let isActive = true;
  const { core } = await open({
    timeOff: {
      get: () => off,
      addLeave: () => off,
      clearWorkDay() {
        // While `isActive` holds, the answer leaves today out of `timeOffDays`, which the report
        // takes to mean that the day was not marked.
        off = aTimeOff({ timeOffDays: isActive ? [] : [off.today] });
        return off;
      },
    },
  });
  await handle.click();
  await tab('Time off').click();
  useTovrin.setState({ progression: aView({ todayCompletions: 1 }) });
  await expect.element(tab('Break')).toHaveAttribute('aria-selected', 'true');
  await expect.element(tab('Time off')).not.toBeInTheDocument();
  // With no completions the tab comes back, and already selected: the next line presses its button
  // without choosing it first.
  useTovrin.setState({ progression: aView() });
  await button('Mark today as time off').click();
  // As the core has it after a walk.
  await expect.element(drawer.getByText(/You’ve already been active today/)).toHaveFocus();
  isActive = false;
  // Leaving the tab and coming back drops the message, so the button is there to press again.
  await tab('Break').click();
  await tab('Time off').click();
  await button('Mark today as time off').click();
  await expect.element(button('Actually, I want to work')).toBeVisible();
  await expect.element(drawer).not.toBeInTheDocument();
  expect(core.sent('timeOff.addLeave')).toEqual([
    [off.today, off.today],
    [off.today, off.today],
  ]);
});
