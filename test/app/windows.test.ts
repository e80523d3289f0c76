import { expect, test } from 'vitest';
import { startApp } from '../support/app';

test('what the panel saves at the last moment, the companion reads', async () => {
  const app = await startApp();
  const panel = await app.panel();
  await panel
    .evaluate(() => {
      window.api.window.onFlushSaves(() => void window.api.prefs.set({ petName: 'saved late' }));
      return window.api.window.setMode('companion');
    })
    .catch(() => {});
  const companion = await app.companion();
  expect(await companion.evaluate(() => window.api.prefs.get())).toMatchObject({ petName: 'saved late' });
});
