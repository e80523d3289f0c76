import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from '../support/app';
import { openDesk } from '../support/desk';

/** Has an alarm for each task, due in so many milliseconds. */
async function setAlarms(page: Page, tasks: Record<string, number>): Promise<void> {
  // While it opens, the page sends those of its own list.
  await page.waitForLoadState('networkidle');
  await page.evaluate((due) => {
    const local = (ms: number) => new Date(ms - new Date().getTimezoneOffset() * 60_000).toISOString().slice(0, -1);
    const items = Object.entries(due).map(([id, ms]) => ({
      id,
      title: id,
      body: 'Time to start',
      scheduledAt: local(Date.now() + ms),
    }));
    return window.api.scheduledNotifier.set({ items });
  }, tasks);
}

const isOnToday = (page: Page) => page.getByRole('tab', { name: 'Today', selected: true }).waitFor();

test('an alarm leads to its task, from the companion too, and one that is armed does not hold up the end', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const page = await app.panel();
  await setAlarms(page, { essay: 500 });
  const opened = page.evaluate(() => new Promise((resolve) => window.api.alarms.onOpenToday(resolve)));
  await desk.notification('essay', 'OK!');
  expect(await opened).toBe('essay');
  await isOnToday(page);

  await page.evaluate(() => window.api.window.setMode('companion')).catch(() => {});
  await setAlarms(await app.companion(), { letter: 500, call: 3_600_000 });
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
