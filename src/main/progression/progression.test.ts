import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startDevice } from '../../../test/support/devices';
import { startProgression } from '../../../test/support/progression';
import { temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import type { Sender } from '../../shell/contract';

const from = {} as Sender;
const MINUTE = 60_000;
let dataFolder: string;

beforeEach(() => {
  stopTime('2026-07-15T10:00:00Z');
  const folder = temporaryFolder();
  dataFolder = folder.dataFolder;
  onTestFinished(folder.remove);
});

const start = (options?: { tz?: string }) => startProgression(dataFolder, options);

test('what was earned is there after a restart; each user has their own', () => {
  const first = start();
  first.progression.creditCompletedFocus(1500, 0);
  const { progression, scope } = start();
  expect(progression.getView()).toMatchObject({ totalFocusMinutes: 25, streak: 1 });
  scope.switchScope('ann@example.com', true);
  scope.markScopeReady();
  scope.switchScope(null, false);
  expect(progression.getView()).toMatchObject({ totalFocusMinutes: 0, streak: 0 });
});

test('the first look stores the freezes that everyone begins with, once', () => {
  const { progression, store, file } = start();
  expect(progression.getView().streakFreeze.bankSeconds).toBe(18_000);
  expect(store.peek(file())).toMatchObject({ freezeGranted: true, achievementsBackfilled: true });

  for (const [stored, bank] of [
    [{ freezeBankSeconds: 100 }, 18_000],
    [{ freezeBankSeconds: 20_000 }, 20_000],
    [{ freezeBankSeconds: 100, freezeGranted: true, achievementsBackfilled: true }, 100],
  ] as const) {
    writeFileSync(file(), JSON.stringify(stored));
    expect(start().progression.getView().streakFreeze.bankSeconds).toBe(bank);
  }
});

test('while a change of user settles, a page changes nothing and nobody hears of it; the core does', () => {
  const { progression, scope, pages, moments } = start();
  const heard = vi.fn();
  progression.onStreakExtended(heard);
  scope.switchScope('ann@example.com', true);
  expect(pages.adjustFocus([3000], from)).toMatchObject({ totalFocusMinutes: 0, streak: 0 });
  expect(pages.allocateUnsorted([60], from)).toMatchObject({ moved: 0 });
  expect(heard).not.toHaveBeenCalled();
  expect(moments.list()).toEqual([]);

  scope.asScopeOwner(() => progression.creditCompletedFocus(3000, 0));
  expect(heard).toHaveBeenCalledWith({ scope: scope.currentScope(), date: '2026-07-15', streak: 1 });
  expect(progression.getView().totalFocusMinutes).toBe(50);
});

test('a listener may change progression in its turn, and one that fails stops nothing', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { progression } = start();
  progression.onGrant(() => {
    throw new Error('no');
  });
  progression.onStreakExtended(() => progression.recordBreak(60));
  progression.creditCompletedFocus(1500, 0);
  expect(progression.dayFocus('2026-07-15')).toEqual({ focusSeconds: 1500, freeFocusSeconds: 0 });
  progression.look(({ days }) => expect(days['2026-07-15']).toMatchObject({ focusSeconds: 1500, breakSeconds: 60 }));
});

test('a focus counts up to the limit that the service named, in later runs too', () => {
  const { progression, cap } = start();
  const credited = () => {
    const before = progression.dayFocus('2026-07-15').focusSeconds;
    progression.creditCompletedFocus(200 * 60, 0);
    return (progression.dayFocus('2026-07-15').focusSeconds - before) / 60;
  };
  expect(credited()).toBe(180);
  for (const wrong of [0, 1441, '90', Number.NaN, null]) cap.noteServerFocusCap(wrong);
  expect(progression.getView()).toMatchObject({ focusMaxBlockMinutes: 180, focusMaxBlockKnown: false });
  cap.noteServerFocusCap(240.4);
  expect(credited()).toBe(200);
  expect(JSON.parse(readFileSync(join(dataFolder, 'focus-cap.json'), 'utf8'))).toEqual({ maxBlockMinutes: 240 });
  expect(start().progression.getView()).toMatchObject({ focusMaxBlockMinutes: 240, focusMaxBlockKnown: true });
});

test('the installation keeps its id', () => {
  const id = start().deviceId();
  expect(id).toMatch(/^[0-9a-f-]{36}$/);
  expect(start().deviceId()).toBe(id);
  writeFileSync(join(dataFolder, 'tovrin-device.json'), '{}');
  expect(start().deviceId()).not.toBe(id);
});

test('who never quits shows up each day as somebody does who starts the program in the morning', () => {
  const lives = [false, true].map((quits) => {
    stopTime('2026-07-15T08:00:00Z');
    const folder = temporaryFolder();
    onTestFinished(folder.remove);
    let { progression } = startProgression(folder.dataFolder);
    progression.registerDay();
    for (let day = 0; day < 8; day += 1) {
      if (quits && day > 0) {
        ({ progression } = startProgression(folder.dataFolder));
        progression.registerDay();
      }
      progression.noteDayRollover();
      progression.noteDayRollover();
      progression.creditCompletedFocus(1500, 0);
      vi.advanceTimersByTime(24 * 60 * MINUTE);
    }
    return progression.look(({ aspects, days, achievements }) => ({ aspects, days, achievements }));
  });
  expect(Object.keys(lives[0]?.days ?? {})).toHaveLength(8);
  expect(lives[0]).toEqual(lives[1]);
});

test('who signs in at a computer that does not know them yet has not just shown up for the first time', () => {
  const { progression } = start();
  const told = vi.fn();
  progression.onGrant(told);
  progression.onAchievementsUnlocked(told);
  // The list is turned to today before the account's growth has come, and again with each sync.
  progression.noteDayRollover();
  progression.noteDayRollover();
  expect(told).not.toHaveBeenCalled();
  vi.advanceTimersByTime(24 * 60 * MINUTE);
  progression.noteDayRollover();
  expect(told).toHaveBeenCalled();
});

test('recovered focus of yesterday counts there, its session today', () => {
  const { progression } = start();
  progression.creditStoppedFocus(1200, { free: true, beforeMidnight: 1200, dayBefore: '2026-07-14' });
  progression.creditStoppedFocus(600, { free: true });
  expect(progression.dayFocus('2026-07-14')).toEqual({ focusSeconds: 1200, freeFocusSeconds: 1200 });
  expect(progression.dayFocus('2026-07-15')).toEqual({ focusSeconds: 600, freeFocusSeconds: 600 });
  progression.noteDayRollover();
  expect(progression.getView()).toMatchObject({
    todaySessions: 2,
    streak: 1,
    unsortedFocusSeconds: 600,
    unsortedGrace: { day: '2026-07-14', seconds: 1200, expiresAt: Date.now() + 30 * MINUTE },
  });
});

test('a focus over midnight holds the bridge until it ends, in the zone of the user', () => {
  const { progression } = start();
  progression.creditCompletedFocus(900, 0);
  stopTime('2026-07-17T21:50:00Z');
  const begun = Date.now();
  progression.noteFocusOpen(begun);
  vi.advanceTimersByTime(20 * MINUTE);
  progression.noteDayRollover();
  const frozen = () => progression.look(({ frozenDays }) => Object.keys(frozenDays));
  expect(frozen()).toEqual([]);
  expect(progression.streakNow()).toMatchObject({ date: '2026-07-18', streak: 3, met: false });
  progression.noteFocusOpen(begun);
  expect(frozen()).toEqual([]);
  progression.noteFocusOpen(null);
  expect(frozen().sort()).toEqual(['2026-07-16', '2026-07-17']);
});

test('a focus that rested over the weekend saves the Friday on which it began, and its freezes carry the rest', () => {
  const { progression } = start();
  stopTime('2026-07-17T19:00:00Z');
  progression.noteFocusOpen(Date.now());
  stopTime('2026-07-20T06:00:00Z');
  progression.noteDayRollover();
  progression.creditCompletedFocus(1800, 900, '2026-07-17');
  progression.noteFocusOpen(null);
  expect(progression.look(({ frozenDays }) => Object.keys(frozenDays).sort())).toEqual(['2026-07-18', '2026-07-19']);
  expect(progression.streakNow()).toMatchObject({ streak: 4, met: true });
});

test.each([
  { end: '2026-07-18T06:00:00Z', minutes: 45, frozen: [], streak: 2 },
  { end: '2026-07-20T06:00:00Z', minutes: 45, frozen: ['2026-07-18', '2026-07-19'], streak: 4 },
  { end: '2026-07-18T06:00:00Z', minutes: 10, frozen: ['2026-07-17'], streak: 2 },
])('$minutes minutes of Friday that a page stops at $end count for Friday', ({ end, minutes, frozen, streak }) => {
  const { progression } = start();
  stopTime('2026-07-16T19:00:00Z');
  progression.creditCompletedFocus(900, 0);
  stopTime('2026-07-17T19:00:00Z');
  progression.noteFocusOpen(Date.now());
  stopTime(end);
  progression.noteDayRollover();
  // The timer stands still before the page tells what it was for.
  progression.noteFocusOpen(null);
  const [seconds, beforeMidnight] = [minutes * 60 + 300, minutes * 60];
  progression.creditStoppedFocus(seconds, { free: true, banked: 120, beforeMidnight, dayBefore: '2026-07-17' });
  progression.noteDayRollover();
  expect(progression.look(({ frozenDays }) => Object.keys(frozenDays).sort())).toEqual(frozen);
  expect(progression.streakNow()).toMatchObject({ streak, met: false });
  const today = end.slice(0, 10);
  expect(progression.dayFocus(today)).toEqual({ focusSeconds: 300, freeFocusSeconds: 300 });
  const friday = { focusSeconds: beforeMidnight, freeFocusSeconds: beforeMidnight - 120 };
  expect(progression.dayFocus('2026-07-17')).toEqual(friday);
});

test('a focus costs the same energy whether it is stopped or runs to its end, with a pause in it or none', () => {
  const energies = [false, true].map((isStopped) => {
    stopTime('2026-07-15T10:00:00Z');
    const { progression } = startDevice();
    progression.creditCompletedFocus(1500, 0);
    progression.noteSessionRunning(Date.now());
    vi.advanceTimersByTime(45 * MINUTE);
    if (isStopped) progression.noteSessionRunning(null);
    if (isStopped) progression.creditStoppedFocus(900, { free: true });
    else progression.creditCompletedFocus(900, 0);
    return progression.getView().energy;
  });
  expect(energies).toEqual([40, 40]);
});

test('a focus that a killed process has left was no rest either, whatever the user before has done since', () => {
  const { progression, scope } = start();
  const signIn = (who: string) => {
    scope.switchScope(`${who}@example.com`, true);
    scope.markScopeReady();
  };
  signIn('ann');
  progression.creditCompletedFocus(1500, 0);
  signIn('ben');
  progression.noteSessionRunning(Date.now());
  vi.advanceTimersByTime(10 * MINUTE);
  progression.noteSessionRunning(null);
  vi.advanceTimersByTime(10 * MINUTE);
  signIn('ann');
  progression.creditStoppedFocus(900, { free: true });
  // Five minutes of rest came before.
  expect(progression.getView().energy).toBe(50);
});

test('a longer streak waits for the page that celebrates it, until the day is over', () => {
  const { pages, progression } = start();
  const moment = { scope: 'guest', date: '2026-07-15', streak: 1 };
  progression.creditCompletedFocus(1500, 0);
  pages.streakAck(['guest', 15], from);
  pages.streakAck(['guest', '2026-07-14'], from);
  pages.streakAck(['else', '2026-07-15'], from);
  expect(pages.streakPending([], from)).toEqual(moment);
  expect(pages.streakNow([], from)).toEqual({ ...moment, met: true });
  pages.streakAck(['guest', '2026-07-15'], from);
  expect(pages.streakPending([], from)).toBeNull();

  stopTime('2026-07-16T10:00:00Z');
  progression.creditCompletedFocus(1500, 0);
  stopTime('2026-07-17T10:00:00Z');
  expect(pages.streakPending([], from)).toBeNull();
});

test('the service knows of focus on other devices, for the user whom it was asked about', () => {
  const { progression, scope } = start();
  progression.creditCompletedFocus(3600, 0);
  const energyAfter = (minutes: number) => {
    vi.advanceTimersByTime(minutes * MINUTE);
    return progression.getView().energy;
  };
  expect(energyAfter(10)).toBe(30);
  progression.noteServerEnergy(1, Date.now());
  expect(energyAfter(30)).toBe(20);
  progression.noteServerEnergy(-1, undefined);
  expect(progression.getView()).toMatchObject({ energy: 50, energyIdlePerMin: 1, energyBusySince: null });
  progression.noteServerEnergy(undefined, Date.now());
  scope.switchScope('ann@example.com', true);
  expect(progression.getView()).toMatchObject({ energyIdlePerMin: 2, energyBusySince: null });
});
