import type { DaySet } from '../../shared/progression/document';
import type { StreakFreeze } from '../../shared/progression/view';
import { clamp } from '../../shared/read';

/** Focus earns streak freezes in pairs: the first of each after two hours of the bank, the second after five. */
const FREEZE_1_SECONDS = 7200;
export const FREEZE_PAIR_SECONDS = 18_000;
export const FREEZE_MAX = 2;

interface Bank {
  readonly freezeBankSeconds: number;
}

/** The freezes that a bank has earned since it was opened. */
const floorFreezes = (bank: number): number =>
  2 * Math.floor(bank / FREEZE_PAIR_SECONDS) + (bank % FREEZE_PAIR_SECONDS >= FREEZE_1_SECONDS ? 1 : 0);

/** The bank that has earned so many. */
const freezeCumCost = (freezes: number): number =>
  Math.floor(freezes / 2) * FREEZE_PAIR_SECONDS + (freezes % 2) * FREEZE_1_SECONDS;

/** Each frozen day has spent one, for ever. */
export const availableFreezes = ({ freezeBankSeconds }: Bank, frozen: DaySet): number =>
  clamp(floorFreezes(freezeBankSeconds) - Object.keys(frozen).length, 0, FREEZE_MAX);

export function streakFreeze(document: Bank, frozen: DaySet): StreakFreeze {
  const bank = document.freezeBankSeconds;
  const available = availableFreezes(document, frozen);
  const freezes = { available, max: FREEZE_MAX, bankSeconds: bank };
  if (available === FREEZE_MAX) return { ...freezes, nextThreshold: null, progressPct: 100 };
  const earned = floorFreezes(bank);
  const base = freezeCumCost(earned);
  const next = freezeCumCost(earned + 1);
  return { ...freezes, nextThreshold: next, progressPct: clamp(((bank - base) / (next - base)) * 100, 0, 100) };
}
