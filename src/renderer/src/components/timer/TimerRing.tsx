import type { ReactNode } from 'react';
import type { TimerKind } from '../../../../shared/timer';

interface TimerRingProps {
  kind: TimerKind | null;
  /** How much of the period has passed, from 0 to 1. */
  progress: number;
  children: ReactNode;
}

/** The ring of the running period, around its time. */
export function TimerRing({ kind, progress, children }: TimerRingProps) {
  return (
    <div className="timer-ring">
      <svg width="200" height="200" fill="none" strokeWidth="10" aria-hidden="true">
        <circle className="face" cx="100" cy="100" r="83" />
        <circle className="track" cx="100" cy="100" r="88" />
        {kind && (
          <circle
            className="arc"
            cx="100"
            cy="100"
            r="88"
            style={{ stroke: `var(--color-${kind})`, strokeDashoffset: 2 * Math.PI * 88 * (1 - progress) }}
          />
        )}
      </svg>
      <div className="clock">{children}</div>
    </div>
  );
}
