/*
 * Sends calls to a test service that can be told to refuse, stall, cut the line or answer with a
 * page from in between, and checks the outcome each call resolves to. An outcome is an answer with
 * its status, no answer with a reason and whether the call was sent, signed out, or cooling down.
 * `start` signs Ada in and sets one fault. Its `held` lets a test swap the token or `fetch`
 * afterwards, and `told` collects what was announced.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Fault, pageInBetween } from '../../../test/service/faults';
import { reply, tooMany } from '../../../test/service/router';
import { connect, startService } from '../../../test/support/service';
import type { ServiceCall } from './contract';

const PATH = '/api/friends';
/**
 * It names no method and goes out as a GET, which is what the fault in `start` is set for.
 */
const get: ServiceCall = { path: PATH, timeoutMs: 5_000 };

beforeEach(() => {
  // Keeps the expected warnings of failing calls out of the test output.
  vi.spyOn(console, 'warn').mockReturnValue();
});

/** Somebody is signed in, and `GET /api/friends` answers. */
async function start(fault: Fault = { answer: reply(200, { friends: [] }) }) {
  const service = await startService();
  const session = service.people.signIn(service.people.ada);
  service.fail('GET /api/friends', fault);
  return { service, session, ...connect(service, { session }) };
}

test('a call brings the token, its types and the name of the program', async () => {
  const { service, session, callService } = await start();
  await callService({
    method: 'PUT',
    path: PATH,
    body: { a: 1 },
    timeoutMs: 5_000,
    headers: { 'X-Tovrin-Device': 'd' },
  });
  // No method is given here; the body alone makes it a POST. The token in `as` takes the place of
  // the session's.
  await callService({ path: PATH, body: new FormData(), timeoutMs: 5_000, as: { token: 'another' } });
  await callService({ ...get, as: 'nobody' });
  const [put, post, anonymous] = service.received();
  // Headers list their names in lower case, so the expected keys are written that way whatever
  // case the call used.
  expect(Object.fromEntries(put?.headers ?? [])).toMatchObject({
    accept: 'application/json',
    'content-type': 'application/json',
    authorization: `Bearer ${session.token}`,
    'x-tovrin-client': 'tovrin-desktop/1.2.3',
    'x-tovrin-device': 'd',
  });
  expect(put?.body).toEqual({ a: 1 });
  expect(post).toMatchObject({ method: 'POST', body: expect.any(FormData) });
  expect(post?.headers.get('authorization')).toBe('Bearer another');
  expect(anonymous?.headers.has('authorization')).toBe(false);
});

test.each([
  ['a success', reply(200, { friends: [] }), { ok: true, status: 200, body: { friends: [] } }],
  ['a refusal', reply(422, { message: 'No.' }), { ok: false, status: 422, body: { message: 'No.' } }],
  ['nothing more to say', reply(204), { ok: true, status: 204, body: undefined }],
  ['what is too long for the web server', pageInBetween(413), { ok: false, status: 413, body: undefined }],
  ['a service that is out of order', pageInBetween(502), { ok: false, status: 502, body: undefined }],
])('reads %s', async (_, answer, outcome) => {
  const { callService } = await start({ answer });
  // An error page with 413 or 502 still counts as an answer, without a body. With the statuses of
  // the test on pages from in between, such a page counts as no answer.
  expect(await callService(get)).toMatchObject({ kind: 'answer', ...outcome });
});

test('a file comes in pieces, and whoever waits hears of them', async () => {
  // Large enough to arrive in more than one piece, which the last line of this test relies on.
  const file = Buffer.alloc(300_000, 7);
  const { callService } = await start({ answer: reply(200, file) });
  const heard: number[][] = [];
  const download = (...progress: number[]) => void heard.push(progress);
  const outcome = await callService({ ...get, download });
  // With `download` the body is a list of pieces that must be joined in order. The check of `kind`
  // comes first because other outcomes have no body.
  expect(outcome.kind === 'answer' && file.equals(Buffer.concat(outcome.body as Uint8Array[]))).toBe(true);
  // The last report has both numbers at the full 300,000 bytes.
  expect(heard.at(-1)).toEqual([file.length, file.length]);
  expect(heard.length).toBeGreaterThan(1);
});

test.each([200, 403, 404, 407] as const)('a page with %i comes from somebody in between', async (status) => {
  const { callService, told } = await start({ answer: pageInBetween(status) });
  // Both ways of reading the body must notice the page: as a plain answer and as a download.
  for (const call of [get, { ...get, download() {} }]) {
    expect(await callService(call)).toMatchObject({ kind: 'no-answer', why: 'unknown', sent: true });
  }
  // Two calls failed, yet it was told once.
  expect(told).toEqual([['net:server-unreachable', 'unknown']]);
});

test('signed out, only what anybody may ask is sent', async () => {
  const { service, held, callService } = await start();
  held.token = null;
  expect(await callService(get)).toEqual({ kind: 'signed-out' });
  expect(await callService({ ...get, as: 'anybody' })).toMatchObject({ kind: 'answer' });
  // The call refused as signed out never reached the service; the one request is that of
  // `anybody`.
  expect(service.received()).toHaveLength(1);
});

test.each<[string, Fault, object]>([
  ['before it was read', { cut: 'before-reading' }, { why: 'server', status: null }],
  ['before the answer', { cut: 'before-answering' }, { why: 'server', status: null }],
  ['in the middle of a success', { answer: reply(200, { long: 'text' }), cut: 'while-answering' }, { status: 200 }],
  ['in the middle of a refusal', { answer: reply(403, { message: 'No.' }), cut: 'while-answering' }, { status: 403 }],
  ['by the time-out', { delayMs: 2_000 }, { why: 'timeout', status: null }],
])('a call that is cut off %s may have arrived', async (_, fault, outcome) => {
  const { callService, told } = await start(fault);
  // The short limit is for the delayed fault alone: 100 ms against an answer after 2,000. The cut
  // calls get 5 seconds, so that a slow run is not taken for a time-out.
  expect(await callService({ ...get, timeoutMs: fault.delayMs ? 100 : 5_000 })).toMatchObject({
    kind: 'no-answer',
    sent: true,
    ...outcome,
  });
  expect(told.map(([channel]) => channel)).toEqual(['net:server-unreachable']);
});

test('a call that found nobody never left', async () => {
  const { service, callService } = await start();
  // Nobody listens any more, so the connection itself fails and `sent` is false, unlike a line cut
  // after it was made.
  await service.close();
  expect(await callService(get)).toMatchObject({ kind: 'no-answer', why: 'server', sent: false });
});

// The message alone decides here. A failure to connect means the call never left, while a
// connection that was reset may already have carried it, so `sent` is true.
test.each([
  ['net::ERR_INTERNET_DISCONNECTED', 'offline', false],
  ['net::ERR_NAME_NOT_RESOLVED', 'offline', false],
  ['net::ERR_CONNECTION_REFUSED', 'server', false],
  ['net::ERR_PROXY_CONNECTION_FAILED', 'unknown', false],
  ['net::ERR_CONNECTION_RESET', 'server', true],
])('a browser engine says %s', async (message, why, sent) => {
  const { held, callService } = await start();
  held.fetch = () => Promise.reject(new Error(message));
  expect(await callService(get)).toMatchObject({ kind: 'no-answer', why, sent });
});

test('a time-out is known by its signal, whatever the error is called', async () => {
  const { held, callService } = await start();
  held.fetch = (_input, init) =>
    new Promise((_resolve, reject) => {
      // The promise settles only on the abort, and with an `AbortError`, not a `TimeoutError`. The
      // reason can therefore not come from the error's name.
      init?.signal?.addEventListener('abort', () =>
        reject(new DOMException('The operation was aborted', 'AbortError')),
      );
    });
  expect(await callService({ ...get, timeoutMs: 20 })).toMatchObject({ why: 'timeout', sent: true });
});

test('after "too many requests" the calls of that kind rest, the others go on', async () => {
  const { service, callService } = await start({ answer: tooMany({ retryAfter: 30 }) });
  const social: ServiceCall = { ...get, cooldown: 'api' };
  // Account and sync calls neither start a pause nor heed it.
  expect(await callService(get)).toMatchObject({ status: 429 });
  expect(await callService(social)).toMatchObject({ status: 429 });
  // The 429 before it began the pause for `api`, so this call ends without a request.
  expect(await callService(social)).toEqual({ kind: 'cooling-down' });
  // Another kind has its own pause: this call still goes out and gets its own 429.
  expect(await callService({ ...get, cooldown: 'constellation-guest' })).toMatchObject({ status: 429 });
  expect(await callService(get)).toMatchObject({ status: 429 });
  // Five calls were made, and the one that was cooling down is missing here.
  expect(service.received()).toHaveLength(4);
});

test('a 429 with a reason refuses a rule and starts no pause', async () => {
  const { callService } = await start({ answer: tooMany({ reason: 'cheer_limit', retryAfter: 30 }) });
  const social: ServiceCall = { ...get, cooldown: 'api' };
  await callService(social);
  // The wait of 30 is the same as in the test before, but the `reason` makes the difference: the
  // second call is sent and answered, not held back as cooling down.
  expect(await callService(social)).toMatchObject({ status: 429, body: { reason: 'cheer_limit' } });
});
