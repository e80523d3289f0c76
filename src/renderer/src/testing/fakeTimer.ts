import { timer } from '../../../bridge/timer';
import type { TimerSnapshot } from '../../../shared/timer';
import { type Answers, type FakeCore, fakeCore } from './fakeCore';

const IDLE: TimerSnapshot = { kind: null, remaining: 0, total: 0, isRunning: false };

/** A core whose timer starts, pauses and stops as the real one, with seconds that pass only when a test says so. */
export function coreWithTimer(answers: Answers = {}, state = IDLE): FakeCore & { pass(seconds: number): void } {
  const become = (next: TimerSnapshot) => {
    state = next;
    core.tell(timer.onState, state);
    return state;
  };
  const start =
    (kind: 'focus' | 'break') =>
    (minutes = 25) =>
      become({ kind, remaining: minutes * 60, total: minutes * 60, isRunning: true, startedAt: Date.now() });
  const core = fakeCore({
    config: { get: () => ({ focus: 25 }) },
    prefs: { get: () => ({}), set: (patch) => patch, initialTheme: () => null, initialLang: () => 'en' },
    ...answers,
    window: { isMaximized: () => false, setMode: () => undefined, ...answers.window },
    timer: {
      getState: () => state,
      startFocus: start('focus'),
      startBreak: start('break'),
      pause: () => become({ ...state, isRunning: false }),
      resume: () => become({ ...state, isRunning: state.kind !== null }),
      cancel: () => become(IDLE),
      ...answers.timer,
    },
  });
  return { ...core, pass: (seconds) => become({ ...state, remaining: state.remaining - seconds }) };
}
