import type { ProgressionDay } from '../../shared/progression/document';
import {
  clampEnergy,
  ENERGY_DEPLETE_PER_MIN,
  ENERGY_RESTORE_PER_MIN,
  energyFromTotals,
  restedEnergy,
} from '../../shared/progression/energy';
import type { EnergyNow } from '../../shared/progression/view';
import { own } from '../../shared/read';
import type { ProgressionDocument } from './document';
import type { Growth, Instant } from './growth';

type Battery = Pick<ProgressionDay, 'energy' | 'energyAt'>;

const restedNow = (energy: number, energyAt: number | undefined, { now, busySince, idlePerMin }: Instant): number =>
  restedEnergy(energy, energyAt, now, busySince, idlePerMin);

/** Books the rest since the last event, then this one; answers the balance between the two. */
function changeEnergy(growth: Growth, amount: number): number {
  const today = growth.day();
  const settled = restedNow(today.energy ?? 100, today.energyAt, growth);
  today.energy = clampEnergy(settled + amount);
  today.energyAt = growth.now;
  return settled;
}

/** Focus costs energy; focus that is taken back, as a negative number, gives it back. */
export function drainEnergy(growth: Growth, focusSeconds: number, begun = growth.now): void {
  // The timer may have stopped by now, but that time was no rest, with the pauses in it.
  const busySince = Math.min(growth.busySince ?? growth.now, begun);
  changeEnergy({ ...growth, busySince }, (-focusSeconds / 60) * ENERGY_DEPLETE_PER_MIN);
}

export function restoreEnergy(growth: Growth, minutes: number): void {
  const before = changeEnergy(growth, minutes * ENERGY_RESTORE_PER_MIN);
  if (before < 100 && growth.day().energy === 100) growth.tell({ type: 'energyFull' });
}

export function energyNow({ days }: Pick<ProgressionDocument, 'days'>, instant: Instant): EnergyNow {
  const today = own(days, instant.today);
  const energy = today ? restedNow(today.energy ?? energyFromTotals(today), today.energyAt, instant) : 100;
  return {
    energy: Math.round(energy),
    energyAt: instant.now,
    energyIdlePerMin: instant.idlePerMin,
    energyBusySince: instant.busySince,
  };
}

/** Of the balances that two devices know for a day, the one that was settled last; of two at the same time the lower. */
export function pickEnergy(local: Battery, remote: Battery): Battery {
  const at = ({ energyAt }: Battery): number => energyAt ?? Number.NEGATIVE_INFINITY;
  const isLater = at(remote) === at(local) ? Number(remote.energy) < Number(local.energy) : at(remote) > at(local);
  const taken = local.energy === undefined || (remote.energy !== undefined && isLater) ? remote : local;
  return { energy: taken.energy, energyAt: taken.energyAt };
}
