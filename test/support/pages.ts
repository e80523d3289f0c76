import './syncedMocks';

import { AsyncLocalStorage, AsyncResource } from 'node:async_hooks';
import { onTestFinished, vi } from 'vitest';
import type { Api } from '../../src/bridge/index';
import { callRest } from '../../src/renderer/src/start/firstFrame';
import { type createTovrin, useTovrin } from '../../src/renderer/src/store/index';

/** The pages of several devices in one process, each with the globals of a window of its own. */

/** A page, or the core behind it: their timers go with them. */
export interface Life {
  alive: boolean;
  /** What was due while the computer slept. */
  late?: (() => void)[];
}
export interface World extends Life {
  api: Api;
  kept: Map<string, string>;
  store: ReturnType<typeof createTovrin>;
  /** What its window and its document tell it. */
  events: EventTarget;
}
export const world = new AsyncLocalStorage<Life | World>();
const here = (): World => {
  const current = world.getStore();
  if (!current || !('kept' in current)) throw new Error('No page is running');
  return current;
};

// Modules that know the page's one store find that of the page they run in.
for (const name of ['getState', 'setState', 'subscribe', 'getInitialState'] as const) {
  const call = (...args: unknown[]) => (here().store[name] as (...args: unknown[]) => unknown)(...args);
  Object.assign(useTovrin, { [name]: call });
}

// Only now may they be loaded.
export const { connect } = await import('../../src/renderer/src/store/connect/index');

// No page here draws a first frame: on the real clock days would go by before what waits for it.
callRest();

/** The globals that any page finds in its window. Call once the clock is stopped. */
export function openWindows(): void {
  const localStorage = {
    getItem: (key: string) => here().kept.get(key) ?? null,
    setItem: (key: string, text: string) => void here().kept.set(key, text),
    removeItem: (key: string) => void here().kept.delete(key),
  };
  const events = {
    addEventListener: (type: string, listener: () => void) => here().events.addEventListener(type, listener),
    removeEventListener: (type: string, listener: () => void) => here().events.removeEventListener(type, listener),
  };
  const window = Object.defineProperty({ ...events, startup: { safe: false, keptAt: 0 } }, 'api', {
    get: () => here().api,
  });
  const document = {
    ...events,
    visibilityState: 'visible',
    hasFocus: () => true,
    documentElement: { dataset: {}, hasAttribute: () => false, toggleAttribute() {} },
  };
  /** A timer belongs to the page, or the core, that set it, and goes with it. */
  const owned =
    (timer: typeof setTimeout | typeof setInterval) =>
    (run: (...args: unknown[]) => void, ms?: number, ...args: unknown[]) => {
      const owner = world.getStore();
      return timer(
        AsyncResource.bind(() => {
          if (owner?.late) owner.late.push(AsyncResource.bind(() => run(...args)));
          else if (owner?.alive !== false) run(...args);
        }),
        ms,
      );
    };
  const ownTimer = owned(globalThis.setTimeout);
  for (const [name, value] of Object.entries({
    window,
    document,
    localStorage,
    location: { search: '' },
    matchMedia: () => ({ matches: false, ...events }),
    setTimeout: ownTimer,
    setInterval: owned(globalThis.setInterval),
    requestIdleCallback: (run: () => void) => ownTimer(run, 1),
  })) {
    vi.stubGlobal(name, value);
  }
  onTestFinished(() => void vi.unstubAllGlobals());
}
