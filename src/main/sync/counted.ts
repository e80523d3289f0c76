import type { Counted } from '../../shared/past';
import { type Json, record } from '../../shared/read';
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

export const sameCounted = (one: Counted, other: Counted): boolean =>
  sameGrowth(one.growth, other.growth) &&
  sameMap(one.tagTime, other.tagTime) &&
  sameMap(one.projectTime, other.projectTime);
