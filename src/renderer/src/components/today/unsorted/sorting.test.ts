import { expect, onTestFinished, test, vi } from 'vitest';
import { startDevice } from '../../../../../../test/support/devices';
import { openInMemory as openDocument } from '../../../../../../test/support/memory';
import { type Random, randomFrom, seeds } from '../../../../../../test/support/random';
import { openStore, served } from '../../../../../../test/support/store';
import { stopTime } from '../../../../../../test/support/time';
import { createDay } from '../../../../../main/day/day';
import { sortedSince } from '../../../../../shared/credit';
import type { HistoryDay } from '../../../../../shared/tasks';
import type { Sender } from '../../../../../shell/contract';
import { aStep, aTask } from '../../../testing/fixtures';
import { dayTaskMinutes } from '../../history/pastDays';

const YESTERDAY = '2026-03-04';
const TODAY = '2026-03-05';
const from = {} as Sender;

/** The store with the core's own growth and days, on the evening of one of them. */
async function open() {
  stopTime(`${YESTERDAY}T20:00:00Z`);
  const { progression, pages } = startDevice();
  const { handlers } = createDay({
    openDocument,
    settings: { readTz: () => 'UTC' },
    progression,
    deviceId: () => 'device',
    scope: { resolve: (file) => file, asScopeOwner: (run) => run(), onScopeChange: () => () => {} },
    store: {} as never,
  });
  const { tasks, history, tags, projects, templates } = handlers;
  const { state, setState } = await openStore({
    progression: served(pages),
    tasks: served(tasks),
    history: served(history),
    tags: served(tags),
    projects: served(projects),
    templates: served(templates),
  });
  const look = () => setState({ progression: progression.getView() });
  state().setPreferences({ tz: 'UTC' });
  await state().checkDayRollover();
  const past = async () =>
    (await history.list([], from)).find(({ date }) => date === YESTERDAY) ??
    ({ date: YESTERDAY, tasks: [], freeFocusSeconds: 0 } as HistoryDay);
  return {
    state,
    setState,
    past,
    // It works on the store that its modules know.
    ...(await import('./sorting')),
    /** Focus without a task. Some of it may have run before midnight. */
    focus(seconds: number, beforeMidnight = 0) {
      progression.creditCompletedFocus(seconds, beforeMidnight);
      pages.recordFreeFocus([seconds - beforeMidnight, undefined], from);
      pages.recordFreeFocus([beforeMidnight, YESTERDAY], from);
      look();
    },
    async wakeUp(time = `${TODAY}T07:00:00Z`) {
      state().flushPendingPersist();
      vi.setSystemTime(time);
      await state().checkDayRollover();
      look();
    },
    /** The focus of both days: as it was counted, as the history has it, and as the list and the bank have it. */
    async sums() {
      const { tasks: before, freeFocusSeconds } = await past();
      const items = state().tasks.flatMap((task) => [task, ...task.chunks]);
      const { unsortedFocusSeconds = 0 } = state().progression ?? {};
      return {
        focus: [YESTERDAY, TODAY].map((date) => progression.dayFocus(date).focusSeconds),
        yesterday: dayTaskMinutes(before) * 60 + freeFocusSeconds - sortedSince(before),
        today: items.reduce((sum, { manualSeconds = 0 }) => sum + manualSeconds, unsortedFocusSeconds),
      };
    },
  };
}

const someTasks = ({ below, pick, chance }: Random, day: string) => {
  const minutes = () => pick([undefined, undefined, 1, 5, 20, 45]);
  return Array.from({ length: 1 + below(4) }, (_, at) =>
    aTask(`${day} ${at}`, {
      minutes: minutes(),
      chunks: Array.from({ length: below(3) }, (_, step) =>
        aStep(`${day} ${at} ${step}`, { minutes: minutes(), done: chance(0.2) }),
      ),
    }),
  );
};

test('whatever is sorted, and onto whichever day, neither day has more focus than before, or less', async () => {
  onTestFinished(() => void vi.useRealTimers());
  for (const seed of seeds(20)) {
    const random = randomFrom(seed);
    const { below, pick, chance } = random;
    const { state, setState, past, focus, wakeUp, sums, ...sorting } = await open();
    const { targetsOfToday, targetsOfYesterday, amountFor, sortOnto, sortOntoNew } = sorting;
    setState({ tasks: someTasks(random, YESTERDAY) });
    state().schedulePersist();
    focus(below(7200));
    await wakeUp();
    setState({ tasks: someTasks(random, TODAY) });
    focus(below(7200));

    const before = await sums();
    for (let turn = 0; turn < 12; turn++) {
      const { unsortedFocusSeconds = 0, unsortedGrace } = state().progression ?? {};
      const ofYesterday = unsortedGrace !== null && chance(0.5);
      const balance = Math.floor((ofYesterday ? (unsortedGrace?.seconds ?? 0) : unsortedFocusSeconds) / 60);
      const targets = ofYesterday ? targetsOfYesterday(YESTERDAY, (await past()).tasks) : targetsOfToday(state().tasks);
      const target = pick(targets);
      const typed = chance(0.5) ? 1 + below(50) : undefined;
      if (balance === 0) continue;
      if (!target && !ofYesterday) sortOntoNew(`New ${turn}`, typed ?? balance);
      if (!target) continue;
      const amount = amountFor(target, typed, balance);
      // A task of yesterday gets its whole length or nothing.
      expect(await sortOnto(target, amount), `seed ${seed}`).toBe(amount <= balance);
      await vi.waitFor(async () => expect(await sums(), `seed ${seed}`).toEqual(before));
    }
  }
});

test('yesterday’s focus can be sorted for half an hour, and what reaches that day later counts too', async () => {
  onTestFinished(() => void vi.useRealTimers());
  const { setState, state, past, focus, wakeUp, sums, targetsOfYesterday, sortOnto } = await open();
  setState({ tasks: [aTask('Essay', { minutes: 10, chunks: [aStep('Read', { minutes: 5 }), aStep('Write')] })] });
  state().schedulePersist();
  focus(1200);
  await wakeUp();
  const [read, write] = targetsOfYesterday(YESTERDAY, (await past()).tasks);
  if (!read || !write) throw new Error('Both steps are open');
  await sortOnto(read, 5);
  focus(900, 240);
  await wakeUp(`${TODAY}T07:29:00Z`);
  expect(await sums()).toMatchObject({ focus: [1440, 660], yesterday: 1440, today: 660 });
  expect(state().progression?.unsortedGrace?.seconds).toBe(1140);

  const before = await past();
  vi.setSystemTime(`${TODAY}T07:30:00Z`);
  expect(await sortOnto(write, 5)).toBe(false);
  expect(await past()).toEqual(before);
  vi.setSystemTime(`${TODAY}T07:29:59Z`);
  setState({ progression: await window.api.progression.get() });
  expect(await sortOnto(write, 5)).toBe(true);
  // The task itself stays as it was when its day was over.
  expect((await past()).tasks).toMatchObject([{ done: false, chunks: [{ minutes: 5 }, { minutes: 5 }] }]);
});
