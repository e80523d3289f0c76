import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Bounds } from '../../bridge/window';
import type { BrowserSession, Session } from './pipe';

/**
 * A browser extension of two files. Only an extension can open a window without address bar at an exact place, and it
 * alone hears when the user moves one or changes the displays.
 */
const files = {
  'manifest.json': JSON.stringify({
    manifest_version: 3,
    name: 'Tovrin windows',
    version: '1',
    permissions: ['system.display'],
    background: { service_worker: 'worker.js' },
  }),
  'worker.js': `
    chrome.windows.onBoundsChanged.addListener(({ id }) => self.toCore?.('window ' + id));
    chrome.system.display.onDisplayChanged.addListener(() => self.toCore?.('displays'));
  `,
};

export interface WindowOpener {
  /** The browser has started as far as pages and windows need it. */
  ready: Promise<unknown>;
  /** Opens a window and answers its id. */
  open(url: string, bounds: Bounds): Promise<number>;
  displays(): Promise<{ workArea: Bounds; primary: boolean }[]>;
}

/** Writes the extension and answers the switch that loads it. */
export function installOpener(folder: string): string {
  mkdirSync(folder, { recursive: true });
  for (const [name, content] of Object.entries(files)) writeFileSync(join(folder, name), content);
  return `--load-extension=${folder}`;
}

interface Area {
  left: number;
  top: number;
  width: number;
  height: number;
}

export interface OpenerEvents {
  onWindowChange(windowId: number): void;
  onDisplayChange(): void;
}

export function connectOpener(
  browser: BrowserSession,
  { onWindowChange, onDisplayChange }: OpenerEvents,
): WindowOpener {
  const ready = findWorker(browser).then(async (worker) => {
    worker.on<{ payload: string }>('Runtime.bindingCalled', ({ payload }) => {
      if (payload === 'displays') onDisplayChange();
      else onWindowChange(Number(payload.slice('window '.length)));
    });
    await worker.send('Runtime.addBinding', { name: 'toCore' });
    // It runs before the browser has given it what an extension may use.
    while (!(await run<boolean>(worker, 'Boolean(globalThis.chrome?.windows)'))) await wait(5);
    return worker;
  });
  return {
    ready,
    async open(url, { x, y, width, height }) {
      const options = JSON.stringify({ type: 'popup', url, left: x, top: y, width, height });
      return run(await ready, `chrome.windows.create(${options}).then((made) => made.id)`);
    },
    async displays() {
      const all = await run<{ workArea: Area; isPrimary: boolean }[]>(await ready, 'chrome.system.display.getInfo()');
      return all.map(({ workArea: { left, top, width, height }, isPrimary }) => ({
        workArea: { x: left, y: top, width, height },
        primary: isPrimary,
      }));
    },
  };
}

async function run<T>(worker: Session, expression: string): Promise<T> {
  const { result, exceptionDetails } = await worker.send<{
    result: { value: T };
    exceptionDetails?: { exception?: { description?: string } };
  }>('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
  if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? expression);
  return result.value;
}

async function findWorker(browser: BrowserSession): Promise<Session> {
  for (;;) {
    const { targetInfos } = await browser.send<{ targetInfos: { targetId: string; type: string; url: string }[] }>(
      'Target.getTargets',
    );
    const worker = targetInfos.find(({ type, url }) => type === 'service_worker' && url.endsWith('/worker.js'));
    if (worker) return browser.attach(worker.targetId);
    await wait(5);
  }
}
