import type { Counted } from '../../shared/past';
import { isNumber, type Json, map, record } from '../../shared/read';
import { sameGrowth, sameMap } from '../../shared/same';

/** What this device has counted, with the counters that only other clients know. */
export const withForeign = (mine: Counted, theirs: Counted): Counted => ({
  ...mine,
  growth: growthWith(mine.growth, theirs.growth),
});

/** Both in all and by day. */
function growthWith(mine: Json | undefined, theirs: Json | undefined): Json {
  const theirDays = record(theirs?.days);
  const days = Object.entries(record(mine?.days)).map(([date, day]) => [
    date,
    { ...record(theirDays[date]), ...record(day) },
  ]);
  return { ...theirs, ...mine, days: { ...theirDays, ...Object.fromEntries(days) } };
}

const EXPERIENCE = ['overallXp', 'overallXpRemoved', 'aspects', 'aspectsRemoved'];
const whole = (value: unknown): unknown => (isNumber(value) ? Math.round(value) : map(value, whole));

/**
 * The service takes the device that has sent something last for the one at which the user sits. So one at which nobody does
 * keeps to itself, until there is more to tell, that a merge makes experience whole, and what became of reminders.
 */
const news = ({ nudgeDays, ...growth }: Json = {}): Json => ({
  ...growth,
  ...Object.fromEntries(EXPERIENCE.map((field) => [field, whole(growth[field])])),
});

export const sameCounted = (one: Counted, other: Counted): boolean =>
  sameGrowth(news(one.growth), news(other.growth)) &&
  sameMap(one.tagTime, other.tagTime) &&
  sameMap(one.projectTime, other.projectTime);
