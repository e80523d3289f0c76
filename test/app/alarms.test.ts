/*
 * Runs the started program for two things that reach beyond its window: alarms that ring as
 * notifications on the desk, and a plan that goes to a file and comes back. The alarm test arms
 * tasks from the panel and then from the companion, and ends with a quit. The plan test begins
 * each call first and lets the desk choose the file while that call still waits.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { useTovrin } from '../../src/renderer/src/store/index';
import { startApp } from '../support/app';
import { openDesk } from '../support/desk';

/** Adds a task whose alarm rings in so many milliseconds, or a little later on a busy machine; answers its id. */
async function addAlarm(page: Page, title: string, ms: number): Promise<string> {
  await page.waitForFunction(() => window.useTovrin?.getState().hasRead('tasks'));
  return page.evaluate(
    async ([title, ms]) => {
      const { addTask, setTaskAlarm, flushPendingPersist } = (window.useTovrin as typeof useTovrin).getState();
      const id = addTask(title) as string;
      // If the 500 ms have run out when the load answers, the next round sets the same task to
      // 1000 ms, then to 2000.
      for (let wait = ms; ; wait *= 2) {
        const due = Date.now() + wait;
        // toISOString writes UTC, so the offset comes off first and the Z is cut after: at UTC+2
        // it is -120, which adds two hours.
        const local = new Date(due - new Date(due).getTimezoneOffset() * 60_000).toISOString().slice(0, -1);
        setTaskAlarm(id, local);
        flushPendingPersist();
        // By its answer the core has the alarm too. One that was past by then would never ring.
        await window.api.tasks.load();
        if (Date.now() < due) return id;
      }
    },
    [title, ms] as const,
  );
}

const isOnToday = (page: Page) => page.getByRole('tab', { name: 'Today', selected: true }).waitFor();

test('an alarm leads to its task, from the companion too, and one that is armed does not hold up the end', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const page = await app.panel();
  // Not awaited, because it resolves only when the alarm has led somewhere; the listener has to
  // stand before the alarm is made.
  const opened = page.evaluate(() => new Promise((resolve) => window.api.alarms.onOpenToday(resolve)));
  const essay = await addAlarm(page, 'essay', 500);
  await desk.notification('essay', 'OK!');
  expect(await opened).toBe(essay);
  await isOnToday(page);

  await page.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  const companion = await app.companion();
  // An hour away, so this one is still armed when the program is told to quit.
  await addAlarm(companion, 'call', 3_600_000);
  await addAlarm(companion, 'letter', 500);
  await desk.notification('letter');
  await isOnToday(await app.panel());
  expect(await app.quit()).toBe(0);
});

test('a plan is saved to the file that the user chooses, and opened again', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const page = await app.panel();
  const path = join(app.home, 'plan.json');
  const saving = page.evaluate(() => window.api.plan.save('{"plan":1}'));
  await desk.file(path);
  expect(await saving).toEqual({ kind: 'saved', path, name: 'plan.json' });
  const opening = page.evaluate(() => window.api.plan.open());
  await desk.file(path);
  expect(await opening).toEqual({ kind: 'file', raw: '{"plan":1}', name: 'plan.json' });
});
