import { clamp, finite, isRecord } from '../../shared/read';
import { satSeconds, type TimerSnapshot } from '../../shared/timer';
import type { DocumentKind, OpenDocument } from '../storage/document';

/** How much of the open focus its user had sat, in case the program does not live to its end. */
export interface FocusCheckpoint {
  elapsedSec: number;
  /** When it was written, on the wall clock; 0 when unknown. */
  at: number;
  /** Names the focus, and whose it is: when it began for them. */
  startedAt?: number;
  /** Seconds of it that are unsorted focus already. */
  banked?: number;
  /**
   * An earlier focus that is still without credit, as its file could not be read until another had begun. Files of older
   * versions have it too.
   */
  earlier?: FocusCheckpoint;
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

function clean(stored: unknown): FocusCheckpoint | null {
  if (!isRecord(stored)) return null;
  const elapsedSec = finite(stored.elapsedSec, 0);
  const earlier = clean(stored.earlier);
  if (elapsedSec <= 0) return earlier;
  const startedAt = finite(stored.startedAt, undefined);
  const at = clamp(finite(stored.at, 0), 0, LAST_DATE);
  return { elapsedSec, at, startedAt, banked: finite(stored.banked, undefined), earlier: earlier ?? undefined };
}

export interface Checkpoint {
  /** Keeps the file in step with the timer: written every few seconds of focus, gone with its end. */
  follow(state: TimerSnapshot): void;
  /** Ends the file's service in this place; `follow` begins anew. */
  clear(): void;
  /**
   * The same for a user who goes while a focus is open: the time they have sat stays here, to be credited when they are
   * back.
   */
  leave(state: TimerSnapshot): void;
  /** The focus that a dead process has left. */
  left(): FocusCheckpoint | null;
  /** That focus is settled; an earlier one stays, and so does a file that cannot be read now. */
  drop(): void;
  /** The file could not be read until now. */
  onFound(listener: () => void): () => void;
}

export function createCheckpoint(open: OpenDocument): Checkpoint {
  const file = open(kind);
  let writtenAt: number | null = null;
  let writtenBanked: number | undefined;

  function drop(): void {
    const there = file.read();
    if (file.isFound() && !there?.earlier) file.remove();
    // The focus of a dead process may lie in a file that could not be read yet: it stays. To look for it here would bring
    // it together with this one, whose credit is under way.
    else if (there) file.change((now) => (now?.startedAt === there.startedAt ? (now?.earlier ?? null) : now), 'owner');
  }

  /** `isOpen`: the focus is in the file already. */
  function write(state: TimerSnapshot, isOpen: boolean): void {
    const { startedAt, banked } = state;
    writtenBanked = banked;
    const focus = { elapsedSec: satSeconds(state), at: Date.now(), startedAt, banked };
    file.change((there) => {
      const earlier = isOpen || there?.startedAt === startedAt ? there?.earlier : there;
      return { ...focus, earlier: earlier ?? undefined };
    }, 'owner');
  }

  function clear(): void {
    if (writtenAt === null) return;
    writtenAt = null;
    drop();
  }

  return {
    clear,
    leave(state) {
      if (writtenAt === null) return;
      writtenAt = null;
      write(state, true);
    },
    follow(state) {
      if (state.kind !== 'focus') return clear();
      const now = performance.now();
      const isBanked = (state.banked ?? 0) <= (writtenBanked ?? 0);
      if (writtenAt !== null && now - writtenAt < EVERY_MS && isBanked) return;
      const isOpen = writtenAt !== null;
      writtenAt = now;
      write(state, isOpen);
    },
    left: file.read,
    drop,
    onFound: file.onFound,
  };
}
