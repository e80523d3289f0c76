const STEPS_MS = [2_000, 4_000, 8_000, 16_000, 30_000, 60_000];
const CAP_MS = 5 * 60_000;

/** How long to wait after a failure of the network, the first being attempt 0; the service may ask for more. */
export function retryDelayMs(attempt: number, retryAfterMs = 0): number {
  const step = STEPS_MS[Math.min(Math.max(attempt, 0), STEPS_MS.length - 1)] as number;
  return Math.min(Math.max(step, retryAfterMs), CAP_MS);
}
