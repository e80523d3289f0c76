import { served } from '../../../bridge/index';
import type { Area, EventArgs, Operation } from '../../../bridge/operation';
import { createPageGlobals, type PageTransport } from '../../../bridge/page';
import { type Listeners, listeners } from '../../../lib/listeners';

/** The answers that a test gives to the core: any operation that a page can send, typed by its declaration. */
export type Answers = {
  [A in keyof typeof served]?: {
    [N in keyof (typeof served)[A]]?: (typeof served)[A][N] extends Operation<infer K, infer F>
      ? K extends 'event'
        ? never
        : K extends 'request'
          ? (...args: Parameters<F>) => ReturnType<F> | Promise<ReturnType<F>>
          : F
      : never;
  };
};

export interface FakeCore {
  /** Everything that the page has sent, as `area.operation` with its arguments. */
  readonly calls: readonly [operation: string, ...args: unknown[]][];
  /** The arguments that the page has sent with one operation, call by call. */
  sent(operation: string): unknown[][];
  tell<O extends Operation<'event'>>(event: O, ...payload: EventArgs<O>): void;
}

/**
 * Gives the page the real bridge with a core of answers behind it. An operation without an answer fails as it would if
 * nothing served it; a notice needs none.
 */
export function fakeCore(answers: Answers = {}, platform = 'linux'): FakeCore {
  const names = new Map<string, [area: string, operation: string]>();
  for (const [area, operations] of Object.entries(served)) {
    for (const [name, { channel }] of Object.entries(operations as Area)) names.set(channel, [area, name]);
  }
  const calls: [string, ...unknown[]][] = [];
  const events = new Map<string, Listeners<unknown[]>>();

  const answer = (channel: string, given: readonly unknown[], needed = true): unknown => {
    // Only copies cross the border between two processes, and a press or a function has none.
    const args = structuredClone(given);
    const [area, name] = names.get(channel) ?? ['', channel];
    calls.push([`${area}.${name}`, ...args]);
    const handler = (answers as Record<string, Record<string, (...args: unknown[]) => unknown>>)[area]?.[name];
    if (!handler && needed) throw new Error(`Nothing serves ${area}.${name}`);
    return handler?.(...args);
  };
  const transport: PageTransport = {
    request: async (channel, args) => answer(channel, args),
    blocking: answer,
    notice: (channel, args) => void answer(channel, args, false),
    on(channel, listener) {
      const members = events.get(channel) ?? listeners();
      events.set(channel, members);
      return members.add(listener);
    },
  };
  const facts = { platform, macAppStore: false, safe: false, qa: true, theme: null, lang: 'en', keptAt: 0 };
  Object.assign(window, createPageGlobals(transport, facts));
  return {
    calls,
    sent: (operation) => calls.filter(([name]) => name === operation).map(([, ...args]) => args),
    tell: ({ channel }, ...payload) => events.get(channel)?.call(...payload),
  };
}
