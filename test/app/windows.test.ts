/*
 * Checks what passes between the panel and the companion when the mode switches from one window to
 * the other. One test saves a preference while the panel is being left and reads it in the
 * companion; the other puts bubbles into the companion and follows their buttons back to the
 * panel.
 */
import { expect, test } from 'vitest';
import type { AiBubble } from '../../src/renderer/src/store/bubbles';
import { startApp } from '../support/app';

test('what the panel saves at the last moment, the companion reads', async () => {
  const app = await startApp();
  const panel = await app.panel();
  // Still at work on its start, the page could take longer than the program waits for it.
  await panel.evaluate(() => new Promise((idle) => requestIdleCallback(idle)).then(() => undefined));
  await panel
    .evaluate(() => {
      // Registered before the mode changes, as the save is to happen on the way out.
      window.api.window.onFlushSaves(() => void window.api.prefs.set({ petName: 'saved late' }));
      return window.api.window.setMode('companion');
    })
    .catch(() => {});
  const companion = await app.companion();
  expect(await companion.evaluate(() => window.api.prefs.get())).toMatchObject({ petName: 'saved late' });
});

test('what the pet says in the companion is reported and followed in the panel', async () => {
  const app = await startApp();
  // Switches to the companion and shows a bubble there. It can be called again after a button has
  // led back to the panel.
  const say = async (bubble: Partial<AiBubble>) => {
    await (await app.panel()).evaluate(() => window.api.window.setMode('companion')).catch(() => {});
    const companion = await app.companion();
    // A bubble set before the store is hydrated could be lost to the loaded state.
    await companion.waitForFunction(() => window.useTovrin?.getState().hydrated);
    await companion.evaluate(async (aiBubble) => {
      const { setState, getState } = window.useTovrin as NonNullable<typeof window.useTovrin>;
      await getState().setAiPrefs({ mode: 'byo', funContent: true });
      // The given fields come last and win over the defaults.
      setState({ aiBubble: { text: '', face: 'wink', buttons: ['No', 'Yes'], ...aiBubble } as AiBubble });
    }, bubble);
    return companion;
  };
  await (await say({ kind: 'fun', text: 'Owls?' })).getByRole('button', { name: 'Report this' }).click();
  const panel = await app.panel();
  await panel.getByRole('tabpanel').getByText('Owls?').waitFor();
  await panel.getByRole('textbox').waitFor();

  await (await say({ kind: 'invite' })).getByRole('button', { name: "Let's go" }).click();
  await (await app.panel()).getByText('What do you like?').waitFor();
});
