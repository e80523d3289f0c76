import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../test/support/time';
import { app, pageStart } from '../../../bridge/app';
import { timer } from '../../../bridge/timer';
import { useTovrin } from '../store/index';
import { coreWithTimer } from '../testing/fakeTimer';
import { muchLater } from '../testing/later';
import { App } from './App';

const button = (name: string | RegExp) => page.getByRole('button', { name });

test('the page is ready, and can be used, once it knows the timer, or knows that it cannot', async () => {
  let fail = () => {};
  const core = coreWithTimer({
    timer: { getState: () => new Promise((_, reject) => (fail = () => reject(new Error('no timer')))) },
  });
  await render(<App />);
  await expect.poll(() => core.sent('pageStart.stage')).toEqual([['mounted']]);
  await expect.poll(() => core.sent('prefs.get')).toHaveLength(1);
  expect(core.sent('pageStart.ready')).toHaveLength(0);
  const inert = () => document.querySelector('main')?.closest('[inert]');
  expect(inert()).toBeInstanceOf(HTMLElement);
  fail();
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
  expect(inert()).toBeNull();
  await expect.element(button(/^Start/)).toBeVisible();
});

test('what cuts a focus short is asked about, and only a button answers', async () => {
  const core = coreWithTimer();
  await render(<App />);
  const question = page.getByRole('dialog', { name: 'Focus session is still running' });
  core.tell(app.onQuitConfirm);
  expect(core.sent('app.quitAsking')).toHaveLength(1);
  await expect.element(button('Keep focusing')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(question).not.toBeInTheDocument();
  core.tell(app.onQuitConfirm);
  await userEvent.keyboard('{Escape}');
  await question.click({ button: 'right' });
  await button('Quit anyway').click();
  expect([core.sent('app.cancelQuit').length, core.sent('app.confirmQuit').length]).toEqual([1, 1]);
});

test("an account whose data was deleted asks what becomes of this device's", async () => {
  coreWithTimer();
  await render(<App />);
  const answers: string[] = [];
  const answer = (name: string) => () => {
    answers.push(name);
    useTovrin.setState({ syncPurgedPrompt: null });
  };
  const ask = () =>
    useTovrin.setState({
      syncPurgedPrompt: { version: 7, syncPurgeUploadFresh: answer('upload'), syncPurgeWipe: answer('wipe') },
    });
  ask();
  await button('Keep this device & upload as new').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  ask();
  await button('Wipe this device too').click();
  expect(answers).toEqual(['upload', 'wipe']);
});

test('what happened before this start is said in the language of the user', async () => {
  const core = coreWithTimer();
  await render(<App />);
  core.tell(timer.onFocusRecovered, 12, { seconds: 720, beforeMidnight: 0, dayBefore: '2026-03-03' });
  core.tell(pageStart.onRecovered);
  await expect.element(page.getByText('Saved 12 min from your last session to Unsorted focus')).toBeVisible();
  await expect.element(page.getByText(/^Tovrin closed unexpectedly/)).toBeVisible();
});

test('who comes back sees their pet until the page is filled, and nobody for long', async () => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  const splash = () => document.querySelector('.splash')?.className;
  coreWithTimer();
  const first = await render(<App />);
  await vi.waitFor(() => expect(localStorage.getItem('tovrin.returning')).toBe('1'));
  expect(splash()).toBeUndefined();
  await first.unmount();

  useTovrin.setState(useTovrin.getInitialState(), true);
  coreWithTimer({ prefs: { get: () => new Promise(() => {}) } });
  await render(<App />);
  vi.advanceTimersByTime(4499);
  await expect.poll(splash).toBe('splash ');
  vi.advanceTimersByTime(1);
  await expect.poll(splash).toBe('splash is-sliding');
  vi.advanceTimersByTime(560);
  await expect.poll(splash).toBeUndefined();
});

test.each([
  ['was taken out of a room', { leftUnanswered: 'Readers' }, /^You left the study room in Readers/],
  ['ended their focus elsewhere', { cancelledElsewhere: true }, 'Your session was cancelled from another device.'],
])('who %s is told once they look at the window', async (_, news, text) => {
  const core = coreWithTimer();
  await render(<App />);
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
  const notice = page.getByText(text);
  useTovrin.setState({ attended: false, ...news });
  await muchLater();
  await expect.element(notice).not.toBeInTheDocument();
  useTovrin.setState({ attended: true });
  await expect.element(notice).toBeVisible();
  expect(useTovrin.getState()).toMatchObject({ leftUnanswered: null, cancelledElsewhere: false });
});
