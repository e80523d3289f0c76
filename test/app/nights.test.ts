/*
 * Lets a night pass with the program open and with it closed, and expects the same of both: the
 * recurring task stands in the new day, the notice appears and the old task is in the history.
 * Each test stores a template that was last spawned on the old day. The open night is made with
 * time zones and a shifted clock, the closed one with dates of yesterday.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { addDays, type Day, today } from '../../src/shared/days';
import { keepCalm, skipTour, startApp } from '../support/app';

/** Where the day begins last, and where first: whatever the time is, the second is in a later one. */
const LAST = 'Etc/GMT+12';
/**
 * The zones are UTC-12 and UTC+14, 26 hours apart. At 11:00 UTC on the 5th it is 23:00 on the 4th
 * in the one and 01:00 on the 6th in the other.
 */
const FIRST = 'Pacific/Kiritimati';

const addTemplate = (page: Page, lastSpawned: Day) =>
  page.evaluate(
    (day) =>
      window.api.templates.add({
        id: 'stretch',
        title: 'Stretch',
        chunks: [],
        recurrence: { type: 'daily' },
        lastSpawned: day,
      }),
    lastSpawned,
  );

async function todayList(page: Page) {
  await skipTour(page);
  await keepCalm(page);
  await page.getByRole('tab', { name: 'Today' }).click();
  const notice = page.getByText('A new day started');
  const task = (title: string) => page.getByRole('listitem').filter({ hasText: title });
  return { notice, task };
}

const past = (page: Page) =>
  page.evaluate(async () => (await window.api.history.list()).map(({ date, tasks }) => [date, tasks[0]?.title]));

test('a night with the program open: the page turns to the new day, and keeps what was just typed for the old one', async () => {
  const app = await startApp({ env: { TZ: LAST } });
  const page = await app.panel();
  await addTemplate(page, today(LAST));
  await page.reload();
  await app.until('the page is ready again', () => app.timesReady() === 2);
  const { notice, task } = await todayList(page);
  await page.getByPlaceholder('Add an intention…').fill('Essay');
  await page.keyboard.press('Enter');
  await page.evaluate((tz) => {
    const { now } = Date;
    // This moves the clock of the page alone; the zone in the preferences tells the rest of the
    // program, and the focus event gives the page a cause to look at the day.
    Date.now = () => now() + 24 * 3_600_000;
    void window.api.prefs.set({ tz });
    window.dispatchEvent(new Event('focus'));
  }, FIRST);
  await task('Stretch').waitFor();
  await notice.waitFor();
  expect(await task('Essay').count()).toBe(0);
  expect(await past(page)).toEqual([[today(LAST), 'Essay']]);
});

test('a night with the program closed: the next start shows the new day', async () => {
  const yesterday = addDays(today(), -1);
  const app = await startApp();
  const before = await app.panel();
  await addTemplate(before, yesterday);
  await before.evaluate(async (currentDay) => {
    const essay = { id: 'essay', title: 'Essay', done: false, createdAt: '', chunks: [] };
    window.api.tasks.save(JSON.stringify({ tasks: [essay], activeId: null, currentDay }));
    // The answer shows that the save has arrived, so the kill cannot lose it.
    await window.api.tasks.load();
  }, yesterday);
  await app.kill();

  const again = await startApp({ home: app.home });
  const page = await again.panel();
  const { notice, task } = await todayList(page);
  await task('Stretch').waitFor();
  await notice.waitFor();
  expect(await task('Essay').count()).toBe(0);
  expect(await past(page)).toEqual([[yesterday, 'Essay']]);
});
