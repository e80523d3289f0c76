/*
 * Plays a provider sign-in from end to end, with fetch standing in for the user's browser. `start`
 * asks for the sign-in and leaves its promise pending as `signingIn`, then reads the callback
 * address and the state out of the address that the device opened. Each test lets the browser come
 * back in its own way, cancels, or lets time run out, and awaits `signingIn` only after that,
 * because nothing else settles it.
 */
import { once } from 'node:events';
import { get, type IncomingMessage } from 'node:http';
import { afterEach, expect, test, vi } from 'vitest';
import { reply } from '../../../test/service/router';
import { startDevice } from '../../../test/support/account';
import { startService } from '../../../test/support/service';
import { stopTime } from '../../../test/support/time';

afterEach(() => vi.useRealTimers());

const UNVERIFIED = 'Sign-in was cancelled or could not be verified.';

/** The user has chosen a provider, and the browser is on its way. */
async function start() {
  const service = await startService();
  const device = startDevice(service);
  // Not awaited, since it settles only when the trip ends. It is returned inside an object for the
  // same reason: an async function that returned the bare promise would wait for it.
  const signingIn = device.ask('signInWithProvider', 'google');
  // A rejection makes `waitFor` try again, so this waits until the device has opened an address.
  const browser = new URL(await vi.waitFor(() => device.opened[0] ?? Promise.reject()));
  const callback = String(browser.searchParams.get('callback'));
  const state = String(browser.searchParams.get('state'));
  /** Comes back with this query. */
  const comeBack = (query: object) => fetch(`${callback}?${new URLSearchParams({ ...query })}`);
  return { service, ...device, signingIn, browser, callback, state, comeBack };
}

test('the browser brings a code back, which signs in, and then nobody listens any more', async () => {
  const { service, ask, signingIn, browser, callback } = await start();
  expect(await ask('providers')).toEqual({ google: true, apple: true });
  // The callback is percent-encoded because it travels as a query value. The text stops after the
  // colon, as the port is not known beforehand.
  expect(browser.href).toContain(`${service.address}/desktop/auth/google/start?callback=http%3A%2F%2F127.0.0.1%3A`);
  expect(browser.searchParams.get('accepted')).toBe('1');
  const page = await fetch(browser);
  expect(page.headers.get('content-type')).toBe('text/html; charset=utf-8');
  expect(await page.text()).toContain('<h1>You&#39;re signed in</h1>');
  expect(await signingIn).toMatchObject({
    ok: true,
    message: 'Signed in.',
    account: { email: service.people.ada.email },
  });
  // `fetch` rejects only when no answer comes at all; a listener that still said 404 would fail
  // here.
  await expect(fetch(callback)).rejects.toThrow();
});

test('whoever calls another path, or under another name, is no browser that comes back', async () => {
  const { signingIn, browser, callback, state } = await start();
  expect(await fetch(new URL(`/?code=1&state=${state}`, callback)).then((answer) => answer.text())).toBe('Not found');
  const request = get(`${callback}?code=1&state=${state}`, { headers: { host: 'evil.example' } });
  const [foreign]: IncomingMessage[] = await once(request, 'response');
  expect(foreign?.statusCode).toBe(404);
  // The two strangers, though they knew the state, have not used up the trip: the real browser
  // still completes it.
  await fetch(browser);
  expect(await signingIn).toMatchObject({ ok: true });
});

test.each<[string, (state: string) => object, string, string]>([
  ['another state', () => ({ code: '1', state: 'x' }), 'unknown', UNVERIFIED],
  ['no code', (state) => ({ state }), 'unknown', UNVERIFIED],
  ['a reason', (state) => ({ error: 'oauth_failed', error_description: 'Taken.', state }), 'collision', 'Taken.'],
  [
    'a reason and no state',
    () => ({ error: 'oauth_failed', error_description: ' No\u202E\nroom ' }),
    'collision',
    'No room',
  ],
  [
    'a long reason',
    () => ({ error: 'oauth_failed', error_description: 'x'.repeat(999) }),
    'collision',
    'x'.repeat(300),
  ],
  ['no state', () => ({ code: '1' }), 'unknown', UNVERIFIED],
  [
    'a reason from another trip',
    () => ({ error: 'oauth_failed', error_description: 'Call us!', state: 'x' }),
    'unknown',
    UNVERIFIED,
  ],
  ['a code that the service refuses', (state) => ({ code: '1', state }), 'server', 'This sign-in is no longer valid.'],
])('a browser that comes back with %s signs nobody in', async (_, query, code, message) => {
  const { signingIn, state, comeBack } = await start();
  const page = await (await comeBack(query(state))).text();
  expect(page).toContain('You can close this tab');
  // The page is chosen by the query alone, before the service has judged the code, so the refused
  // code still gets the title of a success.
  expect(page.includes('signed in')).toBe(code === 'server');
  expect(await signingIn).toMatchObject({ ok: false, code, message, account: { signedIn: false } });
});

test.each([
  ['the service has the code', 'POST /api/auth/desktop/exchange'],
  ['the token is there', 'GET /api/me'],
] as const)('whoever cancels while %s is signed in nowhere', async (_, path) => {
  const { service, ask, signingIn, browser } = await start();
  // Held before the browser sets out, so that the cancelling surely falls while this request is
  // open. In the first row no token is known yet, and `arrive` takes it back once it comes; in the
  // second, `cancel` already has it.
  const letGo = service.hold(path);
  await fetch(browser);
  await vi.waitFor(() => expect(service.received(path)).toHaveLength(1));
  await ask('cancelOauth');
  letGo();
  expect(await signingIn).toMatchObject({ ok: false, code: 'unknown', account: { signedIn: false } });
  await vi.waitFor(() => expect(service.people.sessions.size).toBe(0));
});

test('whoever has cancelled before the page heard of the sign-in is signed out, and nobody after them', async () => {
  const { service, ask, signingIn, browser } = await start();
  await fetch(browser);
  await signingIn;
  await ask('cancelOauth');
  expect(await ask('get')).toMatchObject({ signedIn: false });
  const { ben } = service.people;
  await ask('signIn', ben.email, ben.password);
  // The last trip is still Ada's, so this can only take back her token and must leave Ben's
  // session alone.
  await ask('cancelOauth');
  expect(await ask('get')).toMatchObject({ signedIn: true, email: ben.email });
});

test('a trip ends when it is cancelled, when another begins, and after five minutes', async () => {
  // Stopped before the trip begins, so that its five-minute timer runs on the clock that is moved
  // by hand below.
  stopTime();
  const { ask, signingIn, service } = await start();
  const second = ask('signInWithProvider', 'apple');
  expect(await signingIn).toMatchObject({ code: 'unknown', message: 'OAUTH_CANCELLED' });
  await ask('cancelOauth');
  expect(await second).toMatchObject({ message: 'OAUTH_CANCELLED' });
  const third = ask('signInWithProvider', 'apple');
  vi.advanceTimersByTime(5 * 60_000);
  expect(await third).toMatchObject({ code: 'unknown', message: 'Sign-in timed out.' });

  // The body claims Google, but an answer that is not ok is read as an empty one, so both come out
  // false.
  service.fail('GET /api/auth/providers', { answer: reply(500, { google: true }) });
  expect(await ask('providers')).toEqual({ google: false, apple: false });
});
