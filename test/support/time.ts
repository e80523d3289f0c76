import { vi } from 'vitest';

/** Stops every clock and timer at this instant; `vi.advanceTimersByTime` moves them on together. */
export function stopTime(at: string | number | Date = '2026-03-04T10:00:00Z'): void {
  vi.useFakeTimers({
    now: new Date(at),
    toFake: ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
  });
}
