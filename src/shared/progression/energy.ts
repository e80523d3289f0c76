import { clamp } from '../read';

export const ENERGY_DEPLETE_PER_MIN = 1.5;
export const ENERGY_RESTORE_PER_MIN = 4;
/** While nothing runs, unless the service names another rate. */
export const ENERGY_IDLE_PER_MIN = 2;

const MINUTE = 60_000;

export const clampEnergy = (energy: number): number => clamp(energy, 0, 100);

interface Totals {
  focusSeconds: number;
  breakSeconds: number;
}

/** An estimate from what a day holds, where its balance is not known. */
export function energyFromTotals({ focusSeconds, breakSeconds }: Totals): number {
  const afterFocus = Math.max(0, 100 - (focusSeconds / 60) * ENERGY_DEPLETE_PER_MIN);
  return clampEnergy(afterFocus + (breakSeconds / 60) * ENERGY_RESTORE_PER_MIN);
}

/** The minutes since `energyAt` in which the user was not busy. */
function idleMinutes(energyAt: number | undefined, now: number, busySince: number | null): number {
  if (energyAt === undefined) return 0;
  const end = busySince !== null && busySince < now ? busySince : now;
  return Math.max(0, (end - energyAt) / MINUTE);
}

export const restedEnergy = (
  energy: number,
  energyAt: number | undefined,
  now: number,
  busySince: number | null,
  perMin: number,
): number => clampEnergy(energy + idleMinutes(energyAt, now, busySince) * perMin);
