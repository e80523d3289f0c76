/*
 * Drives the whole time off view in a browser against a fake core. The open helper fills the
 * store, renders the view with recorded ways to other pages, and returns the core and that record.
 * The tests press buttons by their accessible names, then check what was sent to the core, where
 * the user was led and what the page says. Several put new state into the store halfway, as a sync
 * or another day would.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Day } from '../../../../shared/days';
import type { LeaveEntry, RestWeek, TimeOffState } from '../../../../shared/progression/timeOff';
import type { HistoryDay } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import type { TimeOffTab } from '../../store/places';
import { beginScopeChange } from '../../sync/scope';
import { fakeCore } from '../../testing/fakeCore';
import { aStep, aTask, aTimeOff, aView } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { NO_WAYS, WaysContext } from '../panel/ways';
import { TimeOffView } from './TimeOffView';

const { keyboard } = userEvent;
/**
 * A string has to match the whole name; a pattern may match part of it.
 */
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** A Wednesday. */
const TODAY = '2026-03-04';

const aLeave = (from: Day, to: Day | null, more: Partial<LeaveEntry> = {}): LeaveEntry => {
  // Dates in this form sort as text. A leave that ends on TODAY is still active, and one without
  // an end is never past.
  const status = to && to < TODAY ? 'past' : from > TODAY ? 'future' : 'active';
  const locks = { locked: status === 'past', startLocked: status === 'active', deletable: status === 'future' };
  return { index: 0, from, to, status, ...locks, ...more };
};

/**
 * The first day is counted from the start of February and may run past its end: 30 becomes March
 * 2. The days begin on a Monday, so (at + 1) % 7 gives 1 for it and 0 for the Sunday. The keys of
 * blocked are places in the week, 0 for Monday.
 */
const aWeek = (
  kind: RestWeek['kind'],
  first: number,
  blocked: Record<number, 'activity' | 'leave'> = {},
): RestWeek => ({
  weekStart: kind === 'current' ? '2026-03-02' : '2026-02-23',
  kind,
  editable: true,
  days: Array.from({ length: 7 }, (_, at) => ({
    date: new Date(Date.UTC(2026, 1, first + at)).toISOString().slice(0, 10),
    weekday: (at + 1) % 7,
    rest: false,
    editable: true,
    blocked: blocked[at] ?? null,
  })),
});

/**
 * Changes are sent to the core with the index of the leave, so it has to equal the place in the
 * list.
 */
const inPlaces = (...leaves: LeaveEntry[]) => leaves.map((leave, index) => ({ ...leave, index }));

interface Start {
  tab: TimeOffTab;
  state?: Partial<TimeOffState>;
  past?: HistoryDay[];
  /** What the core answers to every change. */
  answer?: () => Partial<TimeOffState>;
}

/**
 * Every change gets the starting state with the answer laid over it. By default that is the state
 * as it was, which for a new leave amounts to a refusal.
 */
async function open({ tab, state, past = [], answer = () => ({}) }: Start) {
  // The answer is asked for at the time of each request, so a test can alter it between two
  // presses.
  const change = () => aTimeOff({ today: TODAY, ...state, ...answer() });
  const core = fakeCore({
    history: { list: () => past },
    progression: { get: () => aView() },
    templates: { list: () => [] },
    timeOff: {
      setSchedule: change,
      setRestWeek: change,
      addLeave: change,
      updateLeave: change,
      removeLeave: change,
      restoreTemplates: () => [],
    },
  });
  useTovrin.setState({ timeOff: aTimeOff({ today: TODAY, ...state }), timeOffTab: tab });
  // Ways to pages are recorded as a pair of page and target, tabs as the bare name, so one list
  // shows the order of both.
  const went: unknown[] = [];
  const ways = {
    ...NO_WAYS,
    tabs: ['focus', 'today', 'tomorrow'] as const,
    wayTo: (page: string) => (target?: unknown) => void went.push([page, target]),
    showTab: (tab: string) => void went.push(tab),
  };
  await render(
    <WaysContext value={ways}>
      <TimeOffView onClose={() => {}} />
      <ToastHost />
    </WaysContext>,
  );
  return { core, went };
}

test('at most two days a week are off; what is chosen waits for its button, also during a look at another tab', async () => {
  const { core } = await open({
    tab: 'regular',
    state: { restSchedule: { weekdays: [0] } },
    // What the core would hold after the save. With it the choice equals the schedule again, and
    // the button goes back to disabled.
    answer: () => ({ restSchedule: { weekdays: [0, 1] } }),
  });
  const save = named('Save schedule');
  await expect.element(save).toHaveAttribute('aria-disabled', 'true');
  // Sunday is off already, so Monday makes two and Tuesday is turned down.
  await named('Mon').click();
  await named('Tue').click();
  await expect.element(named('Tue')).toHaveAttribute('aria-pressed', 'false');
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await page.getByRole('tab', { name: 'Regular', exact: true }).click();
  await save.click();
  // One request, made after the visit to the calendar, proves that the choice outlived the change
  // of tab.
  expect(core.sent('timeOff.setSchedule')).toEqual([[[0, 1]]]);
  await expect.element(save).toHaveAttribute('aria-disabled', 'true');
});

test('last week can be set as it was, but for days that were used; each day says what it holds', async () => {
  // The weeks begin on February 23 and March 2. In the earlier one Monday was used and Tuesday
  // belongs to a leave.
  const weeks = [aWeek('previous', 23, { 0: 'activity', 1: 'leave' }), aWeek('current', 30)];
  const past = [
    { date: '2026-02-23', freeFocusSeconds: 60, tasks: [aTask('Essay', { chunks: [aStep('a', { done: true })] })] },
  ];
  const { core } = await open({ tab: 'regular', state: { weeks }, past });
  // The reason is part of the name. The description comes from the stored day: a finished step
  // counts as done even though its task is not, and 60 free seconds are enough for the other word.
  const monday = named('Mon, Feb 23: you were active this day');
  await expect.element(monday).toHaveAccessibleDescription('Done, Free focus');
  await expect.element(monday).toHaveAttribute('aria-disabled', 'true');
  await expect.element(named('Tue, Feb 24: already irregular time off')).toHaveAttribute('aria-disabled', 'true');
  await expect.element(named('Mon, Mar 2')).toHaveAttribute('aria-disabled', 'true');
  // The second press on Wednesday takes it back, so Thursday alone is sent.
  await named('Wed, Feb 25').click();
  await named('Thu, Feb 26').click();
  await named('Wed, Feb 25').click();
  await named('Save last week').click();
  expect(core.sent('timeOff.setRestWeek')).toEqual([['2026-02-23', ['2026-02-26']]]);
});

test('what was chosen for last week is not saved for the next one, nor for another user', async () => {
  const weeks = [aWeek('previous', 23), aWeek('current', 30)];
  await open({ tab: 'regular', state: { weeks } });
  const save = named('Save last week');
  await named('Wed, Feb 25').click();
  await expect.element(save).toBeEnabled();
  // The week of March 2 turned into the previous one, as it looks on the Monday after. The choice
  // made for February 25 must not carry over to it.
  const monday = [{ ...aWeek('current', 30), kind: 'previous' as const }];
  useTovrin.setState({ timeOff: aTimeOff({ today: '2026-03-09', weeks: monday }) });
  await expect.element(save).toHaveAttribute('aria-disabled', 'true');
  await named('Wed, Mar 4').click();
  await expect.element(save).toBeEnabled();
  // Starts a change of scope and ends it at once. The day chosen just before has to be gone,
  // although the weeks in the store are the same.
  beginScopeChange()();
  await expect.element(save).toHaveAttribute('aria-disabled', 'true');
});

test('a leave that the core refuses stays in its form as typed', async () => {
  // Only Date is faked, so that the waiting inside expect still runs on real timers. The form
  // opens on the month of TODAY, and noon keeps that date in the local time zone.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${TODAY}T12:00:00`) });
  onTestFinished(() => void vi.useRealTimers());
  const leaves = inPlaces(aLeave('2026-03-20', '2026-03-22'));
  // Reassigned further down; the closure given to open sees the new value at the second save.
  let answer: Partial<TimeOffState> = {};
  const { core } = await open({ tab: 'irregular', state: { leaves }, answer: () => answer });
  await named('Add time off').click();
  // Without dates there is nothing to save.
  await expect.element(named('Save')).toHaveAttribute('aria-disabled', 'true');
  await named('March 10').first().click();
  await named('March 12').first().click();
  await page.getByPlaceholder('Add a note (optional)').fill(' Porto ');
  await named('Save').click();
  // The core answered with the old leaves alone, and that missing entry is the sign of a refusal.
  await expect.element(page.getByRole('alert')).toHaveTextContent('Already time off');
  // The note keeps its spaces in the form; they are trimmed only in what is sent.
  await expect.element(page.getByPlaceholder('Add a note (optional)')).toHaveValue(' Porto ');
  // From here on the core holds the new leave, so the same press succeeds.
  answer = { leaves: inPlaces(aLeave('2026-03-10', '2026-03-12', { note: 'Porto' }), ...leaves) };
  await named('Save').click();
  // The form is gone, and the focus must land somewhere useful instead of being lost with it.
  await expect.element(named('Add time off')).toHaveFocus();
  await expect.element(page.getByText('Tue, Mar 10 – Thu, Mar 12')).toBeVisible();
  // Both presses sent the same request, the refused one and the one that was filed.
  expect(core.sent('timeOff.addLeave')).toEqual(Array(2).fill(['2026-03-10', '2026-03-12', 'Porto']));
});

test('a change reaches the leave that is pressed, whatever a sync has brought meanwhile', async () => {
  const porto = aLeave('2026-03-20', '2026-03-22', { note: 'Porto' });
  const { core } = await open({ tab: 'irregular', state: { leaves: inPlaces(porto) } });
  await named('Edit').click();
  // Two earlier leaves move Porto from index 0 to 2 while its form is open.
  const leaves = inPlaces(aLeave('2026-03-01', TODAY), aLeave('2026-03-06', '2026-03-07'), porto);
  useTovrin.setState({ timeOff: aTimeOff({ today: TODAY, leaves }) });
  await page.getByPlaceholder('Add a note (optional)').fill('Lisbon');
  await named('Save').click();
  const patch = { from: '2026-03-20', to: '2026-03-22', note: 'Lisbon' };
  // The index is the one after the sync, not that of the moment when the form was opened. The
  // first day goes along, so that the leave is also known by its date.
  expect(core.sent('timeOff.updateLeave')).toEqual([[2, patch, '2026-03-20']]);
  // The core has left it as it was.
  await expect.element(page.getByRole('alert')).toBeVisible();

  // The answer of the fake core holds nothing but the leave given to open, so the synced list is
  // set again before its rows are looked at.
  useTovrin.setState({ timeOff: aTimeOff({ today: TODAY, leaves }) });
  const rows = page.getByRole('listitem');
  // On its last day it is as good as over, and can still go on.
  const last = rows.filter({ hasText: 'Sun, Mar 1' });
  // The word comes from comparing the end with today, while the status of the entry is still
  // active; that is why it can be edited.
  await expect.element(last).toHaveTextContent('Past');
  await expect.element(last.getByRole('button', { name: 'Edit', exact: true })).toBeVisible();
  await rows.filter({ hasText: 'Fri, Mar 6' }).getByRole('button', { name: 'Remove' }).click();
  // The middle one of the three, again with its first day.
  expect(core.sent('timeOff.removeLeave')).toEqual([[1, '2026-03-06']]);
});

test('the dates of a notice are filled in, and nobody is led around meanwhile', async () => {
  // Nothing is saved in this test, so the core needs no answers for time off.
  fakeCore({ history: { list: () => [] } });
  // With the tour unseen it would be free to start; the test wants it held back while a notice is
  // being handled.
  useTovrin.setState({ timeOff: aTimeOff({ today: TODAY }), timeOffTourSeen: false });
  const view = (to?: { tab: 'irregular'; leave: { from: Day; to: Day } }) => (
    <TimeOffView onClose={() => {}} scrollTo={to} />
  );
  const target = { tab: 'irregular', leave: { from: '2026-02-10', to: '2026-02-12' } } as const;
  const { rerender, unmount } = await render(view(target));
  await expect.element(page.getByText('Filled in from your notification')).toBeVisible();
  await expect.element(page.getByText('Feb 10, 2026')).toBeVisible();
  await expect.element(page.getByText(/^Time off entirely in the past is final/)).toBeVisible();
  // Waits until the form is marked as shown before looking for the tour, as an earlier look could
  // pass merely because nothing had happened yet.
  await vi.waitFor(() => expect(document.querySelector('.is-shown .leave-form')).not.toBeNull());
  expect(document.querySelector('[data-coach]')).toBeNull();
  await named('Cancel').click();
  await rerender(view());
  await expect.element(page.getByRole('dialog', { name: 'Time off' })).toBeVisible();

  // Another page leads back here.
  await unmount();
  // The very same target object comes in again after a new mount. It was used up the first time
  // and must not open the form once more.
  await render(view(target));
  await expect.element(named('Add time off')).toBeVisible();
  await expect.element(page.getByText('Filled in from your notification')).not.toBeInTheDocument();
});

test('the calendar leads to tasks, to leaves and to the weekly rhythm', async () => {
  const { went } = await open({
    tab: 'calendar',
    state: {
      weeks: [aWeek('previous', 23), aWeek('current', 30)],
      leaves: inPlaces(aLeave('2026-03-20', '2026-03-22', { note: 'Porto' })),
      timeOffDays: ['2026-02-15', '2026-03-01'],
    },
    past: [
      {
        date: '2026-03-03',
        freeFocusSeconds: 600,
        tasks: [aTask('Left'), aTask('Essay', { done: true, minutes: 65 })],
      },
    ],
  });
  // The name is the spoken text of the day: one task done, as Left is not, with its 65 minutes and
  // 600 seconds of free focus. Together they are the 1h 15m on the next screen.
  await named('March 3, 1 done · 1h 5m, Free focus · 10m').click();
  await expect.element(page.getByText('1h 15m focused')).toBeVisible();
  await named(/^Essay/).click();
  // The index is 1 because Left stands before Essay in the stored day, though the calendar does
  // not list it.
  expect(went).toEqual([['history', { date: '2026-03-03', taskIndex: 1 }]]);

  await page.getByRole('tab', { name: 'Month' }).click();
  // The note stands in for the general word for such a day.
  await named('March 20, Porto').click();
  await expect.element(page.getByRole('tab', { name: 'Irregular' })).toHaveAttribute('aria-selected', 'true');
  await vi.waitFor(() => expect(document.querySelector('.leave.is-shown')?.textContent).toContain('Porto'));

  await page.getByRole('tab', { name: 'Calendar' }).click();
  // March 1 is the Sunday of the previous week and in no leave, so it leads to the weekly
  // schedule.
  await named('March 1, Regular').click();
  await vi.waitFor(() => expect(document.querySelector('.is-shown')?.textContent).toContain('Save schedule'));
  // Older days have no place where they could be changed.
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await named('Previous').click();
  // This Sunday lies before both weeks in the state.
  const older = named('February 15, Regular');
  await expect.element(older).toHaveAttribute('aria-disabled', 'true');
  // The DOM's own click does not wait for an enabled element, so the press really arrives and has
  // to be ignored by the view.
  (older.element() as HTMLElement).click();
  await expect.element(page.getByRole('tab', { name: 'Calendar' })).toHaveAttribute('aria-selected', 'true');
});

// Two tasks made from templates: the one of Plan still exists, that of Swim does not.
test('what comes leads to its template, or to the task when that was deleted', async () => {
  const { went } = await open({ tab: 'calendar' });
  const plannedFor = '2026-03-05';
  const templates = [{ id: 'weekly', title: 'Plan', chunks: [], recurrence: { type: 'daily' as const } }];
  const tasks = [
    aTask('Plan', { plannedFor, templateId: 'weekly' }),
    aTask('Swim', { id: 'swim', plannedFor, templateId: 'gone' }),
  ];
  useTovrin.setState({ tasks, templates, timeOffCalView: 'day', timeOffCalCursor: plannedFor });
  await named('Plan').click();
  await named('Swim').click();
  // Plan appears once, though both the task and the daily template bring it, and leads to the
  // template. Swim leads to the tab of tomorrow, where its task lies.
  expect(went).toEqual([['templates', 'weekly'], 'tomorrow']);
  // The tab alone would not tell which task was meant, so the store also carries its id.
  expect(useTovrin.getState().taskFocus).toMatchObject({ id: 'swim' });
});

test('the keyboard goes from day to day through the years, and hears what they hold', async () => {
  const tasks = [aTask('Essay', { done: true, minutes: 30 })];
  await open({ tab: 'calendar', past: [{ date: '2025-12-31', freeFocusSeconds: 600, tasks }] });
  await page.getByRole('tab', { name: 'Year' }).click();
  (named(TODAY).element() as HTMLElement).focus();
  // The squares have the bare date as their name. What the day holds comes from the card, which
  // exists while a square has focus.
  await expect.element(named(TODAY)).toHaveAccessibleDescription('Wed, Mar 4 Nothing on this day.');
  // The cursor moves to the first day of the year, so that one step back has to turn the calendar.
  useTovrin.setState({ timeOffCalCursor: '2026-01-01' });
  // The arrow counts from the square that has focus, not from the cursor, so the focus must be
  // moved as well.
  (named('2026-01-01').element() as HTMLElement).focus();
  await keyboard('{ArrowLeft}');
  const last = named('2025-12-31');
  // The square did not exist when the key was pressed; it gets the focus once the year before has
  // been drawn.
  await expect.element(last).toHaveFocus();
  await expect.element(last).toHaveAccessibleDescription('Wed, Dec 31 1 done · 30m Free focus · 10m');
  // 30 minutes of tasks and 10 of free focus: 30 / 40 * 360 = 270.
  expect(getComputedStyle(last.element()).backgroundImage).toContain('270deg');
  // The whole year is a single stop of the Tab key.
  expect(document.querySelectorAll('.cal-squares [tabindex="0"]')).toHaveLength(1);
  // Enter on a square is a click that bubbles to the wrapper. It opens the day, and the focus goes
  // to its heading.
  await keyboard('{Enter}');
  await expect.element(page.getByRole('heading', { name: 'Wednesday, December 31' })).toHaveFocus();
});
