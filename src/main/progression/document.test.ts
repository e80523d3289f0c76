import { expect, test } from 'vitest';
import { syncedForm } from './document';
import { readDocument } from './seed';

test('a field of the wrong shape has its default, while the rest is kept', () => {
  const document = readDocument({
    levelingSeeded: true,
    totalFocusSeconds: 600,
    sessionsCompleted: 'many',
    waterCount: -3,
    aspects: [],
    aspectsRemoved: { mind: 4, body: null },
    freezeBankSeconds: null,
    days: {
      '2026-07-14': { focusSeconds: 600, sessions: null, energy: 'full', mood: 'good' },
      '2026-02-30': { focusSeconds: 1 },
      '2026-07-13': 7,
    },
    frozenDays: [],
    restSchedule: { weekdays: [6, 6, 0, 3, 9] },
    leaves: [{ from: '2026-07-20' }, { from: '2026-08-01', to: 'soon' }, { to: '2026-07-20' }],
    hourly: JSON.parse('{"9": 60, "__proto__": 5}'),
    later: 'a newer version wrote this',
  });
  expect(document).toMatchObject({
    totalFocusSeconds: 600,
    sessionsCompleted: 0,
    waterCount: 0,
    aspects: { mind: 0, social: 0 },
    aspectsRemoved: { mind: 4, body: 0 },
    freezeBankSeconds: 18_000,
    frozenDays: {},
    restSchedule: { weekdays: [0, 6] },
    later: 'a newer version wrote this',
  });
  expect(document.days).toEqual({
    '2026-07-14': expect.objectContaining({ focusSeconds: 600, sessions: 0, mood: 'good' }),
  });
  expect(document.days['2026-07-14']).not.toHaveProperty('energy');
  expect(document.leaves).toEqual([
    { from: '2026-07-20', to: null, editedAt: 0 },
    { from: '2026-08-01', to: '2026-08-01', editedAt: 0 },
  ]);
  expect(Object.keys(document.hourly)).toEqual(['9', '__proto__']);
  expect(readDocument([])).toEqual(readDocument({}));
});

test('a document from before there was experience gets what its counters would have earned', () => {
  const before = {
    totalFocusSeconds: 3600,
    nudgesHonored: 2,
    activityMinutes: 10,
    socialMinutes: 5,
    days: { '2026-07-13': { sessions: 1 }, '2026-07-14': { sessions: 0 }, '2026-07-15': { sessions: 3 } },
  };
  const aspects = { mind: 60, body: 36, discipline: 180, bond: 37, social: 20 };
  expect(readDocument(before)).toMatchObject({ aspects, overallXp: 333, levelingSeeded: true });
  expect(readDocument({ ...before, aspects: { mind: 7 }, overallXp: 9 })).toMatchObject({
    aspects: { ...aspects, mind: 7 },
    overallXp: 9,
  });
});

test('what stays on this device is not sent to others, nor an empty map of skies', () => {
  const document = readDocument({ founder: true, ledger: [{ id: 'a', aspect: 'mind', xp: 1, overall: 1 }] });
  const synced = syncedForm(document);
  for (const own of ['ledger', 'founder', 'bridgeDay', 'nudgeCreditAt', 'nudgeXpDay', 'finishedSkies']) {
    expect(synced).not.toHaveProperty(own);
  }
  expect(Object.keys(synced).filter((field) => field.startsWith('leveling') || field.startsWith('freeze'))).toEqual([
    'freezeBankSeconds',
    'freezeBankRemovedSeconds',
  ]);
  expect(syncedForm({ ...document, finishedSkies: { 'coop:1': true } }).finishedSkies).toEqual({ 'coop:1': true });
});
