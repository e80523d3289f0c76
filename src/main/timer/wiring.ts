import { timer } from '../../bridge/timer';
import { numeric } from '../../shared/read';
import { STRANGER_BLOCK_MAX_MINUTES } from '../../shared/timer';
import type { Notifications } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { FocusCap, FocusCredit } from '../growth/credit';
import type { Language } from '../language';
import type { Logs } from '../logs';
import type { Settings } from '../settings';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import type { Windows } from '../windows/register';
import { createAnnouncer } from './announce';
import { createCheckpoint } from './checkpoint';
import type { PomodoroEngine } from './engine';
import { secondsBeforeMidnight } from './midnight';
import { recoverCheckpoint } from './recovery';

interface TimerParts {
  engine: PomodoroEngine;
  windows: Pick<Windows, 'tellMain' | 'mainListens' | 'onMainReady'>;
  notifications: Notifications;
  mt: Language['mt'];
  settings: Pick<Settings, 'readTz'>;
  scope: Pick<DataScope, 'asScopeOwner' | 'beforeScopeChange' | 'onScopeChange'>;
  openDocument: OpenDocument;
  logs: Logs;
  cap: FocusCap;
  credit: FocusCredit | null;
  /** This version of the program may start no focus any more. */
  focusStartRefused(): boolean;
}

/** What joins the timer to the pages, the user's files and progression. */
export interface TimerWiring {
  handlers: HandlersOf<typeof timer>;
  /** Call once, after `recoverFocusCheckpoint`. */
  wireEngine(): void;
  /** Credits the focus that a process which died has left, and answers its minutes. */
  recoverFocusCheckpoint(): number;
}

export function createTimerWiring(parts: TimerParts): TimerWiring {
  const { engine, windows, notifications, mt, settings, scope, cap, credit } = parts;
  const checkpoint = createCheckpoint(parts.openDocument);
  const announce = createAnnouncer(parts);

  const beforeMidnight = (seconds: number, startedAt: number): number =>
    secondsBeforeMidnight(seconds, startedAt, Date.now(), settings.readTz());

  const recordBreak = (seconds: number): void => scope.asScopeOwner(() => credit?.recordBreak(seconds));

  function notify(title: string, body: string): void {
    if (notifications.supported) notifications.show({ title, body });
  }

  let sessionSince: number | null = null;

  // Every step is a listener of its own: one that fails stops none of those after it.
  function wireEngine(): void {
    engine.onState((state) => windows.tellMain(timer.onState, state));
    engine.onState(({ kind, startedAt }) => {
      sessionSince = kind ? (sessionSince ?? Date.now()) : null;
      credit?.noteSessionRunning(sessionSince);
      credit?.noteFocusOpen(kind === 'focus' ? (startedAt ?? null) : null);
    });
    engine.onState(checkpoint.follow);
    scope.beforeScopeChange(checkpoint.clear);
    scope.onScopeChange(() => checkpoint.follow(engine.snapshot()));

    engine.onFocusComplete((total, suggestion, startedAt) => {
      const seconds = cap.clampFocusBlock(total);
      // The page that hears of it later may live in a later day.
      announce(() =>
        windows.tellMain(timer.onFocusComplete, {
          seconds,
          suggestion,
          beforeMidnight: beforeMidnight(seconds, startedAt),
        }),
      );
    });
    engine.onFocusComplete(() => notify(mt('main.notify.focusTitle'), mt('main.notify.focusBody')));
    engine.onFocusComplete((total, _suggestion, startedAt) => {
      const seconds = cap.clampFocusBlock(total);
      scope.asScopeOwner(() => credit?.creditCompletedFocus(seconds, beforeMidnight(seconds, startedAt)));
    });

    engine.onBreakComplete((seconds) => windows.tellMain(timer.onBreakComplete, seconds));
    engine.onBreakComplete(() => notify(mt('main.notify.breakTitle'), mt('main.notify.breakBody')));
    engine.onBreakComplete(recordBreak);
  }

  function recoverFocusCheckpoint(): number {
    // What nobody can credit stays in its file.
    const minutes = credit ? recoverCheckpoint({ ...parts, checkpoint, credit }) : 0;
    if (minutes > 0) announce(() => windows.tellMain(timer.onFocusRecovered, minutes));
    return minutes;
  }

  const handlers: HandlersOf<typeof timer> = {
    startFocus: ([minutes]) => (parts.focusStartRefused() ? engine.snapshot() : engine.startFocus(numeric(minutes))),
    startBreak: ([minutes]) => engine.startBreak(numeric(minutes)),
    pause: () => engine.pause(),
    resume: () => engine.resume(),
    cancel() {
      const { kind, total, remaining } = engine.snapshot();
      try {
        if (kind === 'break' && total > remaining) recordBreak(total - remaining);
      } finally {
        engine.cancel();
      }
      return engine.snapshot();
    },
    getState: () => engine.snapshot(),
    extendFocus: ([minutes]) =>
      engine.extendFocus(numeric(minutes), Math.min(STRANGER_BLOCK_MAX_MINUTES, cap.maxBlockMinutes())),
  };

  return { handlers, wireEngine, recoverFocusCheckpoint };
}
