import { DAY_GROWING, DAY_TWINS, type ProgressionDay } from '../../../shared/progression/document';
import { mergePair, pairOf, setPair } from '../counters';
import { blankDay } from '../document';
import { pickEnergy } from '../energy';

const { energy: _, ...NOTHING_DONE } = blankDay();

/** One day as two devices know it, or only the other one. */
export function mergeDay(
  local: Readonly<ProgressionDay> = NOTHING_DONE,
  remote: Readonly<ProgressionDay>,
): ProgressionDay {
  const day: ProgressionDay = { ...NOTHING_DONE };
  for (const counter of Object.keys(DAY_TWINS) as (keyof typeof DAY_TWINS)[]) {
    setPair(day, counter, mergePair(pairOf(local, counter), pairOf(remote, counter)));
  }
  for (const counter of DAY_GROWING) day[counter] = Math.max(local[counter], remote[counter]);
  const { energy, energyAt } = pickEnergy(local, remote);
  if (energy !== undefined) day.energy = energy;
  if (energyAt !== undefined) day.energyAt = energyAt;
  return day;
}
