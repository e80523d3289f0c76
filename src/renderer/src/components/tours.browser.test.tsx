import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { loadTexts } from '../../../i18n/load';
import { withoutBreaks } from '../../../shared/letters';
import type { Task } from '../../../shared/tasks';
import { useTovrin } from '../store/index';
import { coreWithTimer } from '../testing/fakeTimer';
import { aTask } from '../testing/fixtures';
import { seen } from '../testing/seen';
import { App } from './App';
import { backOneStep } from './kit/backStep';
import { ModalShell } from './kit/ModalShell';
import { PageCoach } from './kit/PageCoach';
import { TodayTour } from './today/TodayTour';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const card = (name: string) => page.getByRole('dialog', { name, exact: true });
const { keyboard } = userEvent;

/** Opens the panel. `seen` says which tours the user knows. */
async function open(seen: Partial<Record<'tourSeen' | 'todayTourSeen', boolean>>, tasks: Task[] = []) {
  const prefs = { get: () => ({ onboarded: true, ...seen }) };
  const core = coreWithTimer({ prefs }, { list: { tasks, activeId: tasks[0]?.id ?? null } });
  await render(<App />);
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
  return core;
}

beforeEach(() => page.viewport(620, 768));

test('a newcomer is led through the panel once, and from the start again after a page', async () => {
  const core = await open({ tourSeen: false }, [aTask('Essay')]);
  await expect.element(card('Focus')).toBeVisible();
  await expect.element(button('Next')).toHaveFocus();
  expect(useTovrin.getState()).toMatchObject({ modalOpen: 1, tourActive: true });
  await seen();
  // A task is attached, and yet there is the choice that the next card speaks of.
  await keyboard('{Escape}{Enter}');
  await expect.element(card('Start when you’re ready')).toBeVisible();
  await expect.element(page.getByText('Break', { exact: true })).toBeVisible();

  useTovrin.getState().goToPage('history');
  await expect.element(page.getByRole('heading', { name: 'History' })).toBeVisible();
  expect(document.querySelector('[data-coach]')).toBeNull();
  backOneStep();
  await expect.element(card('Focus')).toBeVisible();

  for (const name of ['Start when you’re ready', 'Log what you did', 'Today', 'Tomorrow', 'Your growth', 'Pop out']) {
    await button('Next').click();
    await expect.element(card(name)).toBeVisible();
  }
  // A lit button cannot be pressed.
  await page.elementLocator(document.querySelector('[data-tour="popout"]') as Element).click({ force: true });
  await expect.element(card('Everything else')).toBeVisible();
  await button('Got it').click();
  await expect.element(card('Everything else')).not.toBeInTheDocument();
  expect(core.sent('window.setMode')).toEqual([]);
  await expect.poll(() => useTovrin.getState()).toMatchObject({ tourSeen: true, modalOpen: 0, tourActive: false });
  await expect.poll(() => core.sent('prefs.set')).toContainEqual([expect.objectContaining({ tourSeen: true })]);
});

test('the list is shown on its first task, or on an example', async () => {
  const core = await open({ tourSeen: true, todayTourSeen: false });
  await page.getByRole('tab', { name: 'Today' }).click();
  await expect.element(card('Add a task')).toBeVisible();
  await expect.poll(() => core.list.tasks).toMatchObject([{ isExample: true, minutes: 25 }]);
  await button('Next').click();
  await button('Next').click();
  await expect.element(card('Set a time, then focus')).toBeVisible();
  const [example] = useTovrin.getState().tasks;
  useTovrin.getState().addChunk(example?.id ?? '', 'Read');
  await expect.element(card('Each step has its own time')).toBeVisible();
  await keyboard('{Escape}');
  await expect.poll(() => useTovrin.getState().todayTourSeen).toBe(true);
  await expect.element(page.getByRole('tab', { name: 'Today' })).toHaveFocus();
});

test('a page waits with its tour until it has come to rest, and brings what it speaks of into view', async () => {
  coreWithTimer();
  useTovrin.setState({ historyTourSeen: false });
  const steps = [
    { selector: '[data-test="title"]', title: 'tour.focusTitle', body: 'tour.focusBody' },
    { selector: '[data-test="end"]', title: 'tour.todayTitle', body: 'tour.todayBody' },
  ] as const;
  await render(
    <ModalShell stickyHeader>
      <h1 data-test="title">History</h1>
      <div className="h-[3000px]" />
      <p data-test="end">The end</p>
      <PageCoach flag="historyTourSeen" steps={steps} />
    </ModalShell>,
  );
  expect(document.querySelector('.page')?.getAnimations().length).toBe(1);
  expect(card('Focus').query()).toBeNull();
  await expect.element(card('Focus')).toBeVisible();
  await seen();
  await keyboard('{Enter}');
  await expect.element(page.getByText('The end')).toBeInViewport();
  const end = page.getByText('The end').element().getBoundingClientRect();
  await expect.poll(() => document.querySelector('.spotlight-hole')?.getBoundingClientRect().top).toBe(end.top - 6);
  // The header has tucked itself away meanwhile, and comes back to be spoken of.
  await button('Back').click();
  await expect.element(page.getByRole('heading', { name: 'History' })).toBeInViewport();
  await expect
    .poll(() => document.querySelector('.spotlight-hole')?.getBoundingClientRect().top)
    .toBe((document.querySelector('[data-test="title"]')?.getBoundingClientRect().top ?? 0) - 6);
  await keyboard('{Escape}');
  await expect.poll(() => useTovrin.getState().historyTourSeen).toBe(true);
});

test('the example is a task like any other: nothing in its title steers lines', async () => {
  coreWithTimer();
  const t = await (await loadTexts('th')).all();
  useTovrin.setState({ t });
  await render(<TodayTour task={undefined} onDone={() => {}} />);
  const title = t('todaytour.example.title');
  expect(withoutBreaks(title)).not.toBe(title);
  expect(useTovrin.getState().tasks).toMatchObject([{ title: withoutBreaks(title) }]);
});
