import type { ReactNode } from 'react';

export type Gaze = 'left' | 'right' | 'up' | 'down' | 'center';

/** How far the eyes move to look there, in the pet's box of 240 units. */
export function gazeOffset(direction: Gaze = 'center'): { dx: number; dy: number } {
  if (direction === 'left') return { dx: -6, dy: 0 };
  if (direction === 'right') return { dx: 6, dy: 0 };
  if (direction === 'up') return { dx: 0, dy: -5 };
  if (direction === 'down') return { dx: 0, dy: 5 };
  return { dx: 0, dy: 0 };
}

export const Moved = ({ dx, dy, children }: { dx: number; dy: number; children: ReactNode }) =>
  dx || dy ? <g transform={`translate(${dx} ${dy})`}>{children}</g> : children;
