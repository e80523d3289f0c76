/*
 * Checks the privacy matrix through its public functions: the tie between `working` and
 * `onlineStatus`, the switch for a whole column, and the reading of stored data that is missing or
 * incomplete. Each case starts from the defaults, so a change to those can break the expectations
 * here.
 */
import { expect, test } from 'vitest';
import { PRIVACY_DEFAULTS, readPrivacy, seesAll, toggleAllPrivacy, togglePrivacy } from './privacy';

test('what somebody works on is never seen by whoever does not see whether they are online', () => {
  // The defaults hide some facts from public groups, so this shows all of them, and both facts
  // start as seen.
  const all = toggleAllPrivacy(PRIVACY_DEFAULTS, 'publicGroups');
  const offline = togglePrivacy(all, 'onlineStatus', 'publicGroups');
  expect([offline.onlineStatus.publicGroups, offline.working.publicGroups]).toEqual([false, false]);
  // The other direction: showing the task has to bring the online status back with it.
  const working = togglePrivacy(offline, 'working', 'publicGroups');
  expect([working.onlineStatus.publicGroups, working.working.publicGroups]).toEqual([true, true]);
  // Nobody else sees anything else for it.
  expect(working.working.privateGroups).toBe(PRIVACY_DEFAULTS.working.privateGroups);
});

test('a column is all, or nothing when it was all', () => {
  // Going there and back gives the defaults only because friends see everything in them. A mixed
  // column would come back as all true.
  expect(seesAll(PRIVACY_DEFAULTS, 'friends')).toBe(true);
  const none = toggleAllPrivacy(PRIVACY_DEFAULTS, 'friends');
  expect(Object.values(none).some(({ friends }) => friends)).toBe(false);
  expect(toggleAllPrivacy(none, 'friends')).toEqual(PRIVACY_DEFAULTS);
});

test.each([
  ['nothing', undefined],
  ['an older matrix', { level: { friends: false, privateGroups: 'yes' } }],
])('%s reads as usual where it says nothing', (_, stored) => {
  // Only the stored false for friends survives. 'yes' is no boolean and public groups are not
  // stored, so both keep their defaults.
  const level = { ...PRIVACY_DEFAULTS.level, ...(stored && { friends: false }) };
  expect(readPrivacy(stored)).toEqual({ ...PRIVACY_DEFAULTS, level });
});
