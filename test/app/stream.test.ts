/*
 * Shows the stream overlay in a separate browser and checks both its texts and the pixels it
 * covers. The panel enables the overlay and gets one address per layout; each is opened as a page
 * with a transparent ground and measured through screenshots. The later steps need the earlier
 * ones: the plan and the focus feed the timer and the bar, and the group room needs both people
 * signed in. At the end the program is killed and started with the same home and port, so that the
 * open source can find it again, until a new address shuts it out.
 */
import { chromium, type Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { findBrowser } from '../../scripts/setup.mjs';
import type { OverlayLayout } from '../../src/shared/stream';
import { freePort, newHome, signIn, startApp, startFocus } from '../support/app';
import { meetPeople } from '../support/people';
import { startService } from '../support/service';

/** A browser with a clear ground, as streaming software has one. */
async function openStudio() {
  // The fallback turns null into undefined, which leaves the choice of the browser to the
  // launcher.
  const browser = await chromium.launch({ executablePath: findBrowser() ?? undefined });
  onTestFinished(() => browser.close());
  // An empty page that only does the arithmetic: it has the image and canvas functions that the
  // test process lacks.
  const desk = await browser.newPage();
  return {
    async show(address: string): Promise<Page> {
      const source = await browser.newPage({ viewport: { width: 800, height: 900 } });
      await source.goto(address);
      return source;
    },
    /** How much of the picture covers the stream: of all, and of what lies right of and below this point. */
    async covered(source: Page, right: number, below: number): Promise<[all: number, beside: number]> {
      // Without the page's default white, a spot where nothing is drawn has an alpha of 0, and the
      // count below rests on that.
      const picture = await source.screenshot({ omitBackground: true });
      return desk.evaluate(
        async ([data, right, below]) => {
          const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${data}`)).blob());
          const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d');
          canvas?.drawImage(image, 0, 0);
          const pixels = canvas?.getImageData(0, 0, image.width, image.height).data ?? [];
          let [all, beside] = [0, 0];
          // Four bytes make a pixel and the fourth is its alpha, hence the start at 3. In a
          // picture 800 wide, at = 3207 is pixel 801, so x is 1 and the row comes out as 801 /
          // 800, just over 1.
          for (let at = 3; at < pixels.length; at += 4) {
            if (!pixels[at]) continue;
            all += 1;
            const x = (at >> 2) % image.width;
            // A pixel counts once even if it lies both to the right and below, so the second
            // number cannot exceed the first.
            if (x > right || (at >> 2) / image.width > below) beside += 1;
          }
          return [all, beside] as [number, number];
        },
        [picture.toString('base64'), right, below] as const,
      );
    },
  };
}

test('streaming software shows pet, timer, plan and room, and finds them again after the program was killed', async () => {
  const service = await startService();
  const { ada, ben } = service.people;
  const group = service.groups.found('Early birds', ada, ben);
  // Home and port are chosen once, outside start, so that the second run has the same data and
  // listens where the open sources still look.
  const [home, studio, overlayPort] = [newHome(), await openStudio(), await freePort()];
  const start = () => startApp({ home, env: { TOVRIN_QA_API_BASE: service.address } });
  const app = await start();
  const panel = await app.panel();
  await signIn(panel, ada);
  const { urls, ...status } = await panel.evaluate(async (overlayPort) => {
    window.useTovrin?.getState().setPreferences({ tourSeen: true });
    // The port is stored before the overlay is enabled, and the status below must name this very
    // port.
    await window.api.prefs.set({ overlayPort });
    return window.api.streamOverlay.setEnabled(true);
  }, overlayPort);
  expect(status).toMatchObject({ running: true, port: overlayPort, error: null });
  const show = (layout: OverlayLayout) => studio.show(urls[layout]);

  const timer = await show('pet-timer');
  await timer.locator('.ov-pet').waitFor();
  await panel.evaluate(() => window.api.streamOverlay.setPlan({ blocks: 4, focus: 50, brk: 10 }));
  await startFocus(panel, 50);
  await timer.getByText('Focus · 1 of 4 · 50/10').waitFor();
  // A focus of 50 minutes reads 49:59 down to 49:00 in its first minute, which leaves the test
  // that long to see it.
  await timer.getByText(/^49:\d\d$/).waitFor();
  await panel.evaluate(() => window.useTovrin?.getState().changeLook({ blobColor: 'amber' }));
  // A gradient stop has no box of its own and would never count as visible, so being attached is
  // what can be waited for.
  await timer.locator('stop[stop-color="#fbbf24"]').waitFor({ state: 'attached' });
  const [all, beside] = await studio.covered(timer, 560, 240);
  // The picture has 800 × 900 = 720,000 pixels. The lower bound proves that something is drawn,
  // without which the zero for the area beside it would mean nothing.
  expect(all).toBeGreaterThan(10_000);
  expect(beside).toBe(0);

  const bar = await show('bar');
  await bar.getByText('Focus · 1 of 4 · 50/10').waitFor();
  expect((await studio.covered(bar, 440, 80))[1]).toBe(0);
  const pet = await show('pet');
  await pet.locator('.ov-pet').waitFor();
  expect((await studio.covered(pet, 224, 232))[1]).toBe(0);

  // Viewers read only the names of those who want it.
  const him = meetPeople(service, service.people.signIn(ben));
  // Ben agrees to be named and Ada does not, so the room may show 'Ben' while 'Ada' must be
  // absent, though both are counted among the 2.
  await him.ask('friends.setNameOnStream', true);
  const { rooms } = (await him.ask('groups.rooms', group.id)) as { rooms: { id: number }[] };
  const roomId = rooms[0]?.id ?? 0;
  await him.ask('groups.joinSession', group.id, roomId);
  await panel.evaluate(
    ([groupId, roomId]) =>
      window.useTovrin?.getState().joinGroupRoom({ groupId, roomId, groupName: 'Early birds', kind: 'timeless' }),
    [group.id, roomId] as const,
  );
  const room = await show('group');
  await room.getByText('2 focusing with us now').waitFor();
  await room.getByText('Ben', { exact: true }).waitFor();
  expect(await room.getByText('Ada').count()).toBe(0);
  // A low source shows all of it, smaller; one that has room for it shows it as it is.
  const box = () =>
    room.locator('.ov-room').evaluate((element) => {
      const { width, bottom } = element.getBoundingClientRect();
      // One pixel of tolerance keeps a fraction left over from scaling from failing the
      // comparison.
      return [Math.round(width), bottom <= innerHeight + 1];
    });
  await room.setViewportSize({ width: 800, height: 400 });
  // Polled, because the overlay may fit itself to the new size a moment after the viewport has
  // changed.
  await expect.poll(box).toEqual([expect.any(Number), true]);
  expect((await box())[0]).toBeLessThan(576);
  await room.setViewportSize({ width: 800, height: 1000 });
  await expect.poll(box).toEqual([576, true]);
  await panel.evaluate(() => window.useTovrin?.getState().setPreferences({ groupStage: false }));
  await room.locator('.ov-crowd').waitFor();
  expect((await studio.covered(room, 576, 500))[1]).toBe(0);

  await app.kill();
  // The source is not reloaded: it must notice by itself that the program is gone and clear the
  // picture, so that no frozen timer stays on the stream.
  await timer.locator('.ov').waitFor({ state: 'detached' });
  expect((await studio.covered(timer, 0, 0))[0]).toBe(0);
  const again = await start();
  await timer.locator('.ov-pet').waitFor();
  // A new address ends the old one. The open source has to go empty, and only the address returned
  // here shows the pet.
  const renewed = await (await again.panel()).evaluate(() => window.api.streamOverlay.newUrl());
  await timer.locator('.ov').waitFor({ state: 'detached' });
  const other = await studio.show(renewed.urls['pet-timer']);
  await other.locator('.ov-pet').waitFor();
  expect(await timer.locator('.ov').count()).toBe(0);
});
