import { beforeEach, expect, test } from 'vitest';
import { type Device, startDevice } from '../../../../test/support/devices';
import { stopTime } from '../../../../test/support/time';
import { catalog } from '../../../i18n/en';
import { ACHIEVEMENTS, type AchievementStatus } from '../../../shared/progression/achievements';
import type { Sender } from '../../../shell/contract';

const from = {} as Sender;
let device: Device;
let told: string[][];

beforeEach(() => {
  stopTime('2026-07-15T12:00:00Z');
  device = startDevice();
  told = [];
  device.progression.onAchievementsUnlocked((ids) => told.push(ids));
});

const rows = () => device.pages.getAchievements([], from) as AchievementStatus[];
const earned = () => rows().flatMap(({ id, unlocked }) => (unlocked ? [id] : []));

test('every badge has its name, its goal and a place on its ladder', () => {
  expect(new Set(ACHIEVEMENTS.map(({ id }) => id)).size).toBe(ACHIEVEMENTS.length);
  for (const { id, category, metric } of ACHIEVEMENTS) {
    expect(catalog).toHaveProperty([`achv.${id}`]);
    expect(catalog).toHaveProperty([`achvcat.${category}`]);
    if (category !== 'founder') expect(catalog).toHaveProperty([`hall.goal.${metric}#other`]);
  }
});

test('badges earned at once are told together, and go again with what earned them', () => {
  device.pages.adjustFocus([1800], from);
  expect(told).toEqual([['focus1', 'sessions1', 'bond1']]);
  expect(rows().find(({ id }) => id === 'focus1')).toEqual({
    id: 'focus1',
    category: 'focus',
    metric: 'focusMinutes',
    threshold: 30,
    current: 30,
    unlocked: true,
    unlockedAt: '2026-07-15T12:00:00.000Z',
  });
  device.hall.grantFounder({ celebrate: true });
  device.pages.adjustFocus([-1800], from);
  expect(earned()).toEqual(['bond1', 'founding-tester']);
  expect(device.pages.achievementEarned(['focus1'], from)).toBe(false);
  expect(told).toHaveLength(2);
});

test('a badge earned by breaks is told at the next look', () => {
  device.progression.recordBreak(300);
  expect(told).toEqual([]);
  expect(earned()).toContain('rest1');
  expect(told).toEqual([['rest1', 'bond1']]);
});

test('time off has badges of its own', () => {
  device.timeOff.addLeave(['2026-08-01', '2026-08-02'], from);
  expect(told).toEqual([['timeoff2']]);
  for (const id of ['timeoff3', undefined, 'timeoff4']) {
    device.timeOff.addLeave(['2026-07-15', null], from);
    told = [];
    device.timeOff.endLeave([0], from);
    expect(told).toEqual(id ? [[id]] : []);
  }
});

test('what the rest of the core reports counts once, and only if it is sound', () => {
  const { hall, progression } = device;
  for (const seconds of [0.4, -5, Number.NaN, '900', 899.6]) hall.recordGroupRoomFocus(seconds);
  for (const total of [9.7, 8, Number.POSITIVE_INFINITY, null]) hall.adoptCheersSent(total);
  expect(['coop:12', 'coop:12', 'coop:', '2026-07-15', '__proto__'].map(hall.recordSkyFinished)).toEqual([
    true,
    false,
    false,
    true,
    false,
  ]);
  const shared = [12, 13, 13, 14, undefined].map((id) => ({ id, state: id === 14 ? 'failed' : 'discovered' }));
  for (const skies of [undefined, shared, shared]) hall.recordSharedSkies(skies);
  const finishedSkies = { 'coop:12': true, '2026-07-15': true, 'coop:13': true };
  expect(progression.getRaw()).toMatchObject({ groupRoomSeconds: 900, cheersSent: 9 });
  expect(progression.getRaw().finishedSkies).toEqual(finishedSkies);
  expect(told).toEqual([['groups1'], ['cheers1'], ['skies1'], ['skies2']]);
});

test('skies found in the gallery and a founder seen again are not celebrated', () => {
  const { hall } = device;
  const sky = (date: string, discovered = true) => ({ date, discovered });
  const gallery = [
    sky('2026-07-12'),
    sky('2026-07-13'),
    sky('2026-07-14'),
    sky('2026-07-15', false),
    sky('2026-02-30'),
  ];
  expect(hall.noteSkiesFromGallery(gallery)).toBe(3);
  expect(hall.noteSkiesFromGallery(gallery)).toBe(0);
  hall.grantFounder({ celebrate: false });
  expect(earned()).toEqual(['skies1', 'skies2', 'founding-tester']);
  expect(told).toEqual([]);
});
