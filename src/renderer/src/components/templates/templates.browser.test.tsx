import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepTimeStill, stopTime } from '../../../../../test/support/time';
import type { Project } from '../../../../shared/tags';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { aTemplate, aTimeOff } from '../../testing/fixtures';
import { drawn } from '../../testing/later';
import { openPage } from '../../testing/openPage';
import { ToastHost } from '../kit/ToastHost';
import { EntityTemplates, TemplatesView } from './TemplatesView';

const { keyboard } = userEvent;
/**
 * An exact name keeps "Run" from matching longer names that contain it; a pattern is used where
 * only part of the name is known.
 */
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Steps are list items inside the card's own list item. The outer one comes first in the document,
 * hence `first` here and `last` in `step`.
 */
const card = (title: string) =>
  page
    .getByRole('listitem')
    .filter({ has: named(title) })
    .first();
const step = (title: string) => page.getByRole('listitem').filter({ hasText: title }).last();

/**
 * The archived project is there for the test in which a task can't simply come back to where it
 * was.
 */
const PROJECTS: Project[] = [
  { id: 'default', name: 'Default' },
  { id: 'old', name: 'Old', archived: true },
];

// Only `Date` is faked. Real timers keep running, as the retrying assertions need them. At 10:10
// the first time proposed is 10:30.
beforeEach(async () => {
  await page.viewport(620, 768);
  // A Wednesday.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T10:10:00') });
  // Registered up front, so the real clock returns even when the test fails.
  onTestFinished(() => void vi.useRealTimers());
});

/** The page, and what the core has of its recurring tasks. */
async function open(
  templates: readonly Template[],
  { view = <TemplatesView onClose={() => {}} />, core = {} as { refuses?: boolean; unsaved?: boolean } } = {},
) {
  // Replaced by a new list on each write, so a list handed out earlier stays as it was.
  let kept = templates;
  // Looks at `core` on each call, so a test can let the core refuse at first and give in later.
  // Only `list` and `add` ask it; `setAll` goes through regardless.
  const may = () => {
    if (core.refuses) throw new Error('not now');
  };
  await openPage([], {
    answers: {
      app: { unsaved: () => core.unsaved === true },
      projects: { list: () => PROJECTS },
      tags: { list: () => [{ id: 'deep', name: 'deep work', color: '#2dd4bf' }] },
      templates: {
        list() {
          may();
          return kept;
        },
        add(template) {
          may();
          kept = [...kept, template];
          return kept;
        },
        setAll(all) {
          kept = all;
          return kept;
        },
      },
    },
  });
  await render(
    <>
      {view}
      <ToastHost />
    </>,
  );
  // Edits can still be waiting in the store, so they are flushed before the list is read. Without
  // that a test could see the state before its last edit.
  return () => {
    useTovrin.getState().flushPendingPersist();
    return kept;
  };
}

test('a recurring task gets its length, its rule and its steps with the keyboard', async () => {
  const kept = await open([]);
  await expect.element(page.getByText('No recurring tasks yet.')).toBeVisible();
  await page.getByPlaceholder('Add a recurring task…').click();
  await keyboard('  Run {Enter}');
  await expect.element(page.getByText('Added "Run" to your recurring tasks')).toBeVisible();
  // 120 is typed, but 90 is what the stored task is expected to have.
  await card('Run').getByLabelText('Minutes').fill('120');
  (named('Run').element() as HTMLElement).focus();
  await keyboard('{Enter}');

  await page.getByRole('tab', { name: 'Daily' }).click();
  // Two presses go from daily past every few days to weekly, which begins with the current
  // weekday, Wednesday.
  await keyboard('{ArrowRight}{ArrowRight}');
  // Wednesday is the only day so far, so this press must change nothing. Friday then joins it,
  // which gives `[3, 5]`.
  await named('Wed').click();
  await named('Fri').click();
  // The two presses propose 10:30 and then 11:00, as the first is taken by then. Removing the
  // first row leaves 11:00.
  await named('Add a time').click();
  await named('Add a time').click();
  await expect.element(page.getByText(/^Lands as 2 separate copies/)).toBeVisible();
  await named('Remove time').first().click();
  await page.getByPlaceholder('add a step').click();
  // The second Enter comes with only blanks in the field: no step is added and the blanks stay.
  await keyboard('Warm up{Enter}  {Enter}');
  await expect.element(page.getByPlaceholder('add a step')).toHaveValue('  ');
  await step('Warm up').getByLabelText('Minutes').fill('5');
  await expect.element(card('Run')).toHaveTextContent('5m1 step');
  expect(kept()).toMatchObject([
    {
      ...{ title: 'Run', minutes: 90, lastSpawned: '2026-03-04', chunks: [{ title: 'Warm up', minutes: 5 }] },
      recurrence: { type: 'weekly', weekdays: [3, 5], times: ['11:00'] },
    },
  ]);
  // `toMatchObject` ignores extra keys, so the row id needs a check of its own.
  expect(kept()[0]?.chunks[0]).not.toHaveProperty('id');
});

test('what is begun in one place of a card is not lost by a press elsewhere', async () => {
  const chunks = [{ title: 'Read', tags: ['deep'] }, { title: 'Read' }, { title: 'Sum up' }];
  const kept = await open([aTemplate('Biology', { chunks, recurrence: { type: 'daily', times: ['10:00', '14:00'] } })]);
  await named('Biology').click();
  await page.getByPlaceholder('add a step').fill('Draw');
  await page.getByText('Sum up').dblClick();
  await keyboard('Explain');
  // One click ends the renaming and adds the step that was typed before. The second edit has to
  // build on the first, or one of them would be lost.
  await named('add a step').click();
  expect(kept()[0]?.chunks.map(({ title }) => title)).toEqual(['Read', 'Read', 'Explain', 'Draw']);
  // Two that read alike still have places of their own.
  const grips = () => step('Draw').element().parentElement?.querySelectorAll<HTMLElement>('[data-grip]') ?? [];
  // The first "Read" moves down two places. The titles alone couldn't tell which of the two moved,
  // but its tag can, and the focus has to travel with its row.
  grips()[0]?.focus();
  await keyboard('{ArrowDown}{ArrowDown}');
  expect(document.activeElement).toBe(grips()[2]);
  expect(kept()[0]?.chunks.map(({ tags }) => tags)).toEqual([undefined, undefined, ['deep'], undefined]);

  // On its way past another time, the one that is turned neither takes its place nor goes.
  await named(/10:00/).click();
  // From ten to two, and over to the afternoon.
  await keyboard('{ArrowUp>8/}{Tab}{Tab}{ArrowDown}');
  // Both rows read 14:00 now, while the stored list has it once.
  await expect.poll(() => kept()[0]?.recurrence.times).toEqual(['14:00']);
  // Going back to the minutes and one further parts the two rows again, so two times are stored.
  // Had the double been dropped from the rows, there would be only one left.
  await keyboard('{Shift>}{Tab}{/Shift}{ArrowDown}');
  await expect.poll(() => kept()[0]?.recurrence.times).toEqual(['14:00', '14:01']);
});

test('what the core refuses is back in the field, and a list that cannot be read says so', async () => {
  // Kept in a variable because the test changes it halfway.
  const core = { refuses: true };
  const kept = await open([aTemplate('Read')], { core });
  await expect.element(page.getByText("This list can't be read right now.")).toBeVisible();
  await expect.element(page.getByText('No recurring tasks yet.')).not.toBeInTheDocument();
  const field = page.getByPlaceholder('Add a recurring task…');
  await field.click();
  await keyboard('Run{Enter}');
  await expect.element(page.getByText('Something went wrong.')).toBeVisible();
  await expect.element(field).toHaveValue('Run');
  core.refuses = false;
  await named('Try again').click();
  await expect.element(card('Read')).toBeVisible();
  // The refused title is still in the field, so Enter alone sends it again.
  await field.click();
  await keyboard('{Enter}');
  await expect.element(card('Run')).toBeVisible();
  expect(kept().map(({ title }) => title)).toEqual(['Read', 'Run']);
});

test('periods are chosen around each other, and the last one that goes lets the task repeat for good', async () => {
  const kept = await open([aTemplate('Swim', { periods: [{ from: '2026-03-10', to: '2026-03-20', minutes: 20 }] })]);
  await named('Swim').click();
  await named('Add a period').click();
  // No day is chosen yet, so there is nothing to save.
  await expect.element(named('Save')).toHaveAttribute('aria-disabled', 'true');
  await expect.element(named('March 10')).toHaveAccessibleDescription('When it runs');
  await named('March 5').click();
  // With March 5 as the start, an end on March 21 would enclose the period from the 10th to the
  // 20th.
  await expect.element(named('March 21')).toHaveAttribute('aria-disabled', 'true');
  await named('March 7').click();
  await named('Save').click();
  await expect.element(named('Mar 5, 2026 to Mar 7, 2026')).toBeVisible();
  await expect.element(named('Add a period')).toHaveFocus();

  await named('Mar 10, 2026 to Mar 20, 2026').click();
  // Clears the end of the period, which leaves it open from March 10 onwards.
  await named('clear').last().click();
  await named('Save').click();
  await expect.element(named('From Mar 10, 2026 onwards')).toHaveFocus();
  expect(kept()[0]?.periods).toMatchObject([{ from: '2026-03-05' }, { from: '2026-03-10', minutes: 20 }]);

  // Another device takes the first away while the second is changed.
  await named('From Mar 10, 2026 onwards').click();
  // The dialog for the second period is open while the first is removed, so the place of the
  // edited one shifts from 1 to 0.
  const { templates, updateTemplate } = useTovrin.getState();
  updateTemplate('Swim', { periods: templates[0]?.periods?.slice(1) });
  await expect.element(named('Mar 5, 2026 to Mar 7, 2026')).not.toBeInTheDocument();
  await named('clear').first().click();
  await named('March 12').click();
  await named('Save').click();
  await expect.element(named('From Mar 12, 2026 onwards')).toHaveFocus();
  // The save has to reach the period that was opened, keep its 20 minutes and not bring the
  // removed one back.
  expect(kept()[0]?.periods).toMatchObject([{ from: '2026-03-12', minutes: 20 }]);
  await named('Remove').click();
  await expect.element(page.getByText(/^Right now this repeats for good/)).toBeVisible();
  // `expect.anything()` matches all but null and undefined, so a key that is left without a value
  // passes too.
  expect(kept()[0]).not.toHaveProperty('periods', expect.anything());
});

test('one whose project is archived asks where it is to come back', async () => {
  const kept = await open([aTemplate('Sing', { projectId: 'old', archived: true }), aTemplate('Run')]);
  await expect.element(page.getByText('Archived (1)')).toBeVisible();
  // Waits for the focus on Cancel before choosing, and for the dialog to go before the stored list
  // is checked.
  const unarchive = async (choice: string) => {
    await card('Sing').getByRole('button', { name: 'Task options' }).click();
    await named(/^Unarchive/).click();
    await expect.element(named('Cancel')).toHaveFocus();
    await named(choice).click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  };
  await unarchive('Keep it archived here, add an active copy to Default');
  expect(kept()).toMatchObject([
    { title: 'Sing', archived: true },
    { title: 'Sing', archived: false, projectId: 'default' },
    { title: 'Run' },
  ]);
  // The copy sits right after the original. It is removed so that "Sing" again means a single
  // card.
  useTovrin.getState().removeTemplate(kept()[1]?.id ?? '');
  // The new name no longer says that this is the default project, so the button has to.
  useTovrin.getState().updateProject('default', { name: 'Inbox' });
  await unarchive('Move to Inbox (default project) & unarchive');
  expect(kept()[0]).toMatchObject({ projectId: 'default', archived: false });
});

test('a copy is added to today, and that is said once it is saved, unless today is off', async () => {
  const core = { unsaved: true };
  await open([aTemplate('Run', { minutes: 20 })], { core });
  // Opens the menu and returns the entry without pressing it, so the last check can read its
  // description.
  const add = async () => {
    await named('Task options').click();
    return named('Add to today now');
  };
  await (await add()).click();
  // The task is in the store at once, even while the core still reports unsaved work.
  expect(useTovrin.getState().tasks).toMatchObject([{ title: 'Run', minutes: 20 }]);
  core.unsaved = false;
  await (await add()).click();
  await expect.element(page.getByText('Added "Run" to today')).toBeVisible();
  expect(useTovrin.getState().tasks[0]).not.toHaveProperty('templateId');
  useTovrin.setState({ timeOff: aTimeOff({ timeOffDays: ['2026-03-04'] }) });
  await expect.element(await add()).toHaveAccessibleDescription('Today is time off. Enjoy your rest.');
});

test('on the page of a tag, the first step has the tag too', async () => {
  const kept = await open([aTemplate('Biology', { tags: ['deep'] }), aTemplate('Run')], {
    view: <EntityTemplates tagId="deep" />,
  });
  await named('Biology').click();
  // "Run" doesn't have the tag, so this list leaves it out.
  await expect.element(named('Run')).not.toBeInTheDocument();
  await page.getByPlaceholder('add a step').click();
  await keyboard('Read{Enter}Sum up{Enter}');
  await expect.element(card('Biology')).toHaveTextContent('2 steps');
  // The first step takes over the tag, since from then on the tags of the steps count and not
  // those of the task.
  expect(kept()[0]?.chunks).toMatchObject([{ title: 'Read', tags: ['deep'] }, { title: 'Sum up' }]);
});

test('the user is led to one of many, which is open', async () => {
  // Many tasks with many steps make the page long enough that the target lies far out of view.
  const chunks = Array.from({ length: 20 }, (_, at) => ({ title: `Step ${at}` }));
  const many = Array.from({ length: 200 }, (_, at) => aTemplate(`Task ${at}`, { chunks }));
  stopTime();
  await open(many, { view: <TemplatesView onClose={() => {}} scrollTo="Task 150" /> });
  keepTimeStill();
  await drawn();
  // The highlight is timed: it is expected after one second and has to be gone three seconds
  // later.
  vi.advanceTimersByTime(1000);
  await expect.element(card('Task 150')).toHaveClass(/is-shown/);
  await expect.element(named('Task 150')).toHaveAttribute('aria-expanded', 'true');
  await expect.element(named('Task 150')).toBeInViewport();
  vi.advanceTimersByTime(3000);
  await expect.element(card('Task 150')).not.toHaveClass(/is-shown/);
});

test('on the first visit the page explains itself', async () => {
  await open([]);
  const tour = page.getByRole('dialog', { name: 'Recurring tasks' });
  // The tour stays away until its flag in the store is false.
  expect(tour.query()).toBeNull();
  useTovrin.setState({ templatesTourSeen: false });
  await expect.element(tour).toBeVisible();
  await named('Next').click();
  await expect.element(page.getByText(/^Narrow the list/)).toBeVisible();
  // Leaving with Escape counts as having seen the tour, just like finishing it.
  await keyboard('{Escape}');
  expect(useTovrin.getState().templatesTourSeen).toBe(true);
});
