import { expect, test } from 'vitest';
import { aSky } from '../../src/renderer/src/testing/skies';
import { addDays, today } from '../../src/shared/days';
import type { SkyDay } from '../../src/shared/sky/sky';
import { keepCalm, startApp } from '../support/app';
import { startService } from '../support/service';

test('the sky of the day is there from the start, and grows until its shape is found', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  // The number of requests serves as the condition: 0 keeps the wait going, and the first request
  // ends it.
  await app.until('the core has asked for a shape', () => service.received('GET /api/constellation/free-today').length);
  const page = await app.panel();
  const { first, found, left, told, badge } = await page.evaluate(async () => {
    const { constellation, moments, celebrations, progression } = window.api;
    // Subscribed before the first register call, because a discovery told earlier than this would
    // leave the promise pending forever.
    const told = new Promise((resolve) => constellation.onDiscovered(resolve));
    celebrations.attach('skies:1', ['constellation:discovered']);
    const first = await constellation.register('');
    // The ids given here come back as ids of dots, which is how 'essay' can be looked for in the
    // found sky and missed in the one listed after its removal.
    for (const id of ['essay', 'letter', 'call']) moments.append({ type: 'taskDone', id });
    const found = await constellation.register('');
    const badge = await progression.achievementEarned('skies1');
    moments.remove('essay', '');
    const [left] = await constellation.list();
    // On a busy machine the day may have brought enough before the test could listen.
    return { first, found, left, told: first?.discovered ? first.date : await told, badge };
  });
  const ids = (sky: SkyDay | null | undefined) => sky?.dots.map(({ id }) => id);
  expect(first).toMatchObject({ date: today(), shapeId: 'kite', dots: expect.any(Array) });
  expect(ids(first)).toContain(`showUp:${today()}`);
  expect(found).toMatchObject({ shapeId: 'kite', discovered: true });
  expect(ids(found)).toContain('essay');
  expect(ids(left)).not.toContain('essay');
  expect([told, badge]).toEqual([today(), true]);
});

test('what was written about a past night is there after a restart', async () => {
  const night = aSky(addDays(today(), -1), 9);
  // Without one, the program says that it cannot reach it, over the page.
  const { address } = await startService();
  const env = { TOVRIN_QA_API_BASE: address };
  let app = await startApp({ env });
  const openNight = async () => {
    const page = await app.panel();
    // Runs on every opening, so the page after the restart is prepared in the same way as the
    // first one.
    await keepCalm(page);
    await page.evaluate(async () => {
      // Both the stored preferences and the state of the open page are told that the tour was
      // seen, as the page has read its preferences by now.
      await window.api.prefs.set({ tourSeen: true });
      window.useTovrin?.getState().setPreferences({ tourSeen: true, skyTourSeen: true });
      window.useTovrin?.getState().goToPage('constellation', { at: 'gallery' });
    });
    await page.locator('.night-tile .opens').click();
    return page;
  };
  // Replaces the whole list with one night, so the locator in openNight finds a single tile to
  // click.
  await (await app.panel()).evaluate((day) => window.api.constellation.replaceAll([day]), night);
  const page = await openNight();
  await page.getByLabel('What you call this one').fill('Before the exam');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Before the exam' }).waitFor();
  await page.getByLabel('A note for future me').fill('Three chapters');
  await page.getByRole('button', { name: 'save' }).click();
  await page.getByText('saved').waitFor();
  await page.getByRole('button', { name: 'Hidden from your profile' }).last().click();
  await app.quit();

  app = await startApp({ env, home: app.home });
  // Nothing is planted this time: the tile, its name, the note and the pressed pin come from the
  // home of the first run.
  const again = await openNight();
  await again.getByRole('heading', { name: 'Before the exam' }).waitFor();
  await again.getByRole('button', { name: 'Three chapters' }).waitFor();
  expect(await again.locator('.sky-pin').getAttribute('aria-pressed')).toBe('true');
});
