/**
 * The meaning of one look at the heartbeat of the core's thread. The watch looks once a second.
 *
 *     beating ── silent for 15 s ──▶ logged ── silent for 45 s ──▶ reported, once per run
 *        ▲                             │                              │
 *        └───── a beat, or a wait that the core announced ────────────┘
 */
export interface Silence {
  /** The beat seen last. */
  beat: number;
  /** When it was first seen: the silence began then. */
  since: number;
  lookedAt: number;
  logged: boolean;
  reported: boolean;
}

export interface Look {
  at: number;
  beat: number;
  /** The core announced a wait that is no hang. */
  held: boolean;
  /** There is a report that may be sent. */
  reportable: boolean;
}

export interface Thresholds {
  logAfterMs: number;
  reportAfterMs: number;
}

/** "responding": a silence that was logged is over. */
export type Finding = 'silent' | 'report' | 'responding';

/** A look this much later than the last one comes after a sleep of the computer, in which no heart could beat. */
const LATE_MS = 5_000;

export function look(
  before: Silence,
  { at, beat, held, reportable }: Look,
  { logAfterMs, reportAfterMs }: Thresholds,
): { next: Silence; found: Finding[] } {
  // Only a core that answers can announce a wait.
  const responds = held || beat !== before.beat;
  const slept = at < before.lookedAt || at - before.lookedAt > LATE_MS;
  if (responds || slept) {
    const next = { ...before, beat, since: at, lookedAt: at, logged: before.logged && !responds };
    return { next, found: before.logged && responds ? ['responding'] : [] };
  }

  const silentMs = at - before.since;
  const found: Finding[] = [];
  if (!before.logged && silentMs >= logAfterMs) found.push('silent');
  if (!before.reported && reportable && silentMs >= reportAfterMs) found.push('report');
  const next = {
    ...before,
    lookedAt: at,
    logged: before.logged || found.includes('silent'),
    reported: before.reported || found.includes('report'),
  };
  return { next, found };
}
