import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import type { TaskDocument } from '../../../shared/tasks';
import type { Template } from '../../../shared/templates';
import { beginScopeChange } from '../sync/scope';
import { anAccount, aStep, aTask, aTemplate, aTimeOff } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import { useTovrin } from './index';

const state = useTovrin.getState;
const titles = () => state().tasks.map(({ title }) => title);
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  stopTime('2026-03-04T22:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
});

/** The templates as the core has them. */
function shelf(...all: Template[]) {
  const markSpawned = (id: string, lastSpawned: string) =>
    (all = all.map((template) => (template.id === id ? { ...template, lastSpawned } : template)));
  return { list: () => all, markSpawned };
}

async function sleepUntil(instant: string): Promise<void> {
  vi.setSystemTime(instant);
  await pass(60_000);
}

test('after a night with the program open the list is the new day’s, and what had not been saved is in the past one', async () => {
  const stretch = aTemplate('Stretch', { recurrence: { type: 'daily', times: ['18:00', '09:00'] } });
  const water = aTemplate('Water plants', { recurrence: { type: 'weekly', weekdays: [0] } });
  const core = await openPage([aTask('Essay'), aTask('Letter', { plannedFor: '2026-03-05' })], {
    answers: { templates: shelf(stretch, water) },
  });
  state().renameTask('Essay', 'Long essay');
  await sleepUntil('2026-03-05T07:00:00Z');
  expect(core.past).toMatchObject([{ title: 'Long essay' }]);
  expect(titles()).toEqual(['Letter', 'Stretch', 'Stretch']);
  expect(state()).toMatchObject({ currentDay: '2026-03-05', rolloverNoticeDay: '2026-03-05', todayLoading: false });
  expect(state().tasks.slice(1)).toMatchObject([
    { templateId: 'Stretch', plannedFor: '2026-03-05', scheduledAt: '2026-03-05T09:00:00', done: false },
    { templateId: 'Stretch', plannedFor: '2026-03-05', scheduledAt: '2026-03-05T18:00:00' },
  ]);
  // The tasks are on the disk before their template counts as done for the day.
  expect(core.calls.findLastIndex(([name]) => name === 'tasks.save')).toBeLessThan(
    core.calls.findIndex(([name]) => name === 'templates.markSpawned'),
  );
  expect(core.list.tasks).toHaveLength(3);
  expect(core.sent('scheduledNotifier.set').at(-1)).toMatchObject([{ items: [{ title: 'Stretch' }, {}] }]);

  state().deleteTask(state().tasks[1]?.id ?? '');
  await Promise.all([state().spawnDueTemplates(), state().checkDayRollover()]);
  expect(titles()).toEqual(['Letter', 'Stretch']);
});

test('nobody is told of tasks in the history that came back with their day', async () => {
  await openPage([aTask('Essay')]);
  state().setTz('Pacific/Auckland');
  await pass(60_000);
  expect(state().rolloverNoticeDay).toBe('2026-03-05');
  state().setTz('UTC');
  await pass(60_000);
  expect(state()).toMatchObject({ currentDay: '2026-03-04', rolloverNoticeDay: null });
});

/** Holds the core's next answer back until the function that this answers is called. */
function holdTurn() {
  let answer = () => {};
  const { rollover } = window.api.tasks;
  const slow = vi.spyOn(window.api.tasks, 'rollover').mockImplementationOnce(async () => {
    const turned = await rollover();
    await new Promise<void>((resolve) => (answer = resolve));
    return turned;
  });
  return { slow, release: () => answer() };
}

test('a change that is made while the core turns the list is put away with its day', async () => {
  const core = await openPage([aTask('Essay')]);
  const { slow, release } = holdTurn();
  await sleepUntil('2026-03-05T00:00:10Z');
  state().toggleTask('Essay');
  await pass(1000);
  state().addTask('Call');
  release();
  await pass();
  expect(core.past.at(-2)).toMatchObject({ title: 'Essay', done: true });
  expect(core.past.at(-1)).toMatchObject({ title: 'Call' });
  expect(titles()).toEqual([]);
  expect(slow).toHaveBeenCalledTimes(2);
});

test('a task that is moved to tomorrow while the core turns the list goes on, and is no news of the history', async () => {
  await openPage([aTask('Essay')]);
  const { release } = holdTurn();
  await sleepUntil('2026-03-05T00:00:10Z');
  state().moveTaskToTomorrow('Essay');
  release();
  await pass();
  expect(state()).toMatchObject({ tasks: [{ plannedFor: '2026-03-06' }], rolloverNoticeDay: null });
});

test('the list goes where its user goes', async () => {
  const core = await openPage([aTask('Essay'), aTask('Letter', { plannedFor: '2026-03-05' })]);
  state().setPreferences({ tz: 'Asia/Tokyo' });
  await pass();
  expect(state().currentDay).toBe('2026-03-05');
  expect(titles()).toEqual(['Letter']);
  state().setPreferences({ tz: 'America/New_York' });
  await pass();
  expect(state().currentDay).toBe('2026-03-04');
  expect(titles()).toEqual(['Letter']);
  expect(core.past).toHaveLength(1);
});

test('news of a user on a new day are none of the one who signs in meanwhile', async () => {
  await openPage();
  let answer = () => {};
  const syncNow = () => new Promise<void>((resolve) => (answer = resolve)).then(() => ({ ok: true, merged: true }));
  useTovrin.setState({ syncNow });
  await sleepUntil('2026-03-05T07:00:00Z');
  const { arrivals } = state();
  beginScopeChange()();
  answer();
  await pass();
  expect(state().arrivals).toBe(arrivals);
  await sleepUntil('2026-03-06T07:00:00Z');
  answer();
  await pass();
  expect(state().arrivals).toBe(arrivals + 1);
});

test('what is typed while the list cannot be read joins it later', async () => {
  let readable = false;
  const stored: TaskDocument = { tasks: [aTask('Essay')], activeId: null, currentDay: '2026-03-04' };
  const tag = { id: 'a', name: 'school', color: '#fff' };
  const whenReadable = <T>(value: T) => {
    if (!readable) throw new Error('locked');
    return value;
  };
  const core = await openPage([], {
    answers: {
      tasks: { rollover: () => whenReadable({ ...stored, droppedTaskIds: [] }) },
      tags: { list: () => whenReadable([tag]), saveLibrary: (all) => ({ written: all.length, dropped: 0 }) },
      templates: shelf(aTemplate('Stretch', { lastSpawned: '2026-03-03' })),
    },
  });
  state().addTask('Call');
  const home = state().createTag('home');
  await pass(50_000);
  expect([core.sent('tasks.save'), core.sent('tags.saveLibrary')]).toEqual([[], []]);
  expect(state().todayLoading).toBe(false);
  readable = true;
  await pass(60_000);
  expect(titles()).toEqual(['Essay', 'Call', 'Stretch']);
  expect(core.list.tasks).toMatchObject([{ title: 'Essay' }, { title: 'Call' }, { title: 'Stretch' }]);
  expect(core.sent('tags.saveLibrary')).toMatchObject([[[tag, { id: home }]]]);
});

test('on a day off no template makes its task', async () => {
  const off = aTimeOff({ today: '2026-03-05', templatesPausedToday: true });
  const everyOther = aTemplate('Run', { recurrence: { type: 'everyNDays', n: 2 }, lastSpawned: '2026-03-03' });
  const core = await openPage([], { answers: { templates: shelf(everyOther), timeOff: { get: () => off } } });
  await sleepUntil('2026-03-05T07:00:00Z');
  expect(titles()).toEqual([]);
  expect(core.sent('templates.markSpawned')).toEqual([]);
  Object.assign(off, { today: '2026-03-06', templatesPausedToday: false });
  await sleepUntil('2026-03-06T07:00:00Z');
  expect(titles()).toEqual(['Run']);
});

test('the notice of the new day waits until it is closed, and comes no more when the user says so', async () => {
  await openPage([aTask('Essay')]);
  const nextDay = async (day: string) => {
    state().addTask('Task');
    await sleepUntil(`${day}T07:00:00Z`);
    return [state().rolloverNoticeDay, localStorage.getItem('tovrin.rolloverNoticeDay')];
  };
  expect(await nextDay('2026-03-05')).toEqual(['2026-03-05', '2026-03-05']);
  state().dismissRolloverNotice();
  expect([state().rolloverNoticeDay, localStorage.getItem('tovrin.rolloverNoticeDay')]).toEqual([null, null]);
  expect(await nextDay('2026-03-06')).toEqual(['2026-03-06', '2026-03-06']);
  state().disableRolloverNotice();
  expect(await nextDay('2026-03-07')).toEqual([null, null]);
});

test('a task with steps keeps no moment of its own in the sky', async () => {
  const done = [aStep('Read', { done: true })];
  const moments = ['taskDone:Essay', 'taskDone:Call'].map((id) => ({ id, ts: 0, type: 'taskDone', color: '' }));
  const core = await openPage([aTask('Essay', { chunks: done }), aTask('Call', { done: true })], {
    answers: { moments: { today: () => moments } },
  });
  await pass();
  expect(core.sent('moments.remove')).toEqual([['taskDone:Essay', 'UTC']]);
});

test('today’s list is waited for, with patience', async () => {
  await openPage([aTask('Essay')]);
  expect(state().todayLoading).toBe(false);
  useTovrin.setState({ syncOn: true, account: anAccount({ signedIn: true }) });
  const first = state().beginTodayLoad();
  const second = state().beginTodayLoad();
  first();
  expect(state().todayLoading).toBe(true);
  second();
  expect(state().todayLoading).toBe(false);
  state().beginTodayLoad();
  await pass(19_999);
  expect(state().todayLoading).toBe(true);
  await pass(1);
  expect(state().todayLoading).toBe(false);

  // A user who has signed out here synced before.
  useTovrin.setState({ account: null });
  state().beginTodayLoad();
  expect(state().todayLoading).toBe(true);
  await state().setAccount(anAccount());
  expect(state().todayLoading).toBe(false);
});
