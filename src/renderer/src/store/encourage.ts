import type { Emotion } from '../../../shared/pet/look';

/** What the pet goes by when it encourages the user: seldom, and fit for the hour and their energy. */

export const ENCOURAGE_COOLDOWN_MS = 25 * 60 * 1000;
export const ENCOURAGE_AT = 'tovrin.encourage.lastAt';
/** Minutes of focus today, before a word at the start of the next. */
export const ENCOURAGE_MEANINGFUL_MIN = 5;

export type EnergyBand = 'low' | 'mid' | 'high';

export function timeOfDay(hour = new Date().getHours()): 'morning' | 'afternoon' | 'evening' | 'night' {
  if (hour < 5 || hour >= 22) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}

export function energyBand(energy: number): EnergyBand {
  if (energy < 35) return 'low';
  return energy < 70 ? 'mid' : 'high';
}

export function defaultEncourageFace(moment: string, band: EnergyBand): Emotion {
  if (moment === 'session-complete') return 'laugh';
  if (moment === 'daily-open') return 'excited';
  return band === 'low' ? 'neutral' : 'delighted';
}
