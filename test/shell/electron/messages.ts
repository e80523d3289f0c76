import { EventEmitter } from 'node:events';

type Handler = (event: object, ...args: unknown[]) => unknown;

const handlers = new Map<string, Handler>();

export const ipcMain = Object.assign(new EventEmitter(), {
  handle(channel: string, handler: Handler) {
    if (handlers.has(channel)) throw new Error(`Attempted to register a second handler for '${channel}'`);
    handlers.set(channel, handler);
  },
});

export type Kind = 'invoke' | 'send' | 'sendSync';

/** Brings a page's message to the program, and answers what the page gets back. */
export async function receive(sender: { getURL(): string }, kind: Kind, channel: string, args: unknown[]) {
  const event = { sender, senderFrame: { url: sender.getURL(), parent: null }, returnValue: undefined as unknown };
  if (kind !== 'invoke') {
    ipcMain.emit(channel, event, ...args);
    return { value: structuredClone(event.returnValue) };
  }
  const handler = handlers.get(channel);
  if (!handler) return { error: `No handler registered for '${channel}'` };
  try {
    return { value: structuredClone(await handler(event, ...args)) };
  } catch (error) {
    return { error: String(error) };
  }
}

interface Page {
  standIn(kind: Kind, channel: string, args: unknown[]): Promise<{ value?: unknown; error?: string }>;
  standInHears(channel: string, args: unknown[]): void;
}

/** The program's preload script, as the function that its text is wrapped in. */
type Preload = (require: (name: string) => unknown, process: object, module: object, exports: object) => void;

/**
 * Runs in the page, before its own scripts: gives the preload script what Electron gives it in a sandbox. Nothing from outside
 * this function is there.
 */
function runPreload(preload: Preload, process: object): void {
  const page = window as unknown as Page;
  if (window.top !== window || location.protocol === 'about:') return;
  const listeners = new Map<string, ((event: object, ...args: unknown[]) => void)[]>();
  page.standInHears = (channel, args) => {
    for (const listener of listeners.get(channel) ?? []) listener({}, ...args);
  };
  let sent = 0;
  const say = (kind: Kind, channel: string, args: unknown[]) => {
    // Without a copy of everything nothing is sent.
    const copies = structuredClone(args);
    sent += 1;
    return page.standIn(kind, channel, copies);
  };
  const ipcRenderer = {
    on(channel: string, listener: () => void) {
      listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);
    },
    async invoke(channel: string, ...args: unknown[]) {
      const { value, error } = await say('invoke', channel, args);
      if (error) throw new Error(`Error invoking remote method '${channel}': ${error}`);
      return value;
    },
    send: (channel: string, ...args: unknown[]) => void say('send', channel, args),
    sendSync(channel: string, ...args: unknown[]) {
      const call = new XMLHttpRequest();
      call.open('POST', '/stand-in', false);
      call.send(JSON.stringify([sent, channel, structuredClone(args)]));
      return JSON.parse(call.responseText).value;
    },
  };
  const freeze = <T>(value: T): T => {
    if (typeof value !== 'object' || value === null) return value;
    for (const part of Object.values(value)) freeze(part);
    return Object.freeze(value);
  };
  const contextBridge = {
    exposeInMainWorld(name: string, value: unknown) {
      if (name in window) throw new Error('Cannot bind an API on top of an existing property on the window object');
      Object.defineProperty(window, name, { value: freeze(value), enumerable: true });
    },
  };
  const require = (name: string) => {
    if (name !== 'electron') throw new Error(`module not found: ${name}`);
    return { ipcRenderer, contextBridge };
  };
  preload(require, process, { exports: {} }, {});
}

/** A page's policy allows no script that is made of text while it runs, so this is one text. */
export const preloadScript = (source: string, process: object): string =>
  `(${runPreload})(function (require, process, module, exports) {${source}\n}, ${JSON.stringify(process)})`;
