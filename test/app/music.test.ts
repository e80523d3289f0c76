/*
 * Plays soundscapes in the started program and measures the sound itself, because a button that
 * says Pause does not prove that anything is heard. The sound comes from a player page of its own,
 * so it can be listened to while panel and companion are reloaded or exchanged. The one test goes
 * from a tone through mute and a change of windows to endless noise, then takes the service away
 * and ends in silence.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { skipTour, startApp } from '../support/app';
import { startService } from '../support/service';

/** How loud it is just now, and at which pitch the most; all that is heard comes out of the player's page. */
const listen = (player: Page) =>
  player.evaluate(async () => {
    const stream = window.tovrinPlayer?.listen();
    // No stream counts as silence.
    if (!stream) return { loudness: 0, hertz: 0 };
    const context = new AudioContext();
    const analyser = new AnalyserNode(context, { fftSize: 32_768, smoothingTimeConstant: 0 });
    context.createMediaStreamSource(stream).connect(analyser);
    // The analyser looks at 32,768 samples, about 0.7 seconds at 48 kHz, so after 900 ms its
    // window holds only sound from this recording.
    await new Promise((resolve) => setTimeout(resolve, 900));
    const samples = new Float32Array(analyser.fftSize);
    analyser.getFloatTimeDomainData(samples);
    const levels = new Float32Array(analyser.frequencyBinCount);
    analyser.getFloatFrequencyData(levels);
    // Each level covers a band as wide as the sample rate divided by fftSize, about 1.46 Hz at 48
    // kHz. Index 150 is then 219.7 Hz, which is rounded to 220.
    const loudest = levels.indexOf(Math.max(...levels));
    const { sampleRate } = context;
    await context.close();
    return {
      loudness: Math.max(...samples.map(Math.abs)),
      hertz: Math.round((loudest * sampleRate) / analyser.fftSize / 10) * 10,
    };
  });

const row = (page: Page, title: string) => page.getByRole('listitem').filter({ hasText: title });
const openSoundscapes = (page: Page) => page.evaluate(() => window.useTovrin?.getState().goToPage('music'));

test('soundscapes really sound: with any window, or none that is seen, and without a network', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  let page = await app.panel();
  await skipTour(page);
  await openSoundscapes(page);
  await row(page, 'Rain on the tent').getByRole('button', { name: 'Play' }).click();
  await page.getByText('/ 1:00').waitFor();
  const heard = await listen(await app.player());
  expect(heard.hertz).toBe(220);
  expect(heard.loudness).toBeGreaterThan(0.2);

  // Another document, then another window.
  page = await app.panel();
  await page.reload();
  await page.getByRole('region', { name: 'Rain on the tent' }).getByRole('button', { name: 'Pause' }).waitFor();
  await page.evaluate(() => {
    const { musicSetVolume, musicToggleMute } = window.useTovrin?.getState() ?? {};
    musicSetVolume?.(0.6);
    musicToggleMute?.();
    // Not waited for, since the page that makes the call may be gone before the answer.
    void window.api.window.setMode('companion');
  });
  page = await app.companion();
  // The companion has the state of the music once its time is above zero; toggling mute before
  // that would start from the wrong state.
  await app.until('the companion shows it', () =>
    page.evaluate(() => (window.useTovrin?.getState().music.currentTime ?? 0) > 0),
  );
  // Mute was set in the panel and is lifted in the companion, and the volume of 0.6 has to survive
  // both.
  await page.evaluate(() => window.useTovrin?.getState().musicToggleMute());
  expect(await page.evaluate(() => window.useTovrin?.getState().music.volume)).toBe(0.6);
  expect(await listen(await app.player())).toMatchObject({ hertz: 220 });

  page = await app.companion();
  await page.evaluate(() => void window.api.window.openSoundscapes());
  page = await app.panel();
  await row(page, 'Pink noise').getByRole('button', { name: 'Play' }).click();
  await page.getByText('∞ Endless').waitFor();
  // Noise has no pitch to compare, so only its loudness is checked.
  expect((await listen(await app.player())).loudness).toBeGreaterThan(0.01);

  service.setGone(true);
  page = await app.panel();
  // This one has been played before and needs no service now, unlike the next one, which was not.
  await row(page, 'Rain on the tent').getByRole('button', { name: 'Play' }).click();
  await page.getByText('/ 1:00').waitFor();
  await row(page, 'Waves, far out').getByRole('button', { name: 'Play' }).click();
  await page.getByText('Not downloaded yet. Connect to the internet to play it.').waitFor();
  await row(page, 'Waves, far out').getByText('Needs internet').waitFor();
  // A track that cannot be played leaves the one before it sounding.
  expect(await listen(await app.player())).toMatchObject({ hertz: 220 });

  page = await app.panel();
  await page.getByRole('button', { name: 'Close player' }).click();
  expect(await listen(await app.player())).toMatchObject({ loudness: 0 });
});
