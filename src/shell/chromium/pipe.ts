import type { Readable, Writable } from 'node:stream';

/** A conversation with the browser, or with one page or worker in it, in the words of the DevTools protocol. */
export interface Session {
  /** Fails when the browser refuses the command or the page is gone. */
  send<T = unknown>(method: string, params?: object): Promise<T>;
  /** For commands whose only failure is that the page has gone meanwhile. */
  tell(method: string, params?: object): void;
  on<T>(method: string, listener: (params: T) => void): void;
}

export interface BrowserSession extends Session {
  attach(targetId: string): Promise<Session>;
}

interface Message {
  id?: number;
  sessionId?: string;
  method: string;
  params: unknown;
  result?: unknown;
  error?: { message: string };
}

/** The protocol over the browser's own pipe: JSON messages that end with a zero byte. */
export function talk(input: Writable, output: Readable): BrowserSession {
  const calls = new Map<number, { method: string; resolve: (result: never) => void; reject: (error: Error) => void }>();
  const listeners = new Map<string, Map<string, (params: never) => void>>();
  let lastId = 0;
  let unfinished: Buffer[] = [];

  output.on('data', (chunk: Buffer) => {
    let start = 0;
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      unfinished.push(chunk.subarray(start, end));
      const message = JSON.parse(Buffer.concat(unfinished).toString()) as Message;
      unfinished = [];
      start = end + 1;
      take(message);
    }
    unfinished.push(chunk.subarray(start));
  });
  // The browser's end is noticed by its process; nobody reads anything that is still written then.
  input.on('error', () => {});

  function take({ id, sessionId, method, params, result, error }: Message) {
    if (id === undefined) return listeners.get(sessionId ?? '')?.get(method)?.(params as never);
    const call = calls.get(id);
    calls.delete(id);
    if (error) call?.reject(new Error(`${call.method}: ${error.message}`));
    else call?.resolve(result as never);
  }

  const session = (sessionId?: string): Session => {
    const own = new Map<string, (params: never) => void>();
    listeners.set(sessionId ?? '', own);
    const send: Session['send'] = (method, params = {}) =>
      new Promise((resolve, reject) => {
        lastId += 1;
        calls.set(lastId, { method, resolve, reject });
        input.write(`${JSON.stringify({ id: lastId, method, params, sessionId })}\0`);
      });
    return {
      send,
      tell: (method, params) => void send(method, params).catch(() => {}),
      on: (method, listener) => own.set(method, listener),
    };
  };

  const browser = session();
  browser.on<{ sessionId: string }>('Target.detachedFromTarget', ({ sessionId }) => listeners.delete(sessionId));
  return {
    ...browser,
    async attach(targetId) {
      const { sessionId } = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
        targetId,
        flatten: true,
      });
      return session(sessionId);
    },
  };
}
