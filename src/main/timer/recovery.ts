import { addDays, dayOf, today } from '../../shared/days';
import type { RecoveredFocus } from '../../shared/timer';
import { type Logs, STARTUP_LOG } from '../logs';
import type { FocusCap } from '../progression/focusCap';
import type { FocusCredit } from '../progression/progression';
import type { Settings } from '../settings';
import type { DataScope } from '../storage/scope';
import type { Checkpoint, FocusCheckpoint } from './checkpoint';

export interface CreditParts {
  progression: FocusCredit;
  cap: Pick<FocusCap, 'clampFocusBlock'>;
  scope: Pick<DataScope, 'asScopeOwner'>;
}

interface Parts extends CreditParts {
  checkpoint: Checkpoint;
  settings: Pick<Settings, 'readTz'>;
  logs: Logs;
}

/**
 * Credits a focus that no page can tell the purpose of, and answers its seconds. Less than a minute counts for nothing.
 * Time that has become unsorted focus while it ran does not become it again.
 */
export function creditFreeFocus(
  { progression, cap, scope }: CreditParts,
  { elapsedSec, banked }: Pick<FocusCheckpoint, 'elapsedSec' | 'banked'>,
  saved: () => void,
  day: 'today' | 'yesterday' = 'today',
): number {
  const seconds = cap.clampFocusBlock(elapsedSec);
  if (seconds < 60) return 0;
  scope.asScopeOwner(() => {
    if (day === 'today') progression.creditStoppedFocus(seconds, { free: true, banked }, saved);
    else progression.creditStoppedFocusOnYesterday(seconds, banked ?? 0, saved);
  });
  return seconds;
}

/** Credits the focus that a process which died has left. */
export function recoverCheckpoint({ checkpoint, settings, logs, ...credit }: Parts): RecoveredFocus | undefined {
  const left = checkpoint.left();
  try {
    if (!left) return undefined;
    const zone = settings.readTz();
    const day = planRecovery(left, zone);
    if (!day) {
      const from = left.at > 0 ? dayOf(left.at, zone) : 'an unknown day';
      const length = `${Math.round(left.elapsedSec / 60)} min`;
      logs.to(STARTUP_LOG, 'info', `a focus checkpoint from ${from} (${length}) is older than yesterday: not credited`);
      return undefined;
    }
    const seconds = creditFreeFocus(credit, left, checkpoint.drop, day);
    const now = today(zone);
    return seconds > 0
      ? { startedAt: left.startedAt, seconds, day: day === 'today' ? now : addDays(now, -1) }
      : undefined;
  } finally {
    // It may hold nothing that anybody understands, and what cannot be credited must not fail every start from now on.
    checkpoint.drop();
  }
}

/** The day for which the focus counts; null when it is older than yesterday. A time to come counts as today. */
function planRecovery({ at }: FocusCheckpoint, zone: string): 'today' | 'yesterday' | null {
  const now = today(zone);
  const day = at > 0 ? dayOf(at, zone) : '';
  if (day >= now) return 'today';
  return day === addDays(now, -1) ? 'yesterday' : null;
}
