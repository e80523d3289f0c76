import type { EventEmitter } from 'node:events';

let ready = false;
export const isReady = () => ready;

let resolveReady = () => {};
export const whenReady = new Promise<void>((resolve) => {
  resolveReady = resolve;
});

export function becomeReady(): void {
  ready = true;
  resolveReady();
}

export function needsReady(what: string): void {
  if (!ready) throw new Error(`${what} cannot be used before the app is ready`);
}

export function onlyBeforeReady(what: string): void {
  if (ready) throw new Error(`${what} can only be used before the app is ready`);
}

/** The program's acts on the system, such as `['openExternal', address]`, for tests to read. */
export const did: unknown[][] = [];
export const note =
  (name: string) =>
  (...args: unknown[]): void => {
    did.push([name, ...args]);
  };

export const openWindows = new Set<{ close(): void; isDestroyed(): boolean }>();

/** Acts of the user and the system, for tests: a page of the program calls it as `standInDoes(name, …)`. */
export const acts: Record<string, (...args: never[]) => unknown> = {
  /** Reads what the program did, as plain data: a page is handed no live menu. */
  did: () => JSON.parse(JSON.stringify(did)) as unknown,
};

export interface PreventableEvent {
  defaultPrevented: boolean;
  preventDefault(): void;
}

/** An event as Electron's listeners get it first. */
export function newEvent<T extends object>(details?: T): PreventableEvent & T {
  const event = {
    ...details,
    defaultPrevented: false,
    preventDefault() {
      event.defaultPrevented = true;
    },
  } as PreventableEvent & T;
  return event;
}

/** Tells everyone, and answers whether nobody has prevented what would follow. */
export function asks(emitter: EventEmitter, name: string, ...args: unknown[]): boolean {
  const event = newEvent();
  emitter.emit(name, event, ...args);
  return !event.defaultPrevented;
}
