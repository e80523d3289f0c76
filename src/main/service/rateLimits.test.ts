import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { createRateLimits } from './rateLimits';

beforeEach(() => {
  stopTime();
  vi.spyOn(console, 'warn').mockReturnValue();
});

const wait = (retryAfter?: string) => new Headers(retryAfter === undefined ? {} : { 'retry-after': retryAfter });

test.each([
  ['30', 30],
  ['120', 60],
  ['0', 8],
  ['Wed, 04 Mar 2026 10:01:00 GMT', 8],
  [undefined, 8],
])('asked to wait %s, the program rests %i seconds', (retryAfter, seconds) => {
  const { noteRateLimited, rateBlocked } = createRateLimits();
  noteRateLimited(wait(retryAfter));
  vi.advanceTimersByTime(seconds * 1_000 - 1);
  expect([rateBlocked(), rateBlocked('constellation-guest')]).toEqual([true, false]);
  vi.advanceTimersByTime(1);
  expect(rateBlocked()).toBe(false);
});

test('the longer wait wins, also when the clock is set back', () => {
  const { noteRateLimited, rateBlocked } = createRateLimits();
  noteRateLimited(wait('30'));
  noteRateLimited(wait('5'));
  vi.setSystemTime('2026-03-01T10:00:00Z');
  vi.advanceTimersByTime(29_999);
  expect(rateBlocked()).toBe(true);
  vi.advanceTimersByTime(1);
  expect(rateBlocked()).toBe(false);
});

test('the warning says what the service allows and what the program asked in the last minute', () => {
  const { trackRequest, noteRateLimited, recentBreakdown } = createRateLimits();
  expect(recentBreakdown()).toBe('(none tracked)');
  trackRequest('/api/friends');
  vi.advanceTimersByTime(60_001);
  for (const path of ['/api/sync (pull)', '/api/users/12/skies?page=3', '/api/users/7/skies']) trackRequest(path);
  noteRateLimited(new Headers({ 'x-ratelimit-limit': '60', 'retry-after': '12' }));
  expect(console.warn).toHaveBeenCalledWith(
    [
      '[rate-limit] 429 hit (api) — server cap: limit=60 remaining=? retryAfter=12s',
      'client requests in the last 60s:',
      '2× /api/users/:id/skies   1× /api/sync (pull)',
    ].join('\n'),
  );
});
