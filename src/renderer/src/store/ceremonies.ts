import { SUBLEVELS } from '../../../shared/media/scenes';
import { keep, readKept } from './kept';
import type { Slice } from './slice';

/** What has grown and is still to be celebrated: the highest tier and the highest level, or null. */
export interface Ceremonies {
  tierCeremony: number | null;
  levelCeremony: number | null;
  dismissTierCeremony(): void;
  dismissLevelCeremony(): void;
  /** From here on a rise is celebrated, each once on this device. What the user has by now counts as celebrated. */
  armCeremonies(): void;
  /** While the documents change hands or their first sync runs, nothing that the growth becomes is a rise. */
  disarmCeremonies(): void;
  /** Call when the growth has changed. */
  noteRise(): void;
}

const MARKS = { title: 'tovrin.lastCelebratedTier', overallLevel: 'tovrin.lastCelebratedLevel' };
type Measure = keyof typeof MARKS;

const celebrated = (measure: Measure): number => {
  const mark = Number(readKept(MARKS[measure]));
  return mark > 0 && Number.isFinite(mark) ? mark : 0;
};
const setCelebrated = (measure: Measure, value: number) => keep(MARKS[measure], String(value));

export const ceremonies: Slice<Ceremonies> = (set, get) => {
  let isArmed = false;
  /** What a rise is measured from. */
  let reached: Record<Measure, number> | null = null;

  /** Whether the value is higher than the last one, and than any that was celebrated. */
  function hasRisen(from: Record<Measure, number>, measure: Measure, value: number): boolean {
    const before = from[measure];
    from[measure] = value;
    if (value <= before || value <= celebrated(measure)) return false;
    setCelebrated(measure, value);
    return true;
  }

  return {
    tierCeremony: null,
    levelCeremony: null,
    dismissTierCeremony: () => set({ tierCeremony: null }),
    dismissLevelCeremony: () => set({ levelCeremony: null }),
    armCeremonies() {
      isArmed = true;
      const { progression } = get();
      if (!progression) return;
      const { title, overallLevel } = progression;
      reached = { title, overallLevel };
      for (const measure of ['title', 'overallLevel'] as const)
        if (celebrated(measure) < reached[measure]) setCelebrated(measure, reached[measure]);
    },
    disarmCeremonies() {
      isArmed = false;
      reached = null;
    },
    noteRise() {
      const { progression, tierCeremony, levelCeremony } = get();
      if (!progression || !isArmed) return;
      // Growth that is heard of only now was there before.
      if (!reached) return get().armCeremonies();
      const { title, overallLevel } = progression;
      if (hasRisen(reached, 'title', title)) set({ tierCeremony: Math.max(tierCeremony ?? 0, title) });
      // The first level of a tier is celebrated with the tier.
      if (hasRisen(reached, 'overallLevel', overallLevel) && overallLevel % SUBLEVELS !== 1)
        set({ levelCeremony: Math.max(levelCeremony ?? 0, overallLevel) });
    },
  };
};
