/*
 * Follows focus through the counters it touches: the day, the totals, the freeze bank, energy,
 * experience, and the unsorted focus that can go to a task later. Most tests record something,
 * take it back or move it, and check that a counter never falls below zero and that its removed
 * twin holds only what really went. `growthOn` supplies the document and a clock that stands
 * still.
 */
import { expect, test } from 'vitest';
import { growthOn, TODAY } from '../../../test/support/progression';
import { recordTaskDone, recordTaskUndone } from './activity';
import {
  allocateUnsorted,
  graceBank,
  recordFocusSession,
  recordFreeFocus,
  refundUnsorted,
  removeFocusSession,
  shiftFocusToPrevDay,
} from './focus';

/**
 * Has to be the day before the fixture's `TODAY`, since `yesterdayOf` reckons from that.
 */
const YESTERDAY = '2026-07-14';
const MINUTE = 60_000;

test('a focus over midnight leaves its session, energy and experience with today', () => {
  const growth = growthOn();
  recordFocusSession(growth, 1500);
  shiftFocusToPrevDay(growth, 600);
  // Only the 600 seconds move. The energy stays at 100 less 25 minutes at 1.5, which is 62.5, and
  // the session is not counted again for yesterday.
  expect(growth.day()).toMatchObject({ focusSeconds: 900, focusRemovedSeconds: 600, sessions: 1, energy: 62.5 });
  expect(growth.document).toMatchObject({
    days: { [YESTERDAY]: { focusSeconds: 600, sessions: 0 } },
    totalFocusSeconds: 1500,
    freezeBankSeconds: 19_500,
    sessionsCompleted: 1,
    lastFocusAt: growth.now,
    hourly: { 12: 1500 },
  });
  expect(growth.document.aspects.mind).toBe(25);
});

// What counts as first is `sessions === 0` at the time of recording. Discipline is granted without
// a source, so taking sessions back leaves the 90 in place and the next session adds another 90.
test('the first session of a day earns discipline, again after all were taken back', () => {
  const growth = growthOn();
  const discipline = () => growth.document.aspects.discipline;
  recordFocusSession(growth, 60);
  recordFocusSession(growth, 60);
  expect(discipline()).toBe(90);
  removeFocusSession(growth, 60);
  removeFocusSession(growth, 60);
  recordFocusSession(growth, 60);
  expect(discipline()).toBe(180);
});

test('taking a part of the focus back from a task takes back all of its experience, once', () => {
  const growth = growthOn();
  recordFocusSession(growth, 3000, 'essay');
  recordFocusSession(growth, 600, 'other');
  const overall = growth.document.overallXp;
  // The ledger knows the source only as a whole: 600 of its 3000 seconds are taken back, yet all
  // 50 experience goes. The 10 of the other task stay.
  removeFocusSession(growth, 600, 'essay');
  expect(growth.document.aspects.mind).toBe(10);
  expect(growth.document.aspectsRemoved.mind).toBe(50);
  // What leaves the net sum is added to the removed one, so the two together keep their value.
  expect(growth.document.overallXp + growth.document.overallXpRemoved).toBeCloseTo(overall);
  // The ledger entry is gone by now, so no experience is left to revoke for this source.
  removeFocusSession(growth, 600, 'essay');
  expect(growth.document.aspects.mind).toBe(10);
});

test('focus of an earlier day is taken back from today: each counter gives what it has', () => {
  const growth = growthOn({
    totalFocusSeconds: 5000,
    sessionsCompleted: 9,
    freezeBankSeconds: 400,
    days: { [TODAY]: { focusSeconds: 300, energy: 50 } },
  });
  // Today has just 300 of the 1200 seconds and no session, so it gives 300 and none, while the
  // total gives all 1200. The battery gets the full 20 minutes back: 50 + 30 = 80.
  removeFocusSession(growth, 1200);
  expect(growth.day()).toMatchObject({
    focusSeconds: 0,
    focusRemovedSeconds: 300,
    sessions: 0,
    sessionsRemoved: 0,
    energy: 80,
  });
  expect(growth.document).toMatchObject({
    totalFocusSeconds: 3800,
    totalFocusRemoved: 1200,
    sessionsCompleted: 8,
    sessionsCompletedRemoved: 1,
    freezeBankSeconds: 0,
    freezeBankRemovedSeconds: 400,
  });
});

test('free focus is sorted onto a task and comes back', () => {
  const growth = growthOn();
  recordFreeFocus(growth, 600);
  // Answers what was really moved, not what was asked for.
  expect(allocateUnsorted(growth, 900)).toBe(600);
  expect(growth.day()).toMatchObject({
    freeFocusSeconds: 0,
    unsortedFocusSeconds: 0,
    unsortedFocusRemovedSeconds: 600,
  });
  // Adds to both counters again; the removed seconds are not lowered by it.
  refundUnsorted(growth, 200);
  expect(growth.day()).toMatchObject({ freeFocusSeconds: 200, unsortedFocusSeconds: 200 });
});

// The grace of 30 minutes excludes its last instant: at 29 minutes yesterday can still be sorted,
// at 30 no more. An older day is refused at any time, and today has no record here to take from.
test.each([
  { minutes: 29, day: YESTERDAY, moved: 300 },
  { minutes: 30, day: YESTERDAY, moved: 0 },
  { minutes: 5, day: '2026-07-13', moved: 0 },
  { minutes: 5, day: TODAY, moved: 0 },
])('$minutes minutes into the day, $moved seconds of $day can be sorted', ({ minutes, day, moved }) => {
  const bank = { freeFocusSeconds: 100, unsortedFocusSeconds: 400 };
  const growth = growthOn({ days: { [YESTERDAY]: bank, '2026-07-13': bank }, graceDay: TODAY, dayRolledAt: 1 });
  // Replaces the 1 given above, which would put the end of the grace far in the past.
  growth.document.dayRolledAt = growth.now - minutes * MINUTE;
  const before = growth.document.days;
  expect(allocateUnsorted(growth, 300, day)).toBe(moved);
  // The same object, not just an equal one: `growth.day()` would have replaced `days`, so a
  // refusal must come before it.
  if (moved === 0) expect(growth.document.days).toBe(before);
  else expect(growth.day(day)).toMatchObject({ unsortedFocusSeconds: 100, freeFocusSeconds: 0 });
  // Yesterday's bank is open only while `graceDay` names today, however recent the roll was.
  expect(graceBank({ ...growth.document, graceDay: YESTERDAY }, growth)).toBeNull();
});

test('a step counts among the tasks; what was never counted is not taken back', () => {
  const growth = growthOn();
  recordTaskDone(growth, 'subtask');
  expect(growth.document).toMatchObject({ tasksCompleted: 1, subtasksCompleted: 1 });
  recordTaskUndone(growth, 'subtask');
  // The counters are at zero already, so this second undo adds nothing to the removed ones either.
  recordTaskUndone(growth, 'subtask');
  expect(growth.document).toMatchObject({
    tasksCompleted: 0,
    tasksCompletedRemoved: 1,
    subtasksCompleted: 0,
    subtasksCompletedRemoved: 1,
  });
  expect(growth.day()).toMatchObject({ completions: 0, completionsRemoved: 1 });
});
