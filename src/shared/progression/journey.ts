import { SUBLEVELS, TIERS } from '../media/scenes';

/**
 * The ladder: tiers of ten sublevels each. Levels have no end; those past the last of the ladder all lie in the last tier,
 * whose rank counts on.
 */
export const LAST_LADDER_LEVEL = TIERS * SUBLEVELS;

const ROMAN = ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X'];

/** Ranks of a title are written so. Those of the last title have no end: from 11 on they are plain numbers. */
export const roman = (n: number): string => ROMAN[n] ?? String(n);

/** The title that a level carries, and its rank in there. */
export function titleOf(level: number): { title: number; rank: number } {
  const whole = Math.max(1, Math.floor(level) || 0);
  const title = Math.min(TIERS, Math.ceil(whole / SUBLEVELS));
  return { title, rank: whole - overallLevelFor(title, 0) };
}

export const overallLevelFor = (tier: number, sublevel: number): number => (tier - 1) * SUBLEVELS + sublevel;

export const tierOfLevel = (level: number): number => titleOf(level).title;

/** The last one stands for all levels past the ladder. */
export const sublevelOfLevel = (level: number): number => Math.min(SUBLEVELS, titleOf(level).rank);

/** The level that the user works towards; the last one once the ladder is done. */
export const defaultJourneyLevel = (level: number | undefined): number =>
  Math.min(LAST_LADDER_LEVEL, Math.max(0, Math.floor(level ?? 0) || 0) + 1);

/** Whether somebody who stands at `currentTier` and `currentSublevel` has been there. */
export const isUnlocked = (tier: number, sublevel: number, currentTier: number, currentSublevel: number): boolean =>
  tier < currentTier || (tier === currentTier && sublevel <= currentSublevel);

export const xpToNext = (into: number, span: number): number => Math.max(0, Math.round(span) - Math.round(into));
