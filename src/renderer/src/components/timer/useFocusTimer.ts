/*
 * Joins the shared timer from the store with two pieces of local state, the chosen focus length
 * and the last failure text. Buttons call the returned functions, and the ones that start, stop or
 * switch something pass through one wrapper that turns a rejection into that text. Each call of
 * the hook has its own minutes and failure, so components that must agree on them need the same
 * returned object.
 */
import { useEffect, useState } from 'react';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';

/** The longest single focus. */
const MAX_MINUTES = 180;

/** The timer as a window shows it, and everything that its buttons do. */
export function useFocusTimer() {
  const t = useT();
  const timer = useTovrin((state) => state.timer);
  const focusLength = useTovrin((state) => state.focusLength);
  const startFreeFocus = useTovrin((state) => state.startFreeFocus);
  const stopFocusSplit = useTovrin((state) => state.stopFocusSplit);
  const [minutes, setMinutes] = useState(focusLength);
  const [failure, setFailure] = useState<string | null>(null);
  // A new stored length replaces whatever was stepped to locally.
  useEffect(() => setMinutes(focusLength), [focusLength]);

  /** What the core refuses is said in the words of the button, with the core's reason. */
  const attempt = async (what: string, action: () => Promise<unknown>) => {
    // Clears the old message before each try. The returned promise does not reject when the action
    // fails, so buttons need no catch.
    setFailure(null);
    try {
      await action();
    } catch (error) {
      setFailure(`${what}: ${error instanceof Error ? error.message : error}`);
    }
  };

  return {
    kind: timer?.kind ?? null,
    running: timer?.isRunning ?? false,
    remaining: timer?.remaining ?? 0,
    total: timer?.total ?? 0,
    minutes,
    canLess: minutes > MIN_MINUTES,
    canMore: minutes < MAX_MINUTES,
    // Builds on the latest value, so quick repeated steps add up; at 180, one more stays 180.
    step: (by: number) => setMinutes((now) => clamp(now + by, MIN_MINUTES, MAX_MINUTES)),
    start: () => attempt(t('timer.startFocus'), () => startFreeFocus(minutes)),
    pause: () => attempt(t('timer.pause'), () => window.api.timer.pause()),
    resume: () => attempt(t('timer.resume'), () => window.api.timer.resume()),
    stop: () => attempt(t('timer.stop'), stopFocusSplit),
    switchTo: (mode: 'panel' | 'companion') =>
      attempt(t(mode === 'panel' ? 'companion.back' : 'panel.popOut'), () => window.api.window.setMode(mode)),
    failure,
  };
}

export type FocusTimer = ReturnType<typeof useFocusTimer>;
