/*
 * Fills a panel with made-up days of progress, then opens and leaves its charts seven times and
 * answers the shortest time. The days are merged before a reload, so the page starts with them.
 * The measuring function is sent into the page and can use nothing of this module.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { addDays, today } from '../../src/shared/days';
import { many } from './documents';
import { withPanel } from './program';

/** Milliseconds until the charts of so many days show, the best of a few. */
export const charts = (count: number): Promise<number> =>
  withPanel(async (panel) => {
    const dates = many(count, (n) => addDays(today(), -n));
    await panel.evaluate(async (dates) => {
      const grown = await window.api.progression.getRaw();
      const [aDay] = Object.values(grown.days);
      const days = dates.map((date, n) => [date, { ...aDay, focusSeconds: 60 * (n % 200), breakSeconds: 600 }]);
      await window.api.progression.mergeRemote({ ...grown, days: Object.fromEntries(days), totalFocusSeconds: 1e7 });
      await window.api.prefs.set({ onboarded: true, tourSeen: true });
    }, dates);
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    await wait(2000);
    const runs: number[] = [];
    for (let run = 0; run < 7; run++) runs.push(await panel.evaluate(openCharts));
    return Math.min(...runs);
  });

/** Runs in the page. */
async function openCharts(): Promise<number> {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const shown = () => document.querySelectorAll('.heat-days [data-point]').length;
  const before = performance.now();
  window.useTovrin?.getState().goToPage('charts');
  while (shown() === 0) await frame();
  // Callbacks of a frame run before it is painted; one more frame lets the points be drawn before
  // the clock stops.
  await frame();
  const opens = performance.now() - before;
  await new Promise((slid) => setTimeout(slid, 500));
  // The next run has to start without points, or its wait would end at once.
  [...document.querySelectorAll<HTMLElement>('.back-chevron')].at(-1)?.click();
  while (shown() > 0) await frame();
  return opens;
}
