import { useMemo } from 'react';
import { mixHex } from '../../../../lib/color/rgb';
import { usePalette } from '../../usePalette';

/** The ranges of a calendar: its weeks, and how wide a column may get. */
export const HEAT_CFG = { month: { weeks: 5, column: 16 }, year: { weeks: 52, column: 15 } } as const;
export type HeatRange = keyof typeof HEAT_CFG;
export const HEAT_RANGES = ['month', 'year'] as const satisfies HeatRange[];

/** Of a day without focus. */
const HEAT_EMPTY = 'var(--color-fill)';
const STEPS = 9;

/** So many colours, from the first to the last. */
const accentRamp = (from: string, to: string, steps: number): string[] =>
  Array.from({ length: steps }, (_, at) => mixHex(from, to, at / Math.max(1, steps - 1)));

/** The colour of a day, by what the busiest one has. */
export function heatLevel(minutes: number, most: number, ramp: readonly string[]): string | undefined {
  if (minutes <= 0) return ramp[0];
  return ramp[most <= 0 ? 1 : Math.min(STEPS, 1 + Math.round((minutes / most) * (STEPS - 1)))];
}

/** The theme's colours for days, from none to the busiest, and for time off. */
export function useHeat() {
  const { accent2, canvas, break: rest } = usePalette();
  return useMemo(
    () => ({
      ramp: [HEAT_EMPTY, ...accentRamp(mixHex(accent2, canvas, 0.72), accent2, STEPS)],
      rest: mixHex(rest, canvas, 0.55),
    }),
    [accent2, canvas, rest],
  );
}
