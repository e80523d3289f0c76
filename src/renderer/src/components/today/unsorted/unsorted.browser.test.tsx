import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ownTime } from '../../../../../../test/support/time';
import { today } from '../../../../../shared/days';
import type { ProgressionView } from '../../../../../shared/progression/view';
import type { HistoryDay, Task } from '../../../../../shared/tasks';
import { useTovrin } from '../../../store/index';
import { coreWithTimer } from '../../../testing/fakeTimer';
import { aStep, aTask, aView } from '../../../testing/fixtures';
import { App } from '../../App';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const card = page.getByRole('region', { name: 'Unsorted focus' });
const allocate = card.getByRole('button', { name: 'Allocate', exact: true });
const minutes = card.getByLabelText('Minutes to allocate');
const stored = (title: string) => useTovrin.getState().tasks.find((task) => task.title === title);

const DAY = '2026-03-04';

interface Start {
  tasks: Task[];
  /** Minutes without a task, of today and of yesterday. */
  bank?: number;
  grace?: number;
  past?: Task[];
  /** The history cannot be read as often. */
  unread?: number;
}

/** Opens today's list, and the card from above it. */
async function openCard({ tasks, bank = 0, grace = 0, past = [], unread = 0 }: Start) {
  const days: HistoryDay[] = [{ date: DAY, tasks: past, freeFocusSeconds: grace * 60 }];
  let view: ProgressionView = aView({
    unsortedFocusSeconds: bank * 60 + 59,
    unsortedGrace: { day: DAY, seconds: grace * 60 + 40, expiresAt: Date.now() + 22 * 60_000 },
  });
  let wait: Promise<void> | undefined;
  const core = coreWithTimer(
    {
      progression: {
        get: () => view,
        recordTaskDone: () => view,
        allocateUnsorted(moved, day) {
          const { unsortedGrace, unsortedFocusSeconds } = view;
          view = day
            ? { ...view, unsortedGrace: unsortedGrace && { ...unsortedGrace, seconds: unsortedGrace.seconds - moved } }
            : { ...view, unsortedFocusSeconds: unsortedFocusSeconds - moved };
          return { view, moved };
        },
      },
      history: {
        async list() {
          if (unread-- > 0) throw new Error('not now');
          await wait;
          return structuredClone(days);
        },
        updateTaskMeta(_, at, patch) {
          Object.assign(days[0]?.tasks[at] ?? {}, patch);
          return days;
        },
      },
    },
    { list: { tasks, activeId: null, currentDay: today('UTC') }, view },
  );
  await render(<App />);
  await page.getByRole('tab', { name: 'Today' }).click();
  await named(`${bank + grace} min`).click();
  /** From here on the history never answers. */
  const slow = () => {
    wait = new Promise(() => {});
  };
  return { sent: core.sent, slow };
}

test('focus without a task goes onto what it was for, with the keyboard, until none is left', async () => {
  const chunks = [aStep('Read', { minutes: 40 }), aStep('Sum up')];
  await openCard({ tasks: [aTask('Biology', { chunks }), aTask('Biology', { id: 'other', minutes: 5 })], bank: 45 });
  // Under a minute there is nothing to sort of yesterday's.
  await expect.element(card.getByRole('tab').first()).not.toBeInTheDocument();
  await named('Allocate: Biology › Read').click();
  await expect.element(page.getByRole('group', { name: 'Biology' }).getByRole('button')).toHaveLength(2);
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(named('Allocate: Biology › Sum up')).toHaveFocus();
  await keyboard('{Tab}a120');
  await expect.element(minutes).toHaveValue('45');
  await keyboard('{ControlOrMeta>}a{/ControlOrMeta}0{Enter}');
  expect(stored('Biology')?.chunks[1]?.done).toBe(false);
  await keyboard('{ControlOrMeta>}a{/ControlOrMeta}20{Enter}');
  await expect.element(card.getByText('25 min')).toBeVisible();
  expect(stored('Biology')?.chunks[1]).toMatchObject({ done: true, minutes: 20, manualSeconds: 1200 });

  // Of a longer plan the rest is cut.
  await expect.element(minutes).toHaveAttribute('placeholder', '40');
  await keyboard('{Enter}');
  await expect.element(card).not.toBeInTheDocument();
  expect(stored('Biology')?.chunks[0]).toMatchObject({ done: true, minutes: 25, manualSeconds: 1500 });
  await expect.element(page.getByPlaceholder('Add an intention…')).toHaveFocus();
});

test('a task is made for what has none', async () => {
  await openCard({ tasks: [aTask('Done', { done: true })], bank: 30, grace: 5 });
  await card.getByRole('tab', { name: 'Today 30m' }).click();
  await card.getByRole('button', { name: 'New task for this time' }).click();
  await keyboard('  {Enter}Tidy up');
  // A look at yesterday costs nothing.
  await card.getByRole('tab', { name: /^Yesterday/ }).click();
  await expect.element(card.getByText(/^No tasks recorded yesterday/)).toBeVisible();
  await card.getByRole('tab', { name: 'Today 30m' }).click();
  await expect.element(card.getByPlaceholder('Name your task')).toHaveFocus();
  await keyboard('{Tab}{Tab}12{Enter}');
  await expect.element(card.getByText('18 min')).toBeVisible();
  expect(stored('Tidy up')).toMatchObject({ done: true, minutes: 12, manualSeconds: 720 });
  await expect.element(named('New task for this time')).toHaveFocus();
});

test('yesterday’s goes onto yesterday’s tasks, which keep their length', async () => {
  ownTime();
  const past = [aTask('Long', { minutes: 15 }), aTask('Short', { minutes: 10 }), aTask('Open')];
  const core = await openCard({ tasks: [aTask('Today’s')], bank: 3, grace: 14, past, unread: 1 });
  await expect
    .element(card.getByRole('tab', { selected: true }))
    .toHaveTextContent('Yesterday 14m | 22m left to use it');
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  await expect.element(card.getByRole('tab', { selected: true })).toHaveTextContent('17m left to use it');
  await named('Try again').click();
  await expect.element(card.getByText(/^Not enough Unsorted focus/)).toBeVisible();
  await expect.element(allocate).toHaveAttribute('aria-disabled');
  await named('Allocate: Long').click();
  await named(/^Short/).click();
  await expect.element(minutes).not.toBeInTheDocument();
  await allocate.click();
  // A task that has got its time is no longer offered.
  await expect.element(named('Allocate: Long')).toBeVisible();
  await named('Allocate: Long').click();
  await expect.element(named(/^Short/)).not.toBeInTheDocument();
  await named('Open').click();
  await expect.element(minutes).toHaveAttribute('placeholder', '4');
  await allocate.click();
  await expect.element(named('Allocate: Today’s')).toBeVisible();
  expect(core.sent('history.updateTaskMeta').map(([, at, patch]) => [at, patch])).toMatchObject([
    [1, { done: true, minutes: 10 }],
    [2, { done: true, minutes: 4 }],
  ]);
});

test('who presses twice sorts once', async () => {
  const past = [aTask('Slept on', { minutes: 5 }), aTask('Left', { minutes: 5 })];
  const core = await openCard({ tasks: [aTask('One', { minutes: 10 }), aTask('Two')], bank: 30, grace: 20, past });
  await expect.element(named('Allocate: Slept on')).toBeVisible();
  // The change shows at once, however long the history takes.
  core.slow();
  await allocate.click();
  await expect.element(named('Allocate: Left')).toBeVisible();
  await card.getByRole('tab', { name: 'Today 30m' }).click();
  await allocate.dblClick();
  await expect.element(card.getByText('20 min')).toBeVisible();
  expect([stored('One')?.done, stored('Two')?.done]).toEqual([true, false]);
  expect(core.sent('history.updateTaskMeta')).toHaveLength(1);
});
