import { onTestFinished, vi } from 'vitest';

const toFake = ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/** Stops every clock and timer at this instant; `vi.advanceTimersByTime` moves them on together. */
export function stopTime(at: string | number | Date = '2026-03-04T10:00:00Z'): void {
  vi.useFakeTimers({ now: new Date(at), toFake: [...toFake] });
}

/** The clock goes on as ever, and for the rest of the test `vi.advanceTimersByTimeAsync` can hurry it. */
export function ownTime(): void {
  vi.useFakeTimers({ toFake: [...toFake], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
}
