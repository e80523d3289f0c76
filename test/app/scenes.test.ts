/*
 * Applies a scene, closes the program and opens it again without the service's address, comparing
 * what is drawn rather than what is stored. `middle` reduces the picture to one colour as text,
 * which serves as its fingerprint across both runs. The first run also renames a scene at the
 * service while the list is open, and the second has to show that name from what was kept.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { signIn, skipTour, startApp } from '../support/app';
import { startService } from '../support/service';

const tile = (page: Page, name: string) => page.getByRole('button', { name });
const openBackgrounds = (page: Page) => page.evaluate(() => window.useTovrin?.getState().goToPage('backgrounds'));

/** The colour in the middle of the picture that stands behind the pet. */
const middle = (page: Page) =>
  page.evaluate(() => {
    // Null means that there is no picture yet or one too small to count, and keeps `until`
    // waiting. Otherwise the canvas is squeezed into a single pixel, whose red, green, blue and
    // alpha are joined by commas.
    const picture = document.querySelector<HTMLCanvasElement>('.scene-picture');
    if (!picture || picture.width < 100) return null;
    const probe = new OffscreenCanvas(1, 1).getContext('2d');
    probe?.drawImage(picture, 0, 0, 1, 1);
    return probe?.getImageData(0, 0, 1, 1).data.join();
  });

test('a chosen scene is there when the program opens next, without a network too; news of scenes come by themselves', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await skipTour(page);
  await signIn(page, service.people.ben);
  await openBackgrounds(page);
  await page.getByRole('tab', { name: 'Scenes' }).click();
  await tile(page, 'Night train').click();
  await tile(page, 'Night train').getByText('Applied').waitFor();
  const picture = await app.until('the scene is drawn', () => middle(page));
  // Nothing is pressed or reloaded after this, so the new name has to reach the open list by
  // itself.
  service.backgrounds.change(6, { name: 'Last snow' });
  await tile(page, 'Last snow').waitFor();
  await app.quit();

  const next = await startApp({ home: app.home });
  const panel = await next.panel();
  expect(await next.until('the scene is there again', () => middle(panel))).toBe(picture);
  // On a low display the way to the drawer covers nothing.
  await panel.setViewportSize({ width: 620, height: 640 });
  const place = (name: string) => panel.getByRole('button', { name, exact: true }).boundingBox();
  const [kind, drawer] = [await place('Break'), await place('Log a break or activity')];
  // The lower edge of the one button has to lie above the upper edge of the other.
  expect((kind?.y ?? 0) + (kind?.height ?? 0)).toBeLessThan(drawer?.y ?? 0);
  await openBackgrounds(panel);
  await panel.getByRole('tab', { name: 'Scenes' }).click();
  await tile(panel, 'Night train').getByText('Applied').waitFor();
  // Without a network, a sheet that says so may lie over it.
  await tile(panel, 'Last snow').press('Enter');
  await tile(panel, 'Last snow').getByText('Applied').waitFor();
  expect(await next.until('the other one comes', async () => (await middle(panel)) !== picture)).toBe(true);
});
