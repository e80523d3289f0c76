import { ASPECTS, type Aspect } from '../../shared/progression/document';
import type { ProgressionDocument } from './document';

/** The experience from level to level grows by this much at each step, for an aspect and overall alike. */
const LEVEL_STEP = 13;

/** The rank that this experience reaches; the first begins at 0. */
export const rankFromXp = (xp: number): number =>
  Math.floor((Math.sqrt(1 + (8 * Math.max(0, xp)) / LEVEL_STEP) - 1) / 2);

export const xpAtRank = (rank: number): number => (LEVEL_STEP * rank * (rank + 1)) / 2;

/** How far the experience has come between its rank and the next. */
export function progressOf(xp: number): { into: number; span: number } {
  const rank = rankFromXp(xp);
  return { into: Math.round(xp - xpAtRank(rank)), span: LEVEL_STEP * (rank + 1) };
}

export const overallLevel = ({ overallXp }: Pick<ProgressionDocument, 'overallXp'>): number =>
  rankFromXp(overallXp) + 1;

/** 0 until there is any experience. */
export const trackLevel = (xp: number): number => (xp > 0 ? rankFromXp(xp) + 1 : 0);

export interface GrowthLevels {
  overall: number;
  tracks: Readonly<Record<Aspect, number>>;
}

export const growthLevels = (document: Pick<ProgressionDocument, 'overallXp' | 'aspects'>): GrowthLevels => ({
  overall: overallLevel(document),
  tracks: Object.fromEntries(ASPECTS.map((aspect) => [aspect, trackLevel(document.aspects[aspect])])) as Record<
    Aspect,
    number
  >,
});
