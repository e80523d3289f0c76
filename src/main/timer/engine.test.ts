/*
 * Runs the timer engine on faked time and checks its numbers to the second and, around ticks, to
 * the millisecond. A fresh engine for each test writes its states and finished focuses into shared
 * arrays; a test moves time on by hand, which fires due ticks synchronously, then reads the
 * arrays. Two tests build an engine of their own, so they must register their listeners again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import type { BreakSuggestion, TimerSnapshot } from '../../shared/timer';
import { PomodoroEngine } from './engine';

let engine: PomodoroEngine;
let states: TimerSnapshot[];
let focuses: { seconds: number; suggestion: BreakSuggestion }[];

const MINUTE = 60_000;
const pass = (ms: number) => vi.advanceTimersByTime(ms);
/**
 * The completion listener runs inside `pass`, so the last entry already belongs to this focus.
 */
const finishFocus = (minutes: number): BreakSuggestion | undefined => {
  engine.startFocus(minutes);
  pass(minutes * MINUTE);
  return focuses.at(-1)?.suggestion;
};

beforeEach(() => {
  stopTime();
  engine = new PomodoroEngine();
  states = [];
  focuses = [];
  engine.onState((state) => states.push(state));
  engine.onFocusComplete((seconds, suggestion) => focuses.push({ seconds, suggestion }));
});

// A length that is not above 0, NaN included, falls back to the configured 25 minutes; an endless
// one is cut to 24 hours, 86,400 seconds.
test.each([
  ['no length', undefined, 1500],
  ['nothing', 0, 1500],
  ['less than nothing', -5, 1500],
  ['no number', Number.NaN, 1500],
  ['half a minute', 0.5, 30],
  ['endless', Number.POSITIVE_INFINITY, 86_400],
])('a focus of %s lasts %s → %s seconds', (_, minutes, total) => {
  expect(engine.startFocus(minutes).total).toBe(total);
});

test('a short focus from start to end', () => {
  const startedAt = Date.now();
  expect(engine.startFocus(0.5)).toEqual({ kind: 'focus', remaining: 30, total: 30, isRunning: true, startedAt });
  // The first tick is due after 1000 ms plus the margin of 30, so at 1029 only the start has been
  // told.
  pass(1029);
  expect(states).toHaveLength(1);
  pass(1);
  expect(states.at(-1)?.remaining).toBe(29);

  pass(28_969);
  expect(focuses).toEqual([]);
  pass(1);
  expect(focuses).toMatchObject([{ seconds: 30 }]);
  // The start, 29 ticks from 1030 to 29,030 ms, and the idle state at 30,000 make 31.
  expect(states).toHaveLength(31);
  // A finished period keeps its total, whereas `cancel` sets it to 0.
  expect(states.at(-1)).toStrictEqual({ kind: null, remaining: 0, total: 30, isRunning: false });
  expect(vi.getTimerCount()).toBe(0);
});

test('neither pauses nor sleep count', () => {
  engine.startFocus(1);
  pass(10_400);
  expect(engine.pause()).toMatchObject({ remaining: 50, isRunning: false });
  pass(MINUTE);
  engine.wake();
  expect(engine.pause()).toMatchObject({ remaining: 50, isRunning: false });
  engine.resume();
  // The 0.4 s left over from before the pause still count: 10.4 + 9.6 = 20 seconds sat, 40 left.
  pass(9_600);
  expect(engine.snapshot().remaining).toBe(40);

  const told = states.length;
  engine.suspend();
  pass(MINUTE);
  expect(states).toHaveLength(told);
  // A sleeping period still passes as running, so `resume` changes nothing; only `wake` starts the
  // count again, and a second `wake` does nothing.
  expect(engine.resume()).toMatchObject({ remaining: 40, isRunning: true });
  engine.wake();
  engine.wake();
  expect(states).toHaveLength(told + 1);

  engine.suspend();
  expect(engine.pause()).toMatchObject({ remaining: 40, isRunning: false });
  engine.wake();
  pass(MINUTE);
  expect(engine.resume().remaining).toBe(40);
  pass(39_999);
  expect(focuses).toHaveLength(0);
  pass(1);
  expect(focuses).toMatchObject([{ seconds: 60 }]);
});

test('a late tick delays no other, and the wall clock does not matter', () => {
  let now = 0;
  engine = new PomodoroEngine({ focus: 1 }, () => now);
  engine.onState((state) => states.push(state));
  engine.startFocus();
  now = 5700;
  vi.setSystemTime('2020-01-01');
  // The tick sees 5.7 s on the engine's clock and aims at 6030 ms, hence the next one after 330
  // ms, not 1000.
  pass(1030);
  expect(states.at(-1)?.remaining).toBe(55);
  now = 6030;
  pass(330);
  expect(states.at(-1)?.remaining).toBe(54);
});

test('what is stopped or replaced does not complete', () => {
  engine.startFocus(1);
  pass(30_000);
  engine.startBreak();
  expect(states.at(-1)).toMatchObject({ kind: 'break', total: 300 });
  expect(engine.cancel()).toStrictEqual({ kind: null, remaining: 0, total: 0, isRunning: false });
  const told = states.length;
  engine.pause();
  engine.resume();
  engine.wake();
  pass(10 * MINUTE);
  expect(states).toHaveLength(told);
  expect(focuses).toEqual([]);
});

// A fifth is rounded and held between 5 and 10 minutes: 37.5 gives 7.5, so 8, and at most 12; 10
// gives 2, raised to 5.
test.each([
  [10, { type: 'short', suggested: 5, min: 2, max: 8 }],
  [37.5, { type: 'short', suggested: 8, min: 2, max: 12 }],
  [60, { type: 'short', suggested: 10, min: 2, max: 15 }],
])('after %s minutes of focus comes a short break', (minutes, suggestion) => {
  expect(finishFocus(minutes)).toEqual(suggestion);
});

test('every fourth finished focus of a day is followed by a long break', () => {
  // Focuses and breaks take 852 minutes together, so a start at midnight keeps them within one
  // day.
  vi.setSystemTime(new Date(2026, 2, 4));
  const types = [25, 25, 25, 25, 180, 180, 180, 180, 5, 5, 5, 5].map((minutes) => {
    // Neither a cancelled focus nor a finished break may move the count towards the long break.
    engine.startFocus();
    engine.cancel();
    engine.startBreak(1);
    pass(MINUTE);
    const { type, suggested, max } = finishFocus(minutes) ?? {};
    return type === 'long' ? [suggested, max] : type;
  });
  const short = ['short', 'short', 'short'];
  // Four of 180 minutes make 144, cut to 40; four of 5 make 4, raised to 15, with a longest of
  // 22.5, rounded to 23.
  expect(types).toEqual([...short, [20, 30], ...short, [40, 60], ...short, [15, 23]]);
  // One focus on the 4th is left over; were it carried on, the third of the 5th would bring the
  // long break.
  const next = [4, 5, 5, 5, 5].map((day) => {
    vi.setSystemTime(new Date(2026, 2, day, 20));
    return finishFocus(25)?.type;
  });
  expect(next).toEqual(['short', ...short, 'long']);
});

// Growth stops at whole minutes below the longest length, and shrinking at one minute. Ten minutes
// into 25, giving back 30 moves 24: the plan is 60 seconds, nothing is left, and the answer is
// null.
test.each([
  // planned, after minutes, asked, longest → moved, planned seconds, seconds left
  [25, 10, 5, 180, 5, 1800, 1200],
  [25, 10, 0.2, 180, 1, 1560, 960],
  [170, 0, 15, 180, 10, 10_800, 10_800],
  [179.5, 0, 15, 180, 0, 10_770, 10_770],
  [25, 0, 15, 20, 0, 1500, 1500],
  [25, 0, Number.NaN, 180, 0, 1500, 1500],
  [25, 10, -0.2, 180, -1, 1440, 840],
  [25, 0, -30, 180, -24, 60, 60],
  [25, 10, -30, 180, null, 60, 0],
  [0.5, 0, -1, 180, 0, 30, 30],
])('a focus of %s minutes, after %s, moved by %s up to %s', (length, after, asked, max, moved, total, remaining) => {
  for (const paused of [false, true]) {
    engine.startFocus(length);
    pass(after * MINUTE);
    if (paused) engine.pause();
    expect(engine.extendFocus(asked, max)).toBe(moved);
    expect(engine.snapshot()).toMatchObject({ kind: 'focus', total, remaining });
    engine.resume();
    // With nothing left the end is due at once; the extra millisecond lets it fire.
    pass(remaining * 1000 + 1);
    expect(focuses.pop()?.seconds).toBe(total);
  }
});

// With 300 s left, 1499.6 rounds to 1500 and adds 1200 to the plan. A focus that would run longer
// anyway stays as it is, and 170 minutes can gain only the 600 s up to 180.
test.each([
  // planned, after minutes, asked, longest → planned seconds, seconds left
  [25, 20, 1499.6, 180, 2700, 1500],
  [50, 10, 1500, 180, 3000, 2400],
  [170, 160, 1500, 180, 10_800, 1200],
  [25, 20, Number.NaN, 180, 1500, 300],
])('a focus of %s minutes, after %s, goes on for %s s', (length, after, asked, max, total, remaining) => {
  for (const paused of [false, true]) {
    engine.startFocus(length);
    pass(after * MINUTE);
    if (paused) engine.pause();
    // Unlike `extendFocus`, this also sets a paused focus running.
    expect(engine.goOnFor(asked, max)).toMatchObject({ total, remaining, isRunning: true });
    pass(remaining * 1000 + 1);
    expect(focuses.pop()?.seconds).toBe(total);
  }
});

test('only an open focus can be extended', () => {
  expect(engine.extendFocus(5)).toBeNull();
  engine.startBreak();
  expect(engine.extendFocus(5)).toBeNull();
  expect(engine.goOnFor(1500, 180)).toMatchObject({ kind: 'break', total: 300 });
});

test('a listener that fails stops neither the others nor the end', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  engine = new PomodoroEngine();
  const heard: string[] = [];
  const fail = () => {
    throw new Error('no');
  };
  engine.onFocusComplete(fail);
  engine.onFocusComplete(() => heard.push('complete'));
  engine.onState(fail);
  const end = engine.onState(({ kind }) => heard.push(kind ?? 'idle'));
  // 0.6 s rounds to a total of one second, which ends before any tick could tell a state in
  // between.
  engine.startFocus(0.01);
  pass(1000);
  expect(heard).toEqual(['focus', 'complete', 'idle']);
  end();
  engine.startFocus();
  expect(heard).toHaveLength(3);
});

test('a changed configuration counts from the next focus on', () => {
  engine.startFocus();
  expect(engine.setConfig({ focus: 50 }).total).toBe(1500);
  expect(engine.getConfig()).toEqual({ focus: 50 });
  expect(engine.startFocus().total).toBe(3000);
});
