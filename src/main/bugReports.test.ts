/*
 * Sends bug reports through the handler to a started test service, then checks both what the
 * service stored and what the handler answered. The steps share one connection and one service, so
 * the count at the end covers them all.
 */
import { expect, test, vi } from 'vitest';
import { reply } from '../../test/service/router';
import { connect, startService } from '../../test/support/service';
import type { Sender } from '../shell/contract';
import { bugReportHandlers } from './bugReports';

const MEGABYTE = 1024 * 1024;

test('a report arrives with its pictures, which get the time that they need', async () => {
  const service = await startService();
  const { ada } = service.people;
  const connection = connect(service, { session: service.people.signIn(ada) });
  const { submit } = bugReportHandlers(connection);
  const send = (files: unknown, message = 'It froze.') =>
    submit([{ message, files, appVersion: '1.2.3' }], {} as Sender);
  const timeout = vi.spyOn(AbortSignal, 'timeout');

  const pictures = [1, 2].map((at) => ({
    name: `${at}.png`,
    type: 'image/png',
    data: new Uint8Array(MEGABYTE).fill(at),
  }));
  // The entry with text for data and the `null` are left out, and the report still goes through
  // with two pictures.
  expect(await send([...pictures, { name: 'x', data: 'no bytes' }, null])).toBe(true);
  expect(timeout.mock.lastCall?.[0]).toBeGreaterThan(30_000);
  const [report] = service.account.bugReports;
  expect(report).toMatchObject({ person: ada, message: 'It froze.', version: '1.2.3' });
  expect(report?.pictures.map(({ name, type, size }) => [name, type, size])).toEqual([
    ['1.png', 'image/png', MEGABYTE],
    ['2.png', 'image/png', MEGABYTE],
  ]);
  // Each picture is filled with its own number, so a 2 here shows that the second one kept its
  // bytes and its place.
  expect(new Uint8Array((await report?.pictures[1]?.arrayBuffer()) ?? new ArrayBuffer())[5]).toBe(2);

  expect(await send([], ' ')).toBe(false);
  service.program.judge({ status: 'unsupported' });
  expect(await send(undefined)).toBe(true);
  service.fail('POST /api/bug-reports', { answer: reply(500) });
  expect(await send([])).toBe(false);
  connection.held.token = null;
  expect(await send([])).toBe(false);
  // The two are the first report and the one without files; the others answered false.
  expect(service.account.bugReports).toHaveLength(2);
});
