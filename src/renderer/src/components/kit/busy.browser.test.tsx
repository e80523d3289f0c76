import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { beginScopeChange } from '../../sync/scope';
import { useBusy } from './useBusy';

/** An operation that ends when the test says so. */
function operation() {
  let settle = (_: Promise<string>) => {};
  const ends = new Promise<string>((resolve) => {
    settle = resolve;
  });
  return {
    start: vi.fn(() => ends),
    end: (answer: string) => settle(Promise.resolve(answer)),
    fail: (error: string) => settle(Promise.reject(error)),
  };
}

test('one thing at a time is done or refused; nobody hears what the user before them has asked for', async () => {
  const { result } = await renderHook(() => useBusy());
  const state = () => [result.current.busy, result.current.error];
  const [done, refused] = [vi.fn(), vi.fn()];
  const press = ({ start }: ReturnType<typeof operation>) => result.current.run(start, done, refused);
  const [first, second, third] = [operation(), operation(), operation()];

  const pressed = press(first);
  expect(await press(second)).toBe(false);
  expect(second.start).not.toHaveBeenCalled();
  await expect.poll(state).toEqual([true, undefined]);
  first.fail('No');
  expect(await pressed).toBe(false);
  await expect.poll(state).toEqual([false, 'No']);

  const again = press(second);
  await expect.poll(state).toEqual([true, undefined]);
  second.end('Yes');
  expect(await again).toBe(true);

  const late = press(third);
  beginScopeChange()();
  third.fail('Late');
  expect(await late).toBe(false);
  await expect.poll(state).toEqual([false, undefined]);
  expect([done.mock.calls, refused.mock.calls]).toEqual([[['Yes']], [['No']]]);
});
