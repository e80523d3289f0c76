import { clamp, finite, isRecord, list, record } from '../../shared/read';
import { type Stretch, satSeconds, type TimerSnapshot } from '../../shared/timer';
import type { DocumentKind, OpenDocument } from '../storage/document';

/** How much of the open focus its user had sat, in case the program does not live to its end. */
export interface FocusCheckpoint {
  elapsedSec: number;
  /** When it was written, on the wall clock; 0 when unknown. */
  at: number;
  /** Names the focus: when it began. */
  startedAt?: number;
  /** Seconds of it that are unsorted focus, or a task's, already. */
  banked?: number;
  /** What ran before its last rest. */
  stretches?: readonly Stretch[];
}

const EVERY_MS = 5000;
const LAST_DATE = 8.64e15;

const kind: DocumentKind<FocusCheckpoint | null> = {
  file: 'focus-checkpoint.json',
  scoped: true,
  lastGood: false,
  empty: () => null,
  clean,
};

function readStretch(stored: unknown): Stretch | undefined {
  const { seconds, until } = record(stored);
  const stretch = { seconds: finite(seconds, 0), until: clamp(finite(until, 0), 0, LAST_DATE) };
  return stretch.seconds > 0 ? stretch : undefined;
}

function clean(stored: unknown): FocusCheckpoint | null {
  if (!isRecord(stored)) return null;
  // Earlier versions kept a second focus in it.
  const elapsedSec = finite(stored.elapsedSec, 0) + (clean(stored.earlier)?.elapsedSec ?? 0);
  if (elapsedSec <= 0) return null;
  const at = clamp(finite(stored.at, 0), 0, LAST_DATE);
  return {
    elapsedSec,
    at,
    startedAt: finite(stored.startedAt, undefined),
    banked: finite(stored.banked, undefined),
    stretches: list(stored.stretches, readStretch),
  };
}

export interface Checkpoint {
  /** Keeps the file in step with the timer: written every few seconds of focus, gone with its end. */
  follow(state: TimerSnapshot): void;
  /** Ends the file's service in this place; `follow` begins anew. */
  clear(): void;
  /** The focus that a dead process has left. */
  left(): FocusCheckpoint | null;
  /** That focus is settled. */
  drop(): void;
  /** The file could not be read until now. */
  onFound(listener: () => void): () => void;
}

export function createCheckpoint(open: OpenDocument): Checkpoint {
  const file = open(kind);
  let writtenAt: number | null = null;
  let writtenBanked: number | undefined;

  /** The focus of a dead process may lie in a file that cannot be read now: it stays as it is. */
  function drop(): void {
    if (file.isFound()) file.remove();
  }

  function clear(): void {
    if (writtenAt === null) return;
    writtenAt = null;
    drop();
  }

  return {
    clear,
    follow(state) {
      if (state.kind !== 'focus') return clear();
      const now = performance.now();
      const { startedAt, banked, stretches } = state;
      const isBanked = (banked ?? 0) <= (writtenBanked ?? 0);
      if ((writtenAt !== null && now - writtenAt < EVERY_MS && isBanked) || !file.isFound()) return;
      writtenAt = now;
      writtenBanked = banked;
      file.write({ elapsedSec: satSeconds(state), at: Date.now(), startedAt, banked, stretches }, 'owner');
    },
    left: file.read,
    drop,
    onFound: file.onFound,
  };
}
