import { expect, test } from 'vitest';
import { growthOn, TODAY } from '../../../../test/support/progression';
import { addDays } from '../../../shared/days';
import { mergeRemote } from './merge';

const ago = (days: number) => addDays(TODAY, -days);
type Stored = NonNullable<Parameters<typeof growthOn>[0]>;

function merged(local: Stored, remote: Stored) {
  const growth = growthOn(local);
  mergeRemote(growth, remote);
  return growth;
}

const leave = { from: '2026-08-01', to: '2026-08-05', editedAt: 10 };
const schedule = (since: string) => ({ weekdays: [6], since });

test.each<{ when: string; local: Stored; remote: Stored; result: Stored }>([
  {
    when: 'a badge keeps its first day',
    local: { achievements: { water1: '2026-07-05T08:00:00.000Z', move1: '2026-07-01T08:00:00.000Z' } },
    remote: { achievements: { water1: '2026-07-03T08:00:00.000Z', move1: '2026-07-02T08:00:00.000Z' } },
    result: { achievements: { water1: '2026-07-03T08:00:00.000Z', move1: '2026-07-01T08:00:00.000Z' } },
  },
  {
    when: 'a leave removed later than it was edited is gone',
    local: { leaves: [leave] },
    remote: { leavesRemoved: { [leave.from]: 10 } },
    result: { leaves: [], leavesRemoved: { [leave.from]: 10 } },
  },
  {
    when: 'a leave edited after its removal stays',
    local: { leavesRemoved: { [leave.from]: 9 } },
    remote: { leaves: [leave] },
    result: { leaves: [leave] },
  },
  {
    when: 'the later edit of a leave holds, of two at a time the longer',
    local: { leaves: [leave, { from: '2026-09-01', to: null, editedAt: 5 }] },
    remote: {
      leaves: [
        { ...leave, to: '2026-08-02', editedAt: 11 },
        { from: '2026-09-01', to: '2026-09-02', editedAt: 5 },
      ],
    },
    result: {
      leaves: [
        { ...leave, to: '2026-08-02', editedAt: 11 },
        { from: '2026-09-01', to: null, editedAt: 5 },
      ],
    },
  },
  {
    when: 'a later schedule replaces the one here',
    local: { restSchedule: schedule('2026-07-06') },
    remote: { restSchedule: schedule('2026-07-13') },
    result: { restSchedule: schedule('2026-07-13') },
  },
  {
    when: 'a device without a schedule replaces none',
    local: { restSchedule: schedule('2026-07-06') },
    remote: { restSchedule: null },
    result: { restSchedule: schedule('2026-07-06') },
  },
  {
    when: 'a schedule that was removed later is gone',
    local: { restSchedule: schedule('2026-07-06'), restScheduleAt: 5 },
    remote: { restSchedule: null, restScheduleAt: 6 },
    result: { restSchedule: null, restScheduleAt: 6 },
  },
  {
    when: 'freezes spent stay spent, except on days that were off',
    local: { frozenDays: { [ago(1)]: true } },
    remote: { frozenDays: { [ago(3)]: true }, restDays: { [ago(1)]: true } },
    result: { frozenDays: { [ago(3)]: true } },
  },
  {
    when: 'a freeze spent on a day of focus at another device is back, for the day that was missed',
    local: { bridgeDay: TODAY, frozenDays: { [ago(2)]: true }, freezeBankSeconds: 7200 },
    remote: { days: { [ago(2)]: { focusSeconds: 900, sessions: 1 } }, freezeBankSeconds: 7200 },
    result: { frozenDays: { [ago(1)]: true } },
  },
  {
    when: 'focus at another device before days off carries the streak over what was missed in between',
    local: { bridgeDay: TODAY, leaves: [{ from: ago(3), to: ago(2), editedAt: 1 }], frozenDays: { [ago(1)]: true } },
    remote: { days: { [ago(5)]: { focusSeconds: 900, sessions: 1 } } },
    result: { frozenDays: { [ago(1)]: true, [ago(4)]: true } },
  },
  {
    when: 'days marked off at another device carry the streak over what was missed beside them, also after the next focus',
    local: { bridgeDay: TODAY, days: { [ago(5)]: { focusSeconds: 900 }, [ago(1)]: { focusSeconds: 900 } } },
    remote: { restDays: { [ago(4)]: true, [ago(3)]: true } },
    result: { frozenDays: { [ago(2)]: true } },
  },
  {
    when: 'what a device keeps for itself stays',
    local: { graceDay: TODAY, dayRolledAt: 5 },
    remote: { graceDay: ago(1), dayRolledAt: 9 },
    result: { graceDay: TODAY, dayRolledAt: 5 },
  },
])('$when', ({ local, remote, result }) => {
  expect(merged(local, remote).document).toMatchObject(result);
});

test('leaves filed apart share no day: the one that begins later ends the other, and what lies inside one goes', () => {
  const filed = (from: string, to: string | null, editedAt: number) => ({ from, to, editedAt });
  const { document, now } = merged(
    { leaves: [filed('2026-08-01', '2026-08-10', 1), filed('2026-09-01', null, 2)] },
    {
      leaves: [
        filed('2026-08-03', '2026-08-04', 3),
        filed('2026-08-08', '2026-08-12', 4),
        filed('2026-09-05', null, 5),
      ],
    },
  );
  expect(document.leaves).toEqual([
    filed('2026-08-01', '2026-08-07', now),
    filed('2026-08-08', '2026-08-12', 4),
    filed('2026-09-01', '2026-09-04', now),
    filed('2026-09-05', null, 5),
  ]);
});

test('a day takes the larger counts and the later energy; one that only the other knows comes as it is', () => {
  const { days } = merged(
    { days: { [TODAY]: { focusSeconds: 100, breakSeconds: 60, energy: 40, energyAt: 7 } } },
    {
      days: {
        [TODAY]: { focusSeconds: 50, focusRemovedSeconds: 50, activityMinutes: 5, energy: 90, energyAt: 8 },
        [ago(1)]: { sessions: 2, energy: 30, energyAt: 3 },
      },
    },
  ).document;
  const today = { focusSeconds: 50, focusRemovedSeconds: 50, breakSeconds: 60, activityMinutes: 5 };
  expect(days[TODAY]).toMatchObject({ ...today, energy: 90, energyAt: 8 });
  expect(days[ago(1)]).toMatchObject({ sessions: 2, focusSeconds: 0, energy: 30, energyAt: 3 });
});

test('badges that the whole has earned are unlocked in silence', () => {
  const day = { focusSeconds: 900, sessions: 1 };
  const growth = merged({ days: { [ago(2)]: day, [TODAY]: day } }, { days: { [ago(1)]: day }, overallXp: 500 });
  expect(Object.keys(growth.document.achievements)).toEqual(['streak1', 'bond1']);
  expect(growth.news).toEqual([]);
});
