/*
 * Follows what becomes of tasks when their day is over, and of celebrations when their page goes.
 * The first two tests move no clock: they store dates of yesterday through the page's own calls,
 * kill the program and start it again on the same home. The last one stays in one run and reloads
 * the page right after something was reached.
 */
import { expect, test } from 'vitest';
import { addDays, today } from '../../src/shared/days';
import type { Task } from '../../src/shared/tasks';
import { keepCalm, seen, startApp } from '../support/app';
import { startService } from '../support/service';

const task = (id: string): Task => ({
  id,
  title: `Write ${id}`,
  done: false,
  createdAt: '2026-03-01T08:00:00Z',
  chunks: [],
});

test('tasks of yesterday are in the history at the next start, and at midnight with the program open', async () => {
  const yesterday = addDays(today(), -1);
  const app = await startApp();
  await (await app.panel()).evaluate(
    async ([tasks, currentDay]) => {
      window.api.tasks.save(JSON.stringify({ tasks, activeId: 'essay', currentDay }));
      // The kill follows soon, so the test waits for this answer; the call needs the letter that
      // the save before it brought.
      await window.api.tasks.moveToTomorrow('letter');
    },
    [[task('essay'), task('letter')], yesterday] as [Task[], string],
  );
  await app.kill();

  const again = await startApp({ home: app.home });
  const found = await (await again.panel()).evaluate(
    async ([late, currentDay]) => {
      const { tasks, history, syncPending } = window.api;
      const started = await tasks.load();
      // The start has already turned the list to today. Yesterday's date is put back on it
      // together with a late task, so the rollover finds a day that has just ended, as at
      // midnight.
      tasks.save(JSON.stringify({ ...started, tasks: [...started.tasks, late], currentDay }));
      const { droppedTaskIds } = await tasks.rollover();
      return { started, droppedTaskIds, past: await history.list(), deleted: (await syncPending.get()).tasks };
    },
    [task('call'), yesterday] as const,
  );
  // The letter is planned for the day after the real today, although the stored list was
  // yesterday's. Both ends of the day, at the start and by the rollover, go into one entry of the
  // history, and tasks that went there are not noted as deleted.
  expect(found).toMatchObject({
    started: { tasks: [{ id: 'letter', plannedFor: addDays(today(), 1) }], activeId: null, currentDay: today() },
    past: [{ date: yesterday, tasks: [{ id: 'essay' }, { id: 'call' }] }],
    deleted: [],
  });
  expect(found.droppedTaskIds).toContain('call');
});

test('a recurring task is announced for tomorrow, and stands in Today with its alarm when its day has come', async () => {
  const app = await startApp();
  const page = await app.panel();
  await page.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
  await page.reload();
  // Playwright refuses to click when several elements match, so the last one is taken.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
  await page.getByRole('tab', { name: 'Today' }).click();
  await keepCalm(page);
  await press('Recurring tasks');
  await page.getByPlaceholder('Add a recurring task…').fill('Water the plants');
  await page.keyboard.press('Enter');
  await press('Water the plants');
  await press('Add a time');
  // A right click leads back.
  await page.getByText('Times of day').click({ button: 'right' });
  await page.getByRole('tab', { name: 'Tomorrow' }).click();
  await press('Water the plants');
  await page.getByText('This is a recurring task.').waitFor();

  // As if that had been yesterday.
  const rule = await page.evaluate(
    async (yesterday) => {
      const [made] = await window.api.templates.list();
      await window.api.templates.markSpawned(made?.id ?? '', yesterday);
      return made?.recurrence;
    },
    addDays(today(), -1),
  );
  await app.kill();
  const again = await (await startApp({ home: app.home })).panel();
  // The first time of the rule is joined to today's date without a zone: 09:30 would give today's
  // date followed by T09:30:00.
  const due = { title: 'Water the plants', scheduledAt: `${today()}T${rule?.times?.[0]}:00` };
  await expect.poll(() => again.evaluate(() => window.api.tasks.load())).toMatchObject({ tasks: [due] });
});

test('what was reached while the page went is celebrated on the next one', async () => {
  const { address } = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: address } });
  const page = await app.panel();
  const shown = { growth: true, glories: false, sky: false };
  await page.evaluate(
    (show) => window.api.prefs.set({ tourSeen: true, minimalist: true, minimalistShow: show }),
    shown,
  );
  await page.reload();
  // The first start made the page ready once, the reload makes it twice.
  await app.until('the page is ready again', () => app.timesReady() === 2);
  await page.evaluate(async () => {
    // An hour is credited and put into the store, and the reload follows at once, so the
    // celebration has to outlast the page that was told of it.
    const progression = await window.api.progression.creditStoppedFocus(3600);
    window.useTovrin?.setState({ progression });
  });
  await page.reload();
  await seen(page, 'A new light joins your sky');
  await page.keyboard.press('Escape');
  await seen(page, 'Streak started. Day one.');
});
