import { addDays, type Day } from '../../shared/days';
import type { SyncedProgression } from '../../shared/progression/document';
import { LAST_LADDER_LEVEL } from '../../shared/progression/journey';
import { own } from '../../shared/read';
import { grantXp } from './experience';
import type { Growth } from './growth';
import { overallLevel } from './levels';

const BOND_RAMP_BASE = 3;
const BOND_RAMP_COEFF = 15.3;
const JOURNEY_BOND_BASE = 8;
const JOURNEY_BOND_COEFF = 7;
/** Paid once more at the first level of a title. */
const JOURNEY_TIER_MULT = 1;

const ramp = (base: number, coefficient: number, step: number): number =>
  Math.round(base + coefficient * Math.log(Math.max(1, step)));

const sum = (steps: number, worth: (step: number) => number): number => {
  let total = 0;
  for (let step = 1; step <= steps; step += 1) total += worth(step);
  return total;
};

/** For showing up on so many days in a row. */
export const bondDailyXp = (streak: number): number => ramp(BOND_RAMP_BASE, BOND_RAMP_COEFF, streak);

export const bondXpCumulative = (days: number): number => sum(days, bondDailyXp);

/** Days in a row up to today on which anything was recorded. */
function showUpStreak(days: SyncedProgression['days'], today: Day): number {
  let streak = 0;
  for (let day = today; own(days, day); day = addDays(day, -1)) streak += 1;
  return streak;
}

function journeyUnlockBondXp(level: number): number {
  const xp = ramp(JOURNEY_BOND_BASE, JOURNEY_BOND_COEFF, level);
  return (level - 1) % 10 === 0 ? xp * (1 + JOURNEY_TIER_MULT) : xp;
}

/** For having reached this level of the journey, those before it included. */
export const journeyBondXpTotal = (level: number): number =>
  sum(Math.min(level, LAST_LADDER_LEVEL), journeyUnlockBondXp);

/** Pays for new levels. The payment may raise the level again: the next time pays for that. */
function creditJourneyUnlocks(growth: Growth): void {
  const { document } = growth;
  const target = journeyBondXpTotal(overallLevel(document));
  const owed = target - document.journeyBondCredited;
  if (owed <= 0) return;
  grantXp(growth, 'bond', owed);
  document.journeyBondCredited = target;
}

/** The program was started: the first time on a day counts as showing up. */
export function registerDay(growth: Growth): void {
  const { document, today } = growth;
  const isFirst = !own(document.days, today);
  growth.day();
  if (isFirst) grantXp(growth, 'bond', bondDailyXp(showUpStreak(document.days, today)));
  creditJourneyUnlocks(growth);
}
