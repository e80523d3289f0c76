import type { ReactNode } from 'react';
import type { TimerKind } from '../../../../shared/timer';

const LENGTH = 2 * Math.PI * 88;

interface RingProps {
  /** Nothing while no period is open: then the ring has no arc. */
  kind: TimerKind | null;
  /** How much of the period has passed, from 0 to 1. */
  progress: number;
  /** The time as a clock shows it. */
  time: string;
  /** Lies on the desktop: as high as its place allows, with a contrast of its own for whatever is beneath. */
  bare?: boolean;
  /** Drawn larger or smaller, together with the room that it takes. */
  zoom?: number;
  /** A line under the time. */
  children?: ReactNode;
}

/** The time of a period, and around it how much of it has passed. */
export function Ring({ kind, progress, time, bare, zoom, children }: RingProps) {
  return (
    <div className={bare ? 'timer-ring is-bare' : 'timer-ring'} style={{ zoom }}>
      <svg viewBox="0 0 200 200" fill="none" aria-hidden="true">
        <circle className="face" cx="100" cy="100" r={bare ? 88 : 83} />
        <circle className="track" cx="100" cy="100" r="88" />
        {kind && (
          <circle
            className="arc"
            cx="100"
            cy="100"
            r="88"
            style={{
              stroke: `var(--color-${kind})`,
              strokeDasharray: LENGTH,
              strokeDashoffset: LENGTH * (1 - progress),
            }}
          />
        )}
      </svg>
      <div className="clock">
        <b className="num" role="timer">
          {time}
        </b>
        {children && <span>{children}</span>}
      </div>
    </div>
  );
}
