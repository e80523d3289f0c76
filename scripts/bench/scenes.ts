import { readFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { crc32, deflateSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { startStandIn } from '../../test/service/service';
import { many } from './documents';
import { ALONE_MS, windowsShare, withPanel } from './program';

const SCENES = 60;
/** The ids of a scene with rain, and of the first photograph. */
const [RAINS, FIRST_PNG] = [1, 1000];
const [WIDTH, HEIGHT] = [1600, 900];

/** A picture as large as a photograph, and like none of the others. */
function png(n: number): Uint8Array {
  const rows = Buffer.alloc((WIDTH * 3 + 1) * HEIGHT);
  let seed = n + 1;
  for (let at = 0; at < rows.length; at++) {
    seed = (seed * 16807) % 2147483647;
    // Each row begins with its filter: none.
    if (at % (WIDTH * 3 + 1) > 0) rows[at] = (at / 9000 + n * 40 + (seed & 7)) & 255;
  }
  const chunk = (type: string, data: Uint8Array) => {
    const named = Buffer.concat([Buffer.from(type), data]);
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    sum.writeUInt32BE(crc32(named));
    return Buffer.concat([length, named, sum]);
  };
  const head = Buffer.alloc(13);
  head.writeUInt32BE(WIDTH, 0);
  head.writeUInt32BE(HEIGHT, 4);
  head.set([8, 2], 8);
  const parts = [chunk('IHDR', head), chunk('IDAT', deflateSync(rows, { level: 1 })), chunk('IEND', Buffer.alloc(0))];
  return Buffer.concat([Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), ...parts]);
}

/** Answers what measures the memory of the panel's own process, in MB. */
export async function memoryOf(panel: Page): Promise<() => Promise<number>> {
  const system = await panel.context().browser()?.newBrowserCDPSession();
  const session = await panel.context().newCDPSession(panel);
  const processes = async () => (await system?.send('SystemInfo.getProcessInfo'))?.processInfo ?? [];
  // It is the one that works now.
  const before = await processes();
  await panel.evaluate(() => {
    for (const end = performance.now() + 1000; performance.now() < end; );
  });
  const spent = (id: number) => before.find((one) => one.id === id)?.cpuTime ?? 0;
  const [own] = (await processes())
    .filter(({ type }) => type === 'renderer')
    .sort((one, other) => other.cpuTime - spent(other.id) - (one.cpuTime - spent(one.id)));
  return async () => {
    let least = Number.POSITIVE_INFINITY;
    // Free memory is given back little by little.
    for (let n = 0; n < 6; n++) {
      await session.send('HeapProfiler.collectGarbage');
      await wait(3000);
      const status = readFileSync(`/proc/${own?.id}/status`, 'utf8');
      least = Math.min(least, Number(/RssAnon:\s+(\d+)/.exec(status)?.[1]) / 1024);
    }
    return least;
  };
}

/** The page of scenes is opened and read to its end, and each scene stands behind the pet for a moment. */
const lookThrough = (panel: Page) =>
  panel.evaluate(async () => {
    const pause = (ms: number) => new Promise((later) => setTimeout(later, ms));
    const state = () => window.useTovrin?.getState();
    state()?.goToPage('backgrounds');
    while (!document.querySelector('.scene-tile')) await pause(50);
    [...document.querySelectorAll<HTMLElement>('.page [role="tab"]')].at(-1)?.click();
    await pause(500);
    const list = document.querySelector('.page-scroller') as HTMLElement;
    for (let top = 0; top < list.scrollHeight; top += 300) {
      list.scrollTop = top;
      await pause(100);
    }
    for (const scene of state()?.backgroundsCatalog?.backgrounds ?? []) {
      await state()?.applyBackground(scene);
      await pause(50);
    }
    document.querySelector<HTMLElement>('.back-chevron')?.click();
  });

/** The cost of the background behind the pet: shares of one processor while nobody is near, and the panel's memory. */
export async function measureScenes() {
  const service = await startStandIn();
  try {
    service.backgrounds.add(many(SCENES, png));
    return await withPanel(async (panel) => {
      await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
      await panel.reload();
      const show = (id: number | null, frozen = false) =>
        panel.evaluate(
          async ([id, frozen]) => {
            const { setStaticBackground, applyBackground, loadBackgrounds } = window.useTovrin?.getState() ?? {};
            await loadBackgrounds?.();
            const scenes = window.useTovrin?.getState().backgroundsCatalog?.backgrounds ?? [];
            setStaticBackground?.(frozen);
            await applyBackground?.(scenes.find((scene) => scene.id === id) ?? null);
          },
          [id, frozen] as const,
        );
      // Meanwhile the pet does not play.
      await panel.evaluate(() => window.api.timer.startFocus(90));
      await wait(ALONE_MS);
      // In turns, the best of each: now and then something is loaded ahead.
      const taken = { frozen: 1, stars: 1 };
      for (const sky of ['stars', 'frozen', 'stars', 'frozen'] as const) {
        await show(null, sky === 'frozen');
        taken[sky] = Math.min(taken[sky], await windowsShare(panel));
      }
      await show(RAINS);
      await wait(1000);
      const rain = await windowsShare(panel);

      await show(FIRST_PNG);
      const memory = await memoryOf(panel);
      const before = await memory();
      await lookThrough(panel);
      return { ...taken, rain, before, after: await memory() };
    }, service.address);
  } finally {
    await service.close();
  }
}
