import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { ALONE_MS, windowsShare, withPanel } from './program';

/** The least that a page takes on which anything moves: in place of all that is there, one thing breathes. */
export async function breathing(panel: Page): Promise<number> {
  await panel.evaluate(() => {
    const one = document.createElement('i');
    one.id = 'breathes';
    one.style.cssText = 'position:fixed;inset:200px auto auto 200px;width:240px;height:240px;background:teal';
    one.animate(
      { transform: ['scale(1)', 'scale(1.04, 0.97)'] },
      { duration: 1800, iterations: 1e9, direction: 'alternate' },
    );
    document.body.append(one);
    document.getElementById('root')?.style.setProperty('display', 'none');
  });
  const share = await windowsShare(panel);
  await panel.evaluate(() => {
    document.getElementById('breathes')?.remove();
    document.getElementById('root')?.style.removeProperty('display');
  });
  return share;
}

async function onTab(panel: Page, tab: 'focus' | 'today'): Promise<number> {
  await panel.evaluate((tab) => window.useTovrin?.getState().setNavTo(tab), tab);
  await wait(2000);
  return windowsShare(panel);
}

/** The share of one processor that all windows take, with the pointer at work on the panel, and with nobody near. */
export const measureMotion = () =>
  withPanel(async (panel) => {
    await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
    await panel.reload();
    await panel.getByRole('tab', { name: 'Today' }).waitFor();
    const user = await panel.evaluate(
      () => setInterval(() => dispatchEvent(new Event('pointermove')), 5000) as unknown as number,
    );
    const inUse = { focus: await onTab(panel, 'focus'), today: await onTab(panel, 'today') };
    await panel.evaluate((user) => clearInterval(user), user);
    await wait(ALONE_MS);
    const alone = { focus: await onTab(panel, 'focus'), today: await onTab(panel, 'today') };
    return { breathes: await breathing(panel), inUse, alone };
  });
