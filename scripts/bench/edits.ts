import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { addDays, today } from '../../src/shared/days';
import { growDay } from '../../src/shared/sky/day';
import { startStandIn } from '../../test/service/service';
import { signIn } from '../../test/support/app';
import { many } from './documents';
import { withPanel } from './program';
import { shape } from './skies';

const title = 'Write the second chapter of the essay';

/** An account's documents after so many days of use. */
function daysOfUse(count: number): string {
  // n = 0 gives yesterday and each next one a day earlier, so today has no entry.
  const dates = many(count, (n) => addDays(today(), -n - 1));
  const eachDay = (make: () => unknown) => Object.fromEntries(dates.map((date) => [date, make()]));
  const tag = { id: randomUUID(), name: 'School', color: '#7c83ff' };
  const device = randomUUID();
  const item = () => ({ id: randomUUID(), title, done: true, minutes: 25 });
  const task = () => ({ ...item(), tags: [tag.id], projectId: 'default', chunks: many(2, item) });
  const moments = (date: string) =>
    many(10, (at) => ({
      ...{ id: randomUUID(), ts: Date.parse(date) + at, type: 'taskDone', color: '#7c83ff' },
      meta: { taskTitle: title },
    }));
  return JSON.stringify({
    v: 2,
    growth: { days: eachDay(() => ({ focusSeconds: 7200, sessions: 5, breakSeconds: 1500, completions: 9 })) },
    tags: [tag],
    tagTime: eachDay(() => ({ [tag.id]: { [device]: 7200 } })),
    projectTime: eachDay(() => ({ default: { [tag.id]: { [device]: 7200 } } })),
    history: dates.map((date) => ({ date, tasks: many(5, task), freeFocusSeconds: 600 })),
    gallery: dates.map((date, seed) => growDay(date, { shape, seed }, moments(date), {})),
  });
}

/** Milliseconds for which the page stands still after an edit, with so many days of use; the best of a few. */
export async function editAfter(days: number): Promise<number> {
  const service = await startStandIn();
  const { ada } = service.people;
  service.sync.replace(ada, daysOfUse(days));
  const pushes = () => service.received('PUT /api/sync').length;
  try {
    return await withPanel(async (panel) => {
      await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
      await signIn(panel, ada);
      await panel.evaluate(() => window.useTovrin?.getState().syncNow());
      await wait(5000);
      const runs: number[] = [];
      for (let run = 0; run < 7; run++) {
        // Counted before the edit, so that a push which arrives during the 300 ms below ends the
        // wait as well.
        const before = pushes();
        // `void` drops what addTask returns, so the call does not wait for the task to be dealt
        // with.
        await panel.evaluate((title) => void window.useTovrin?.getState().addTask(title), `${title} ${run}`);
        // The click itself is answered.
        await wait(300);
        await panel.evaluate(watch);
        while (pushes() === before) await wait(50);
        // What the page does in the second after the push counts too.
        await wait(1000);
        runs.push(await panel.evaluate(() => (window as Watched).longest ?? 0));
      }
      return Math.min(...runs);
    }, service.address);
  } finally {
    await service.close();
  }
}

type Watched = typeof window & { longest?: number };

/** Runs in the page: notes the longest time for which nothing else can happen there. */
function watch(): void {
  // Playwright sends this function to the page as text, so it can use nothing from this module but
  // types.
  const page = window as Watched;
  // The loop of timers goes on after the first call. Later calls only set the longest time back to
  // 0.
  const isFirst = page.longest === undefined;
  page.longest = 0;
  let last = performance.now();
  const look = () => {
    const now = performance.now();
    // Work that blocks the page for 80 ms holds up the next look, and the gap comes to at least
    // 80. An idle page does not give 0 either, as browsers space nested timers by some 4 ms.
    page.longest = Math.max(page.longest ?? 0, now - last);
    last = now;
    setTimeout(look);
  };
  if (isFirst) look();
}
