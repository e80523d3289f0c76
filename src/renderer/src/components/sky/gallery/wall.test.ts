import { beforeEach, expect, test, vi } from 'vitest';
import { beginScopeChange } from '../../../sync/scope';
import { aSky } from '../../../testing/skies';
import { keepDays, keepSkies, resetWall, settledWallTicket, togglePin, useWall, wallTicket } from './wall';

const sky = (showOnProfile: boolean) => ({ id: 7, category: 'duo' as const, showOnProfile });
function deferred() {
  let resolve = () => {};
  const promise = new Promise<void>((done) => {
    resolve = done;
  });
  return { promise, resolve };
}
const pin = () => useWall.getState().pins.get(7);
beforeEach(resetWall);

test('no read that began before a press on the eye turns it back', async () => {
  keepSkies(wallTicket(), [sky(false)]);
  const before = wallTicket();
  const sent = deferred();
  const toggled = togglePin(7, false, () => sent.promise);
  expect(pin()).toBe(true);
  keepSkies(wallTicket(), [sky(false)]);
  expect(pin()).toBe(true);
  sent.resolve();
  await toggled;
  keepSkies(before, [sky(false)]);
  expect(pin()).toBe(true);
  keepSkies(wallTicket(), [sky(false)]);
  expect(pin()).toBe(false);
});

test('an eye turns back when its choice was refused, and the last of several presses holds', async () => {
  const refuse = vi.fn(async () => Promise.reject(new Error('HTTP503::')));
  await expect(togglePin(7, false, refuse)).rejects.toThrow('HTTP503');
  expect(pin()).toBe(false);
  const sent: boolean[] = [];
  const send = async (on: boolean) => void sent.push(on);
  await Promise.all([togglePin(7, false, send), togglePin(7, false, send), togglePin(7, false, send)]);
  expect([sent, pin()]).toEqual([[true, false, true], true]);
});

test('nothing of one user hangs there for the next', async () => {
  const old = wallTicket();
  const late = deferred();
  const toggled = togglePin(7, false, () => late.promise);
  const settled = beginScopeChange();
  const next = settledWallTicket();
  settled();
  late.resolve();
  await toggled;
  expect([keepDays(old, [aSky('2026-03-07', 5)]), pin()]).toEqual([false, undefined]);
  const ticket = await next;
  expect(keepDays(ticket, [aSky('2026-03-08', 5)])).toBe(true);
  // An older answer that comes late is not newer.
  expect(keepDays({ ...ticket, at: ticket.at - 1 }, [])).toBe(false);
  expect(useWall.getState().days).toHaveLength(1);
});
