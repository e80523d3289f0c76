import { clamp, finite, isRecord } from '../../shared/read';
import type { TimerSnapshot } from '../../shared/timer';
import type { DocumentKind, OpenDocument } from '../storage/document';

/** How far the open focus had come, in case the program does not live to its end. */
export interface FocusCheckpoint {
  elapsedSec: number;
  /** When it was written, on the wall clock; 0 when unknown. */
  at: number;
  /** What an earlier focus left in the same place; nobody has credited it yet. */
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
  return { elapsedSec, at: clamp(finite(stored.at, 0), 0, LAST_DATE), earlier: earlier ?? undefined };
}

export interface Checkpoint {
  /** Keeps the file in step with the timer: written every few seconds of focus, gone with its end. */
  follow(state: TimerSnapshot): void;
  /** Ends the file's service in this place; `follow` begins anew. */
  clear(): void;
  /** What a process that died has left. */
  left(): FocusCheckpoint | null;
  /** That is settled; what is earlier stays, and so does a file that cannot be read now. */
  drop(): void;
}

export function createCheckpoint(open: OpenDocument): Checkpoint {
  const file = open(kind);
  let writtenAt: number | null = null;

  function drop(): void {
    const earlier = file.read()?.earlier;
    if (earlier) file.write(earlier, 'owner');
    else file.remove();
  }

  function clear(): void {
    if (writtenAt === null) return;
    writtenAt = null;
    drop();
  }

  return {
    clear,
    follow({ kind, total, remaining }) {
      if (kind !== 'focus') return clear();
      const now = performance.now();
      if (writtenAt !== null && now - writtenAt < EVERY_MS) return;
      const there = file.read();
      const earlier = (writtenAt === null ? there : there?.earlier) ?? undefined;
      writtenAt = now;
      file.write({ elapsedSec: total - remaining, at: Date.now(), earlier }, 'owner');
    },
    left: file.read,
    drop,
  };
}
