/*
 * Runs the started app against a local service that plays both the program's own backend and
 * Twitch, and follows one streamer from linking to the end of a stream. The first start only signs
 * in; the second uses the same home, so it begins with that person known. From there the steps
 * build on one another: link, switch on rewards, wait until it listens, go live, redeem, then look
 * at the store in the panel and in the companion.
 */
import { expect, test, vi } from 'vitest';
import { newHome, signIn, startApp, startFocus } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

test('a streamer links their channel, and what viewers pay for comes true', async () => {
  const service = await startService();
  const { people, twitch } = service;
  const { lena } = twitch.channels;
  const home = newHome();
  const start = () =>
    startApp({
      home,
      env: {
        TOVRIN_QA_API_BASE: service.address,
        TOVRIN_QA_TWITCH_WS: service.twitchWs,
        TOVRIN_QA_TWITCH_HELIX: service.twitchHelix,
      },
    });
  // The count runs from the service's start, so the test compares differences. A path under
  // `/api/twitch/` counts; one under another `/api/` family does not.
  const asked = () => service.received().filter(({ path }) => /^\/(api\/(twitch|stream)|helix)\//.test(path)).length;
  const first = await start();
  await signIn(await first.panel(), people.ada);
  await first.quit();

  // A user who has set up nothing costs two questions at a start.
  const before = asked();
  const app = await start();
  const panel = await app.panel();
  await vi.waitFor(() => expect(asked() - before).toBe(2));

  // Not awaited here, because the answer with `linked: true` depends on the page that is fetched
  // below.
  const linking = panel.evaluate(() => window.api.twitch.connect());
  const page = await openDesk(app.folder).until(({ opened }) => opened.find((url) => url.includes('/twitch/allow')));
  expect(await (await fetch(`${page}&answer=${lena.login}`)).text()).toContain('Twitch is connected');
  expect(await linking).toMatchObject({ linked: true, login: lena.login, error: null });
  expect(asked() - before).toBeGreaterThan(2);

  await panel.evaluate(async () => {
    for (const key of ['rewardHat', 'rewardSoundscape'] as const) await window.api.twitch.setSwitch(key, true);
  });
  const status = () => panel.evaluate(() => window.api.twitch.status(true));
  await vi.waitFor(async () => expect(await status()).toMatchObject({ listening: true }));
  // Wishes of before it listened are given back first, and this waits for that.
  await status();
  await panel.evaluate(() => {
    window.useTovrin?.getState().changeLook({ blobSkin: 'plus' });
    // A progression that is still null stays null; otherwise only its level is replaced.
    window.useTovrin?.setState(({ progression }) => ({
      progression: progression && { ...progression, overallLevel: 3 },
    }));
  });
  twitch.setLive(lena, true);
  const redeemed = [
    twitch.redeem(lena, 'Give Tovrin a hat for this session'),
    twitch.redeem(lena, 'Pick the next soundscape', 'brown noise'),
  ];
  // Reads `status` from the same two objects at every try, so the service has to change them in
  // place.
  await vi.waitFor(() => expect(redeemed.map(({ status }) => status)).toEqual(['FULFILLED', 'FULFILLED']));
  const shown = (page = panel) =>
    page.evaluate(() => {
      // Only the presence of a hat is told, not which one, so the test does not depend on the
      // choice.
      const { streamSessionHat, music } = window.useTovrin?.getState() ?? {};
      return { hat: typeof streamSessionHat === 'string', sound: music?.track?.title };
    });
  expect(await shown()).toEqual({ hat: true, sound: 'Brown noise' });
  await panel.evaluate(() => window.api.window.setMode('companion'));
  const companion = await app.companion();
  await vi.waitFor(async () => expect(await shown(companion)).toMatchObject({ hat: true }));
  await startFocus(companion, 25);
  await vi.waitFor(() => expect(lena.chat).toEqual(['lena_studies focuses for 25 minutes.']));
  // The hat lasts as long as the stream: once the channel is offline, the companion has to lose
  // it.
  twitch.setLive(lena, false);
  await vi.waitFor(async () => expect(await shown(companion)).toMatchObject({ hat: false }));
});
