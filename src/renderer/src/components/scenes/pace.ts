import type { CSSProperties } from 'react';
import { whole } from '../../../../shared/read';

/**
 * Everything in a scene moves on common beats. Between them the browser draws nothing, where it would else draw the
 * whole scene sixty times a second, all day long. Fast things take every beat, slow and soft things only some.
 */
export const BEATS = 30;

export interface Pace {
  /** Of the whole cycle, in seconds. */
  duration: number;
  /** For each stretch between two keyframes. */
  timing: string;
}

/** Each step is written out. Of what takes longer, the changes are so small that fewer of them look the same. */
const MOST_STEPS = 400;

const ease = (t: number) => {
  // Close to `ease-in-out`, and as slow at both ends.
  const s = t * t * (3 - 2 * t);
  return Math.round(s * 1000) / 1000;
};

const eased = new Map<number, string>();

function easedSteps(count: number): string {
  const known = eased.get(count);
  if (known) return known;
  const at = (step: number) => `${Math.round((step / count) * 10_000) / 100}%`;
  const stops = Array.from({ length: count }, (_, step) => `${ease(step / count)} ${at(step)} ${at(step + 1)}`);
  const timing = `linear(${stops.join(', ')}, 1)`;
  eased.set(count, timing);
  return timing;
}

/**
 * A cycle of about so many seconds whose `parts` equal stretches each end on a beat.
 *
 * @param rate changes a second: a divisor of the beats
 */
export function pace(seconds: number, rate: number, parts = 1, linear = false): Pace {
  const most = linear ? Number.MAX_SAFE_INTEGER : MOST_STEPS;
  const steps = whole((seconds * rate) / parts, 1, most, MOST_STEPS);
  return { duration: (steps * parts) / rate, timing: linear ? `steps(${steps})` : easedSteps(steps) };
}

/** Style variables too. */
export type Style = CSSProperties & { [variable: `--${string}`]: string | number };

/** The animation as `.bg-motion` takes it; there and back, a few changes a second, unless it says otherwise. */
export function plays(name: string, seconds: number, parts = 2, rate = 10, linear = false): Style {
  const { duration, timing } = pace(seconds, rate, parts, linear);
  return { '--motion': name, animationDuration: `${duration}s`, animationTimingFunction: timing };
}

/** A head start, so that it is in the middle of things at once; in tenths, which are beats at any rate. */
export const since = (seconds: number): string => `${-Math.round(seconds * 10) / 10}s`;
