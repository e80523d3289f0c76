import type { CSSProperties, ReactNode } from 'react';
import { fmt } from '../../../../lib/clock';
import { clamp } from '../../../../shared/read';
import type { TimerSnapshot } from '../../../../shared/timer';

const LENGTH = 2 * Math.PI * 88;

/**
 * The arc of a shorter period, in seconds, glides from one second to the next. In a longer one a second moves it by less than
 * two pixels, and it would be drawn sixty times for that.
 */
const SHORT = 300;

interface RingProps {
  /** Without an open period the ring has no arc. */
  timer?: Pick<TimerSnapshot, 'kind' | 'remaining' | 'total'> | null;
  /** The length of the next period, which it shows then. */
  minutes?: number;
  /** Lies on the desktop: as high as its place allows, with a contrast of its own for whatever is beneath. */
  bare?: boolean;
  /** Drawn larger or smaller, together with the room that it takes. */
  zoom?: number;
  /** It tells how much of the period has passed, not what is left of it. */
  countsUp?: boolean;
  /** A word over the time, and a line under it. */
  over?: string;
  children?: ReactNode;
}

/** The time of a period, and around it how much of it has passed. */
export function Ring({ timer, minutes = 0, bare, zoom, countsUp = false, over, children }: RingProps) {
  const { kind = null, remaining = 0, total = 0 } = timer ?? {};
  const left = total > 0 ? clamp(remaining / total, 0, 1) : 1;
  return (
    <div className={bare ? 'timer-ring is-bare' : 'timer-ring'} style={{ zoom, '--zoom': zoom } as CSSProperties}>
      <svg viewBox="0 0 200 200" fill="none" aria-hidden="true">
        <circle className="face" cx="100" cy="100" r={bare ? 88 : 83} />
        <circle className="track" cx="100" cy="100" r="88" />
        {kind && (
          <circle
            className={total < SHORT ? 'arc glides' : 'arc'}
            cx="100"
            cy="100"
            r="88"
            style={{ stroke: `var(--color-${kind})`, strokeDasharray: LENGTH, strokeDashoffset: LENGTH * left }}
          />
        )}
      </svg>
      <div className="clock">
        {over && <small>{over}</small>}
        <b className="num" role="timer">
          {kind ? fmt(Math.max(0, countsUp ? total - remaining : remaining)) : `${minutes}:00`}
        </b>
        {children && <span>{children}</span>}
      </div>
    </div>
  );
}
