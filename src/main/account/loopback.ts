import { randomUUID } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { SignInFailure } from '../../shared/account';

/** What the browser came back with. */
export type Return = { code: string } | { failure: SignInFailure; message: string };

/** A listener on this machine that waits for the user's browser, once. */
export interface BrowserTrip {
  back: Promise<Return>;
  cancel(): void;
}

interface Parts {
  /** Sends the browser off; it comes back to `callback` and brings `state` along. */
  open(callback: string, state: string): void;
  /** What the browser shows when it is back. */
  page(succeeded: boolean): string;
}

export const CANCELLED = 'OAUTH_CANCELLED';

const LIMIT_MS = 5 * 60_000;
const REASON_MAX = 300;

/** Anything on this machine can call the listener: only who knows the state of this trip has come from it. */
export function startTrip({ open, page }: Parts): BrowserTrip {
  const state = randomUUID();
  let settle: (end: Return) => void = () => {};
  let over = false;
  const back = new Promise<Return>((resolve) => {
    settle = resolve;
  });
  function end(how: Return): void {
    over = true;
    settle(how);
    clearTimeout(limit);
    server.close();
  }
  const fail = (message: string): void => end({ failure: 'unknown', message });

  const host = (): string => `127.0.0.1:${(server.address() as AddressInfo | null)?.port}`;
  const server = createServer(({ url = '', headers }, response) => {
    const [path, query] = url.split('?', 2);
    if (over || path !== '/callback' || headers.host !== host()) {
      response.writeHead(404, { 'content-type': 'text/plain', connection: 'close' }).end('Not found');
      return;
    }
    const how = readReturn(new URLSearchParams(query), state);
    response
      .writeHead(200, { 'content-type': 'text/html; charset=utf-8', connection: 'close' })
      .end(page('code' in how));
    end(how);
  });
  server.on('error', ({ message }) => fail(message));
  server.listen(0, '127.0.0.1', () => {
    if (over) server.close();
    else open(`http://${host()}/callback`, state);
  });
  server.unref();
  const limit = setTimeout(() => fail('Sign-in timed out.'), LIMIT_MS).unref();

  return { back, cancel: () => fail(CANCELLED) };
}

function readReturn(query: URLSearchParams, state: string): Return {
  const code = query.get('code');
  const given = query.get('state');
  const reason = query.get('error') === 'oauth_failed' && plain(query.get('error_description') ?? '');
  // A trip that failed early may have lost its state; a reason signs nobody in.
  if (reason && (given === null || given === state)) return { failure: 'collision', message: reason };
  if (code && given === state) return { code };
  return { failure: 'unknown', message: 'Sign-in was cancelled or could not be verified.' };
}

/** Anybody may have written it: one line of text, and not a long one. */
const plain = (words: string): string =>
  words
    .replace(/[\p{C}\s]+/gu, ' ')
    .trim()
    .slice(0, REASON_MAX);
