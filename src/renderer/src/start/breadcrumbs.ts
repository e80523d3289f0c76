import type { TimerSnapshot } from '../../../shared/timer';
import type { Watched } from './watched';

/** The page's last steps, to go with the report of a serious failure. */

const MOST = 25;

const ring: { t: number; e: string }[] = [];

export function crumb(event: string): void {
  ring.push({ t: Date.now(), e: event });
  if (ring.length > MOST) ring.shift();
}

/** Oldest first, each with its age: `-12.3s focus:start`. */
export const breadcrumbs = (now = Date.now()): string[] =>
  ring.map(({ t, e }) => `${((t - now) / 1000).toFixed(1)}s ${e}`);

/** The part of the store from which the crumbs are read. */
export interface Trail {
  timer?: Pick<TimerSnapshot, 'kind' | 'isRunning'> | null;
  isCelebrating?: boolean;
}

/** The events in one change of the store, in order. */
export function transitionCrumbs(previous: Trail | undefined, next: Trail): string[] {
  const events: string[] = [];
  const before = previous?.timer?.kind ?? null;
  const kind = next.timer?.kind ?? null;
  const running = next.timer?.isRunning ?? false;
  if (before !== kind) events.push(kind ? `${kind}:start` : `${before}:end`);
  else if (kind && running !== (previous?.timer?.isRunning ?? false))
    events.push(`${kind}:${running ? 'resume' : 'pause'}`);

  const celebrating = next.isCelebrating ?? false;
  if (celebrating !== (previous?.isCelebrating ?? false)) events.push(`celebrate:${celebrating ? 'on' : 'off'}`);
  return events;
}

/** A page without crumbs still works: a store that refuses is left alone. */
export function installBreadcrumbs(store: Watched<Trail>): () => void {
  try {
    return store.subscribe((next, previous) => transitionCrumbs(previous, next).forEach(crumb));
  } catch {
    return () => {};
  }
}
