import './navigator';

import { onTestFinished, vi } from 'vitest';
import type { Answers } from '../../src/renderer/src/testing/fakeCore';
import { coreWithTimer } from '../../src/renderer/src/testing/fakeTimer';
import type { Sender } from '../../src/shell/contract';

/** A store of its own on Node, where the core's modules can answer it. Nothing connects it: a test does what it needs. */
export async function openStore(answers: Answers) {
  vi.stubGlobal('window', globalThis);
  vi.resetModules();
  onTestFinished(() => void vi.unstubAllGlobals());
  const core = coreWithTimer(answers);
  const { useTovrin } = await import('../../src/renderer/src/store/index');
  return { ...core, state: useTovrin.getState, setState: useTovrin.setState };
}

type Handler = (args: never, from: Sender) => unknown;

/** The handlers of a module of the core, as answers for a page. */
export const served = (handlers: object) =>
  Object.fromEntries(
    Object.entries(handlers as Record<string, Handler>).map(([name, handler]) => [
      name,
      (...args: unknown[]) => handler(args as never, {} as Sender),
    ]),
  ) as never;
