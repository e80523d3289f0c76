import { randomUUID } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

/** A listener on this machine that waits for the user's browser, once. */
export interface BrowserTrip<Back> {
  back: Promise<Back>;
  cancel(): void;
}

interface Parts<Back> {
  /** Sends the browser off; it comes back to `callback` and brings `state` along, where somebody hands that on. */
  open(callback: string, state: string): void;
  /** Reads the result that the browser has brought back. */
  read(query: URLSearchParams, state: string): Back;
  /** The result when the browser does not come back. */
  ended(why: 'timeout' | 'cancelled' | 'failed', message: string): Back;
  /** The page that the browser shows when it is back. */
  page(back: Back): string;
}

const LIMIT_MS = 5 * 60_000;

export function startTrip<Back>({ open, read, ended, page }: Parts<Back>): BrowserTrip<Back> {
  const state = randomUUID();
  let settle: (end: Back) => void = () => {};
  let over = false;
  const back = new Promise<Back>((resolve) => {
    settle = resolve;
  });
  function end(how: Back): void {
    over = true;
    settle(how);
    clearTimeout(limit);
    server.close();
  }

  const host = (): string => `127.0.0.1:${(server.address() as AddressInfo | null)?.port}`;
  const server = createServer(({ url = '', headers }, response) => {
    const [path, query] = url.split('?', 2);
    if (over || path !== '/callback' || headers.host !== host()) {
      response.writeHead(404, { 'content-type': 'text/plain', connection: 'close' }).end('Not found');
      return;
    }
    const how = read(new URLSearchParams(query), state);
    response.writeHead(200, { 'content-type': 'text/html; charset=utf-8', connection: 'close' }).end(page(how));
    end(how);
  });
  server.on('error', ({ message }) => end(ended('failed', message)));
  server.listen(0, '127.0.0.1', () => {
    if (over) server.close();
    else open(`http://${host()}/callback`, state);
  });
  server.unref();
  const limit = setTimeout(() => end(ended('timeout', '')), LIMIT_MS).unref();

  return { back, cancel: () => end(ended('cancelled', '')) };
}
