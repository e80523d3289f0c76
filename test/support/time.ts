import { onTestFinished, vi } from 'vitest';

const toFake = ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/**
 * Stops every clock and timer at this instant, or at ten in the morning wherever the test runs; `vi.advanceTimersByTime`
 * moves them on together. They go on by themselves when the test has ended.
 */
export function stopTime(at: string | number | Date = new Date(2026, 2, 4, 10)): void {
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
