/*
 * Checks what calendarDays answers for past days, today and days ahead. The open helper builds a
 * fresh lookup from fixtures around a fixed today, and the tests then ask it for single dates.
 * They cover which work counts, how work, leaves and standing days off rank against each other,
 * and what a coming day plans.
 */
import { expect, test } from 'vitest';
import type { TimeOffState } from '../../../../../shared/progression/timeOff';
import { aStep, aTask, aTemplate, aTimeOff } from '../../../testing/fixtures';
import { withPlaces } from '../../history/pastDays';
import { calendarDays, doneCount } from './days';

/** A Wednesday. */
const TODAY = '2026-03-04';

const leave = (index: number, from: string, to: string | null, note?: string): TimeOffState['leaves'][number] => ({
  ...{ index, from, to, note, status: 'active', locked: false, startLocked: false, deletable: false },
});

/**
 * The dates given are the resting days; with none, it is a current week in which nothing is
 * declared off.
 */
const week = (...rest: string[]): TimeOffState['weeks'] => [
  {
    weekStart: '2026-03-02',
    kind: 'current',
    editable: true,
    days: rest.map((date) => ({ date, weekday: 0, rest: true, editable: true, blocked: null })),
  },
];

/**
 * One task for each case: not done, done with one of two steps, ticked though its only step was
 * not, and done without steps but with 300 seconds sorted to it later.
 */
const PAST = withPlaces([
  {
    date: '2026-03-02',
    freeFocusSeconds: 600,
    tasks: [
      aTask('Left', { minutes: 5 }),
      aTask('Essay', { done: true, minutes: 30, chunks: [aStep('Draft', { minutes: 20, done: true }), aStep('Read')] }),
      aTask('Ticked', { done: true, chunks: [aStep('Never begun')] }),
      { ...aTask('Run', { done: true, minutes: 10 }), sortedSeconds: 300 },
    ],
  },
]);

/**
 * The first argument changes the time off state, the second the other sources. Each call starts
 * with an empty cache of days.
 */
const open = (more: Partial<TimeOffState> = {}, rest: Partial<Parameters<typeof calendarDays>[0]> = {}) =>
  calendarDays({
    timeOff: aTimeOff({ today: TODAY, ...more }),
    workOverrideDay: null,
    past: PAST,
    tasks: [],
    templates: [],
    ...rest,
  });

test('a day shows what was done of its tasks, and its free focus less what was sorted since', () => {
  const { done, taskMinutes, freeMinutes } = open()('2026-03-02');
  // Left and Ticked drop out, yet the indexes 1 and 3 still count them, since they point into the
  // stored day. The 30 minutes of Essay itself are ignored because it has steps.
  expect(done).toMatchObject([
    { title: 'Essay', minutes: 0, steps: [{ title: 'Draft', minutes: 20 }], at: { taskIndex: 1 } },
    { title: 'Run', minutes: 10, steps: [], at: { taskIndex: 3 } },
  ]);
  // One step of Essay and the stepless Run make 2 things, and 20 + 10 makes 30 minutes. Of 600
  // free seconds 300 were sorted, which leaves 5 minutes.
  expect([doneCount(done), taskMinutes, freeMinutes]).toEqual([2, 30, 5]);
  // A task without plannedFor belongs to today; the other one is filed under its own date.
  const tasks = [aTask('Now', { done: true }), aTask('Later', { done: true, plannedFor: '2026-03-05' })];
  expect(open({}, { tasks })(TODAY).done).toMatchObject([{ title: 'Now', at: { taskId: 'Now' } }]);
});

test('what was done wins over rest; a leave is irregular, also where a standing day off lies in it', () => {
  const leaves = [
    leave(0, '2026-03-01', '2026-03-02', 'Flu'),
    leave(1, '2026-03-04', null),
    leave(2, '2026-03-20', '2026-03-22'),
  ];
  // Up to today the list in timeOffDays decides; after it the schedule, the weeks and the leaves
  // do. The schedule starts on 2026-03-09, so the Sundays 15 and 22 are the ones it can bring
  // here.
  const day = open({
    leaves,
    timeOffDays: ['2026-02-22', '2026-03-01', '2026-03-02', TODAY],
    restSchedule: { weekdays: [0], since: '2026-03-09' },
    weeks: week('2026-03-07'),
  });
  const rests = [
    '2026-02-22',
    '2026-03-01',
    '2026-03-02',
    TODAY,
    '2026-03-05',
    '2026-03-07',
    '2026-03-15',
    '2026-03-22',
  ];
  // March 2 lies in a leave but has finished work, so it is not off. March 22 is both a Sunday and
  // part of a leave, and the leave wins.
  expect(rests.map((date) => day(date).rest)).toEqual([
    'regular',
    'irregular',
    null,
    'irregular',
    // An open leave says nothing of the days ahead.
    null,
    'regular',
    'regular',
    'irregular',
  ]);
  expect(day('2026-03-01').leave?.note).toBe('Flu');
});

test('a leave is off from its first day on, also in the week that has begun', () => {
  // The current week declares no day off, and the leave must count all the same.
  expect(open({ leaves: [leave(0, '2026-03-05', '2026-03-06')], weeks: week() })('2026-03-06').rest).toBe('irregular');
});

test('a day ahead brings what is planned and what repeats, each title once; a day off brings nothing', () => {
  const tasks = [
    aTask('Essay', { plannedFor: '2026-03-05' }),
    aTask('Run', { id: 'made', plannedFor: '2026-03-05', templateId: 'run' }),
    aTask('Old', { plannedFor: '2026-03-02' }),
  ];
  const templates = [aTemplate('Essay'), aTemplate('Read'), aTemplate('Gone', { archived: true })];
  const day = open({ restSchedule: { weekdays: [0] } }, { tasks, templates });
  // The tasks come first and claim their titles, so the template Essay adds nothing and the entry
  // keeps its taskId alone. Read has no task yet, and the archived template is left out.
  expect(day('2026-03-05').plan).toEqual([
    { title: 'Essay', taskId: 'Essay' },
    { title: 'Run', taskId: 'made', templateId: 'run' },
    { title: 'Read', templateId: 'Read' },
  ]);
  // A past day, today, a plain day ahead and a Sunday off. On March 6 no task is planned, so the 2
  // are the templates Essay and Read.
  const plans = ['2026-03-02', TODAY, '2026-03-06', '2026-03-08'].map((date) => [
    day(date).isPlanned,
    day(date).plan.length,
  ]);
  expect(plans).toEqual([
    [false, 0],
    [false, 0],
    [true, 2],
    [false, 0],
  ]);
});
