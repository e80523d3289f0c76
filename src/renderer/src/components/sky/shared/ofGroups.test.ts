import { expect, test } from 'vitest';
import { groupSkyView, readCoopState } from '../../../store/others/coopState';
import { type Group, readGroup } from '../../../store/others/group';
import { groupNext, groupsToday, groupTodayKey, RECENT, recentDayOf } from './ofGroups';
import { groupEmptyCard, readOpening } from './opening';

const NOW = Date.parse('2026-03-12T12:00:00Z');
const inHours = (hours: number) => new Date(NOW + hours * 3_600_000).toISOString();
const group = (id: number, more: Partial<Group> = {}) => readGroup({ id, name: `Group ${id}`, ...more }) as Group;

test('groups stand by what their skies do: running, ended within the window, nothing', () => {
  const state = readCoopState({
    challenges: [{ id: 1, category: 'group', studyGroupId: 1, abandoned: true, endsAt: inHours(1) }],
    watching: [{ studyGroupId: 1 }, { studyGroupId: 2 }, { studyGroupId: 3, endsAt: inHours(9) }, { studyGroupId: 99 }],
    groupsFinished: [
      { studyGroupId: 5, state: 'failed', finishedAt: inHours(-23), freeAt: null },
      { studyGroupId: 4, state: 'discovered', finishedAt: inHours(-25) },
      { studyGroupId: 6, state: 'failed', finishedAt: inHours(-9) },
      { studyGroupId: 6, state: 'abandoned', finishedAt: inHours(-2), freeAt: inHours(1) },
      { studyGroupId: 3, state: 'discovered', finishedAt: inHours(-1) },
    ],
  });
  const groups = [1, 2, 3, 4, 5, 6].map((id) => group(id, { focusing: id === 3 ? 2 : 1, selfFocusing: id !== 3 }));
  const today = groupsToday(state, groups, RECENT, recentDayOf(NOW, 24));
  const told = today.map((entry) => [
    entry.kind === 'running' ? entry.card.groupId : entry.group.id,
    groupTodayKey(entry) ?? entry.kind,
    groupNext(entry, NOW),
  ]);
  expect(told).toEqual([
    [3, 'running', undefined],
    [1, 'running', undefined],
    [2, 'running', undefined],
    [6, 'coop.groups.lastCalledOff', 3_600_000],
    [5, 'coop.groups.lastRanOut', 0],
    [4, 'coop.groups.noneToday', undefined],
  ]);
  const { groupsFinished: _, ...silent } = state;
  expect(groupsToday(silent, groups, RECENT).at(-1)?.kind).toBe('idle');
  expect([1, 2, 4].map((id) => groupSkyView(state.challenges, id, state.watching).kind)).toEqual([
    'left',
    'watching',
    'none',
  ]);
});

test.each<[who: string, opening: object | undefined, isOwner: boolean, card: (string | boolean | undefined)[]]>([
  ['an owner of whom nothing is known', undefined, true, ['none', 'ownerHint', true]],
  ['a member of whom nothing is known', undefined, false, ['none', 'memberHint', false]],
  ['a member who waits', { groupFreeAt: inHours(1) }, false, ['none', 'memberNextIn', false]],
  [
    'an owner after a sky that was called off',
    { last: { outcome: 'called_off' }, you: { reason: 'daily', at: inHours(1) } },
    true,
    ['endedCalledOff', 'nextIn', false],
  ],
  ['one who has left a sky', { you: { reason: 'cooldown', at: inHours(1) } }, true, ['none', 'nextInCooldown', false]],
  ['one whose wait is over', { you: { reason: 'daily', at: inHours(-1) } }, true, ['none', 'ownerHint', true]],
  ['one who may not for another reason', { you: { reason: 'empty' } }, true, ['none', undefined, false]],
])('an empty sky tells %s what may be done', (_, opening, isOwner, card) => {
  const { titleKey, line, canOpen } = groupEmptyCard(readOpening(opening), isOwner, NOW);
  const short = (key?: string) => key?.replace('coop.group.', '');
  expect([short(titleKey), short(line?.key), canOpen]).toEqual(card);
});
