import { isNumber } from '../read';

/** The longest focus block that counts, while the service has named no other. */
export const DEFAULT_MAX_BLOCK_MINUTES = 180;
const MIN_MAX_BLOCK_MINUTES = 1;
const MAX_MAX_BLOCK_MINUTES = 1440;

/** Whole minutes; null for anything that is no limit. */
export function sanitizeMaxBlockMinutes(value: unknown): number | null {
  const minutes = isNumber(value) ? Math.round(value) : 0;
  return minutes >= MIN_MAX_BLOCK_MINUTES && minutes <= MAX_MAX_BLOCK_MINUTES ? minutes : null;
}

const blockCapSeconds = (maxBlockMinutes: unknown): number =>
  (sanitizeMaxBlockMinutes(maxBlockMinutes) ?? DEFAULT_MAX_BLOCK_MINUTES) * 60;

export const clampBlockSeconds = (seconds: number, maxBlockMinutes: unknown): number =>
  Math.min(seconds, blockCapSeconds(maxBlockMinutes));
