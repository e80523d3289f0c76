import { useTovrin } from '../index';
import { touchLastActive } from '../pacing';
import { endAll, quietly, type Source } from './source';
import { speak } from './speech';

const TICK_MS = 15_000;
/** Nobody was here in between: the computer slept, or the page stood still. */
const GAP_MS = 90_000;
/** A reminder that nobody answers goes by itself. */
const PATIENCE_MS = 90_000;
const PEACE_AFTER_FOCUS_MS = 8000;
const PAUSE_MS = 600;
/** By then the pet has calmed down. */
const PAUSE_AFTER_DONE_MS = 1450;

/** The clock of all that comes by itself. */
export const followNudges: Source = () => {
  const { getState, setState, subscribe } = useTovrin;
  let ticked = Date.now();
  /** Reminders that have become due in the meantime come late enough. */
  function wakeUp(): void {
    getState().restartNudges();
    getState().holdCards();
  }
  function tick(): void {
    const now = Date.now();
    const hasSlept = Math.abs(now - ticked) > GAP_MS;
    ticked = now;
    touchLastActive(now);
    const { loadNudges, tickNudges } = getState();
    // Fails as long as the file cannot be read.
    quietly(loadNudges());
    if (hasSlept) wakeUp();
    else {
      tickNudges();
      quietly(speak());
    }
  }

  let next: ReturnType<typeof setTimeout> | undefined;
  function tickAfter(wait: number): void {
    clearTimeout(next);
    next = setTimeout(() => getState().tickNudges(), wait);
  }
  let patience: ReturnType<typeof setTimeout> | undefined;

  quietly(getState().loadNudges());
  const clock = setInterval(tick, TICK_MS);
  return endAll(
    () => clearInterval(clock),
    () => clearTimeout(next),
    () => clearTimeout(patience),
    window.api.system.onResume(wakeUp),
    // As after a start: what nobody has answered in the evening, or at night, makes no reminder of today come later.
    subscribe(({ hereToday, activeNudge, takeUpNudges }, before) => {
      if (hereToday && !before.hereToday && !activeNudge) takeUpNudges({});
    }),
    subscribe(({ activeNudge, isCelebrating }, before) => {
      if (activeNudge === before.activeNudge) return;
      clearTimeout(patience);
      if (activeNudge) patience = setTimeout(() => getState().respondNudge('ignored'), PATIENCE_MS);
      else tickAfter(isCelebrating ? PAUSE_AFTER_DONE_MS : PAUSE_MS);
    }),
    subscribe(({ timer, activeNudge, restartNudges }, before) => {
      const was = before.timer?.kind;
      if (timer?.kind === was) return;
      if (timer?.kind === 'focus' && activeNudge) restartNudges([activeNudge.kind]);
      if (was === 'focus') {
        setState({ nudgeGraceUntil: Date.now() + PEACE_AFTER_FOCUS_MS });
        tickAfter(PEACE_AFTER_FOCUS_MS + 200);
      } else if (was === 'break') tickAfter(PAUSE_MS);
    }),
  );
};
