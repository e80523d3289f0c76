import { satSeconds } from '../../shared/timer';
import { type DataScope, GUEST } from '../storage/scope';
import type { Checkpoint, FocusCheckpoint } from './checkpoint';
import type { PomodoroEngine } from './engine';

interface Parts {
  engine: PomodoroEngine;
  scope: Pick<DataScope, 'beforeScopeChange' | 'currentScope' | 'onScopeChange'>;
  checkpoint: Checkpoint;
  /** Credits what the checkpoint of the user who is here now still holds. */
  recover(): void;
  noteSession(since: number | null): void;
}

/**
 * While the user changes, the open focus goes on, and each user is credited with the part that they have sat: it waits among
 * their documents. A guest's part goes on with the account, which is most likely their own. A user who is back before the end
 * goes on with theirs, as one whose session had expired.
 */
export function followUsers({ engine, scope, checkpoint, recover, noteSession }: Parts): void {
  let wasGuests = false;
  /** The parts of the open focus that wait, by when they began. */
  const waiting = new Set<number | undefined>();
  engine.onState(({ others }) => {
    if (!others) waiting.clear();
  });

  function ownPart(): FocusCheckpoint | undefined {
    const left = checkpoint.left();
    return left && waiting.has(left.startedAt) ? left : undefined;
  }

  /** Documents that a guest took along may hold the open focus. */
  function isNoted(): boolean {
    const { kind, startedAt } = engine.snapshot();
    return kind === 'focus' && checkpoint.left()?.startedAt === startedAt;
  }

  scope.beforeScopeChange(() => {
    const state = engine.snapshot();
    wasGuests = scope.currentScope() === GUEST && !state.banked;
    if (wasGuests) return checkpoint.clear();
    checkpoint.leave(state);
    if (state.kind === 'focus') waiting.add(state.startedAt);
  });
  scope.onScopeChange(() => {
    if (!isNoted() && !ownPart()) recover();
  });
  // A listener of its own: where the credit fails, the focus still changes hands.
  scope.onScopeChange(() => {
    const state = engine.snapshot();
    if (state.kind !== 'focus') return;
    const part = ownPart();
    if (isNoted() || (wasGuests && !part)) return checkpoint.follow(state);
    // They are busy from now on, or have been since their part began.
    noteSession(part?.startedAt ?? null);
    engine.handOver(part && { ...part, elapsedSec: part.elapsedSec + (wasGuests ? satSeconds(state) : 0) });
  });
}
