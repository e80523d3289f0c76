import { onTestFinished, vi } from 'vitest';

const toFake = ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/**
 * Stops every clock and timer at this instant, or at ten in the morning wherever the test runs; `vi.advanceTimersByTime`
 * moves them on together.
 */
export function stopTime(at: string | number | Date = new Date(2026, 2, 4, 10)): void {
  vi.useFakeTimers({ now: new Date(at), toFake: [...toFake] });
}

/** The clock goes on as ever, and for the rest of the test `vi.advanceTimersByTimeAsync` can hurry it. */
export function ownTime(): void {
  vi.useFakeTimers({ toFake: [...toFake], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
}
