import type { timer } from '../../bridge/timer';
import { clamp, finite, numeric } from '../../shared/read';
import { STRANGER_BLOCK_MAX_MINUTES, satSeconds, type TimerKind } from '../../shared/timer';
import type { HandlersOf } from '../bridge/serve';
import type { FocusCap } from '../progression/focusCap';
import type { FocusCredit } from '../progression/progression';
import type { PomodoroEngine } from './engine';

/**
 * A user focuses on one device at a time; without an account, nobody else does. The start of a period claims the lock,
 * and its end gives it back. No operation fails.
 */
export interface FocusLock {
  current(): Promise<{ otherDeviceLocked: boolean }>;
  claim(kind: TimerKind): Promise<unknown>;
  release(): Promise<void>;
}

/** The one way to start and stop the timer. */
export interface TimerCommands {
  /** A page claims the lock itself, and tells progression what its focus was. */
  handlers: HandlersOf<typeof timer>;
  /** Starts a focus for a user who sees no page; false when the window has to say why not. */
  startFocus(): Promise<boolean>;
  /** Ends the open period for a user who sees no page: the time that was sat counts as free focus. */
  stop(): void;
}

interface Parts {
  engine: PomodoroEngine;
  cap: Pick<FocusCap, 'maxBlockMinutes' | 'clampFocusBlock'>;
  progression: Pick<FocusCredit, 'bankFocus'>;
  focusLock: FocusLock;
  /** This version of the program may start no focus any more. */
  focusStartRefused(): boolean;
  /** Counts what was sat of the open focus as free focus, and answers the seconds. */
  creditSat(): number;
  /** Counts a break that ended before its time. */
  creditBreak(seconds: number): void;
  /** Tells the page what has been credited. */
  tellView(): void;
  /** The same at the end of a period. */
  tellGrowth(): void;
}

/** A service that takes longer does not keep anybody from focusing. */
const LOCK_PATIENCE_MS = 3000;

export function createTimerCommands(parts: Parts): TimerCommands {
  const { engine, cap, focusLock, focusStartRefused } = parts;

  const elapsed = (kind: TimerKind): number => {
    const state = engine.snapshot();
    return state.kind === kind ? satSeconds(state) : 0;
  };

  async function isLockedElsewhere(): Promise<boolean> {
    const late = new Promise<undefined>((resolve) => setTimeout(resolve, LOCK_PATIENCE_MS));
    const lock = await Promise.race([focusLock.current(), late]);
    return lock?.otherDeviceLocked ?? false;
  }

  return {
    handlers: {
      startFocus: ([minutes]) => (focusStartRefused() ? engine.snapshot() : engine.startFocus(numeric(minutes))),
      startBreak: ([minutes]) => engine.startBreak(numeric(minutes)),
      pause: () => engine.pause(),
      resume: () => engine.resume(),
      cancel() {
        const seconds = elapsed('break');
        try {
          if (seconds > 0) parts.creditBreak(seconds);
        } finally {
          engine.cancel();
        }
        return engine.snapshot();
      },
      getState: () => engine.snapshot(),
      bankFocus() {
        const { banked = 0 } = engine.snapshot();
        const due = cap.clampFocusBlock(elapsed('focus')) - banked;
        const minutes = Math.floor(due / 60);
        if (minutes < 1) return;
        parts.progression.bankFocus(minutes * 60, () => engine.noteBanked(banked + minutes * 60));
        parts.tellView();
      },
      spendFocus([seconds]) {
        const { kind, banked = 0 } = engine.snapshot();
        if (kind === 'focus') engine.noteBanked(clamp(banked + finite(seconds, 0), 0, elapsed('focus')));
      },
      extendFocus: ([minutes]) =>
        engine.extendFocus(numeric(minutes), Math.min(STRANGER_BLOCK_MAX_MINUTES, cap.maxBlockMinutes())),
      goOnFor: ([seconds]) => engine.goOnFor(numeric(seconds), cap.maxBlockMinutes()),
    },
    async startFocus() {
      if (focusStartRefused() || (await isLockedElsewhere())) return false;
      // A page may have been quicker.
      if (engine.snapshot().kind) return true;
      engine.startFocus();
      void focusLock.claim('focus');
      return true;
    },
    stop() {
      try {
        if (parts.creditSat() > 0) parts.tellGrowth();
      } finally {
        engine.cancel();
      }
    },
  };
}
