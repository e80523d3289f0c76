import type { TimerKind } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import type { Stopped } from '../../store/settlement';
import { useToasts } from '../kit/toasts';

/** What the timer's buttons do, wherever they stand. What was saved, and what has failed, is said in a toast. */

/** With `itemId`, a task or step, the focus is for that. */
export async function startTimer(kind: TimerKind, minutes: number, itemId?: string): Promise<void> {
  const { startFreeFocus, startBreak } = useTovrin.getState();
  const stopped =
    kind === 'focus'
      ? await attempt('timer.startFocus', () => startFreeFocus(minutes, itemId))
      : await attempt('break.start', () => startBreak(minutes));
  tellSaved(stopped);
}

export const pauseTimer = () => attempt('timer.pause', () => window.api.timer.pause());
export const resumeTimer = () => attempt('timer.resume', () => window.api.timer.resume());

export async function stopTimer(): Promise<void> {
  tellSaved(await attempt('timer.stop', () => useTovrin.getState().stopFocusSplit()));
}

type Name = 'timer.startFocus' | 'break.start' | 'timer.pause' | 'timer.resume' | 'timer.stop';

async function attempt<Answer>(name: Name, action: () => Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await action();
  } catch (error) {
    const why = error instanceof Error ? error.message : error;
    useToasts.getState().push(`${useTovrin.getState().t(name)}: ${why}`, 'error');
    return undefined;
  }
}

function tellSaved(stopped: Stopped | undefined): void {
  if (!stopped) return;
  const { t } = useTovrin.getState();
  const { banked: m, split: task } = stopped;
  if (task !== undefined) useToasts.getState().push(t('focus.stop.split', { m, task }), 'info');
  else if (m > 0) useToasts.getState().push(t('focus.stop.banked', { m }), 'info');
}
