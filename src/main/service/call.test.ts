import { afterEach, expect, test, vi } from 'vitest';
import { reply, tooMany } from '../../../test/service/router';
import { connect, startService } from '../../../test/support/service';

const silenceWarnings = () => vi.spyOn(console, 'warn').mockReturnValue();
afterEach(() => {
  vi.unstubAllGlobals();
});

const PATH = '/api/friends';
const anyAnswer = { answer: reply(200, { ok: true }) };

test('a call brings address, token, types and the name of the program, and reads whatever comes back', async () => {
  const service = await startService();
  const session = service.people.signIn(service.people.ada);
  const { callService } = connect({ address: `${service.address}/` }, { session });
  service.fail('GET /api/friends', { answer: reply(200, { friends: [] }) });
  service.fail('PUT /api/friends', { answer: reply(422, { message: 'No.' }) });
  service.fail('DELETE /api/friends', { answer: reply(204) });

  const get = await callService({ path: PATH, timeoutMs: 5_000 });
  expect(get).toMatchObject({ kind: 'answer', ok: true, status: 200, body: { friends: [] } });
  const put = await callService({ method: 'PUT', path: PATH, body: { a: 1 }, timeoutMs: 5_000 });
  expect(put).toMatchObject({ kind: 'answer', ok: false, status: 422, body: { message: 'No.' } });
  const gone = await callService({ method: 'DELETE', path: PATH, timeoutMs: 5_000, as: 'nobody' });
  expect(gone).toMatchObject({ kind: 'answer', ok: true, status: 204, body: undefined });

  const [first, second, third] = service.received('GET /api/friends').concat(service.received('PUT /api/friends'));
  expect(first && Object.fromEntries(first.headers)).toMatchObject({
    accept: 'application/json',
    authorization: `Bearer ${session.token}`,
    'x-tovrin-client': 'tovrin-desktop/1.2.3',
  });
  expect(second?.headers.get('content-type')).toBe('application/json');
  expect(second?.body).toEqual({ a: 1 });
  expect(third).toBeUndefined();
  expect(service.received('DELETE /api/friends')[0]?.headers.has('authorization')).toBe(false);
});
