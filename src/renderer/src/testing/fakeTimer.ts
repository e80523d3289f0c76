import { progression } from '../../../bridge/progression';
import { timer } from '../../../bridge/timer';
import { today } from '../../../shared/days';
import { DEFAULT_NUDGES, type NudgeRuntime } from '../../../shared/nudges';
import type { ProgressionView } from '../../../shared/progression/view';
import { text } from '../../../shared/read';
import type { Task, TaskDocument } from '../../../shared/tasks';
import type { TimerSnapshot } from '../../../shared/timer';
import { type Answers, type FakeCore, fakeCore } from './fakeCore';
import { anAccount, aTimeOff, aView } from './fixtures';

const IDLE: TimerSnapshot = { kind: null, remaining: 0, total: 0, isRunning: false };

/** The start of a focus at a core that is slow: it answers when the test says `begin`. */
export function slowStart() {
  let begin = () => {};
  const running = { kind: 'focus', remaining: 1500, total: 1500, isRunning: true, startedAt: 1 } as const;
  const startFocus = () =>
    new Promise<TimerSnapshot>((resolve) => {
      begin = () => resolve(running);
    });
  return { startFocus, begin: () => begin() };
}

export interface CoreWithTimer extends FakeCore {
  /** Seconds of the open period go by. */
  pass(seconds: number): void;
  /** The open focus runs to its end: the core announces it, credits the day, and then is idle. */
  finish(): void;
  /** The list as the core has it now. */
  readonly list: TaskDocument;
  /** The tasks that went into the history, as they were then. */
  readonly past: readonly Task[];
}

/**
 * A core whose timer starts, pauses and stops as the real one, with seconds that pass only when a test says so. It keeps
 * the list that the page saves and turns it with the day, knows the user's growth, and answers everything that a page asks
 * at its start. The user lives in UTC, wherever the test runs.
 */
export function coreWithTimer(
  answers: Answers = {},
  { state = IDLE, list = { tasks: [], activeId: null }, view = aView() }: Partial<Start> = {},
): CoreWithTimer {
  const become = (next: TimerSnapshot) => {
    state = next;
    core.tell(timer.onState, state);
    return state;
  };
  const start =
    (kind: 'focus' | 'break') =>
    (minutes = 25) =>
      become({ kind, remaining: minutes * 60, total: minutes * 60, isRunning: true, startedAt: Date.now() });
  const grown = () => view;

  let reminded: NudgeRuntime = {};
  const past: Task[] = [];
  let zone = 'UTC';
  function turn() {
    const day = today(zone);
    const isPast = ({ plannedFor = list.currentDay ?? day }: Task) => plannedFor < day;
    const dropped = list.tasks.filter(isPast);
    past.push(...dropped);
    if (day !== list.currentDay) {
      const tasks = list.tasks.filter((task) => !isPast(task));
      list = { tasks, activeId: dropped.length > 0 ? null : list.activeId, currentDay: day };
    }
    return { ...list, droppedTaskIds: dropped.map(({ id }) => id) };
  }

  const core = fakeCore({
    config: { get: () => ({ focus: 25 }) },
    account: { get: () => anAccount() },
    timeOff: { get: () => aTimeOff({ today: today(zone) }), setWorkDay: () => aTimeOff() },
    ...answers,
    prefs: {
      // Nobody is led around.
      get: () => ({ tz: zone, onboarded: true, tourSeen: true }),
      set(patch) {
        zone = text(patch.tz, zone);
        return patch;
      },
      initialTheme: () => null,
      initialLang: () => 'en',
      ...answers.prefs,
    },
    focusLock: {
      claim: () => ({ ok: true, sessionId: 1 }),
      release: () => undefined,
      current: () => ({ otherDeviceLocked: false, otherSessionId: null }),
      ...answers.focusLock,
    },
    nudges: {
      load: () => DEFAULT_NUDGES,
      getRuntime: () => reminded,
      setRuntime(next) {
        reminded = next;
      },
      ...answers.nudges,
    },
    tags: { list: () => [], ...answers.tags },
    projects: { list: () => [], ...answers.projects },
    templates: { list: () => [], ...answers.templates },
    tasks: {
      rollover: turn,
      save(json) {
        list = JSON.parse(json);
      },
      ...answers.tasks,
    },
    progression: {
      get: grown,
      creditStoppedFocus: grown,
      recordFreeFocus: grown,
      recordTaskDone: grown,
      recordTaskUndone: grown,
      adjustFocus: grown,
      refundUnsorted: grown,
      allocateUnsorted: (moved) => ({ view, moved }),
      ...answers.progression,
    },
    window: { isMaximized: () => false, isShown: () => true, setMode: () => undefined, ...answers.window },
    timer: {
      getState: () => state,
      startFocus: start('focus'),
      startBreak: start('break'),
      pause: () => become({ ...state, isRunning: false }),
      resume: () => become({ ...state, isRunning: state.kind !== null }),
      cancel: () => become(IDLE),
      goOnFor(seconds) {
        const more = Math.max(0, seconds - state.remaining);
        return become({ ...state, total: state.total + more, remaining: state.remaining + more, isRunning: true });
      },
      ...answers.timer,
    },
  });

  return {
    ...core,
    pass: (seconds) => void become({ ...state, remaining: state.remaining - seconds }),
    finish() {
      const suggestion = { type: 'short', suggested: 5, min: 2, max: 8 } as const;
      core.tell(timer.onFocusComplete, { seconds: state.total, suggestion, beforeMidnight: 0, dayBefore: '' });
      core.tell(progression.onUpdate, view);
      become(IDLE);
    },
    get list() {
      return list;
    },
    past,
  };
}

interface Start {
  state: TimerSnapshot;
  list: TaskDocument;
  view: ProgressionView;
}
