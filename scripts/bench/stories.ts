import { setTimeout as wait } from 'node:timers/promises';
import { ALONE_MS, windowsShare, withPanel } from './program';

/** The share of one processor that all windows take while nobody is near: on the focus tab, and over a paused story. */
export const pausedStory = (): Promise<{ focus: number; story: number }> =>
  withPanel(async (panel) => {
    await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    await panel.evaluate(() => window.useTovrin?.setState({ showServerUnreachable() {}, serverUnreachable: false }));
    await wait(ALONE_MS);
    const focus = await windowsShare(panel);
    // Clouds, three pets and a card.
    await panel.evaluate(() => window.useTovrin?.getState().goToPage('story', { id: 'whats-new-0.25.0', slide: 1 }));
    await panel.locator('.story:not([data-held])').waitFor();
    await panel.keyboard.press('Space');
    await panel.locator('.story[data-held]').waitFor();
    await wait(2000);
    return { focus, story: await windowsShare(panel) };
  });
