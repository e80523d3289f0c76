import { hashSeed, MOMENT_PALETTE } from '../moments';
import { shuffle } from './random';

/** Starlight is no moment's colour. */
export const STARLIGHT = '#e8ecfb';

const COOP_PALETTE_SIZE = 5;

/** Colours that go together, one for each of two friends. */
const COOP_DUO_PAIRS = [
  ['#7c83ff', '#ff9f43'],
  ['#38bdf8', '#fb7185'],
  ['#2dd4bf', '#f0abfc'],
  ['#4ade80', '#a855f7'],
  ['#fbbf24', '#818cf8'],
  ['#22d3ee', '#ff5d73'],
] as const;

/** The colours of a sky that a group fills. */
export const coopPalette = (key: string): string[] =>
  shuffle(MOMENT_PALETTE, hashSeed(`coop:${key}`)).slice(0, COOP_PALETTE_SIZE);

/** The colours of a sky that two friends fill. */
export const coopDuoHues = (key: string): readonly [string, string] =>
  COOP_DUO_PAIRS[hashSeed(`coop:duo:${key}`) % COOP_DUO_PAIRS.length] as readonly [string, string];

export function coopDotColor(key: string, mode: 'duo' | 'group', pointIndex: number, seat = 0): string {
  if (mode === 'duo') return coopDuoHues(key)[seat % 2 === 0 ? 0 : 1];
  const at = ((pointIndex % COOP_PALETTE_SIZE) + COOP_PALETTE_SIZE) % COOP_PALETTE_SIZE;
  return coopPalette(key)[at] as string;
}
