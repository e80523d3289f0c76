import { addDays, dayOf, today } from '../../shared/days';
import { splitAtMidnight } from '../../shared/midnight';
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
  settings: Pick<Settings, 'readTz'>;
}

interface Parts extends CreditParts {
  checkpoint: Checkpoint;
  logs: Logs;
}

/**
 * Credits a focus that no page can tell the purpose of, and answers what has counted. Less than a minute counts for nothing.
 * Time that has become unsorted focus while it ran does not become it again.
 */
export function creditFreeFocus(
  { progression, cap, scope, settings }: CreditParts,
  { elapsedSec, at, startedAt, banked, stretches = [] }: FocusCheckpoint,
  saved: () => void,
): RecoveredFocus | undefined {
  const seconds = cap.clampFocusBlock(elapsedSec);
  if (seconds < 60) return undefined;
  const before = splitAtMidnight(seconds, stretches, Date.now(), settings.readTz(), at);
  scope.asScopeOwner(() => progression.creditStoppedFocus(seconds, { free: true, banked, ...before }, saved));
  return { startedAt, seconds, ...before };
}

/** Credits the focus that a process which died has left. */
export function recoverCheckpoint({ checkpoint, logs, ...credit }: Parts): RecoveredFocus | undefined {
  const left = checkpoint.left();
  try {
    if (!left) return undefined;
    const zone = credit.settings.readTz();
    const day = left.at > 0 ? dayOf(left.at, zone) : '';
    if (day < addDays(today(zone), -1)) {
      const from = day || 'an unknown day';
      const length = `${Math.round(left.elapsedSec / 60)} min`;
      logs.to(STARTUP_LOG, 'info', `a focus checkpoint from ${from} (${length}) is older than yesterday: not credited`);
      return undefined;
    }
    return creditFreeFocus(credit, left, checkpoint.drop);
  } finally {
    // It may hold nothing that anybody understands, and what cannot be credited must not fail every start from now on.
    checkpoint.drop();
  }
}
