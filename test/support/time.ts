import { onTestFinished, vi } from 'vitest';

const toFake = ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/**
 * Stops every clock and timer at this instant, until the test has ended; `vi.advanceTimersByTime` moves them on together. A
 * test of whole days on Node is given a `new Date(2026, 2, 4, 9)`, which is a morning wherever it runs.
 */
export function stopTime(at: string | number | Date = '2026-03-04T10:00:00Z'): void {
  vi.useFakeTimers({ now: new Date(at), toFake: [...toFake] });
  onTestFinished(() => void vi.useRealTimers());
}

/**
 * For tests that count in single milliseconds. By itself, each look of `expect.poll` and its like moves a stopped clock on by
 * 50, and a busy machine takes many looks. Before the clock is moved, `drawn` lets the page set the timers that are due.
 */
export function keepTimeStill(): void {
  vi.spyOn(vi, 'isFakeTimers').mockReturnValue(false);
}

/** The clock goes on as ever, and for the rest of the test `vi.advanceTimersByTimeAsync` can hurry it. */
export function ownTime(): void {
  vi.useFakeTimers({ toFake: [...toFake], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
}
