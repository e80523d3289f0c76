import { expect, onTestFinished, test, vi } from 'vitest';
import { createLocaleEcho } from './localeEcho';

test('a language that was sent a moment ago and comes back changes nothing; the account is asked when it is quiet', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const adopt = vi.fn();
  const ask = vi.fn(async () => 'fr');
  const echo = createLocaleEcho({ ask, adopt });
  echo.noteSent('de');
  await vi.advanceTimersByTimeAsync(10_000);
  echo.hear('de');
  await vi.advanceTimersByTimeAsync(20_000);
  expect([ask, adopt].map((called) => called.mock.calls.length)).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(adopt.mock.calls).toEqual([['fr']]);
  echo.hear('es');
  expect(adopt).toHaveBeenLastCalledWith('es');
});
