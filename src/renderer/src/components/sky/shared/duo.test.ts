import { expect, test } from 'vitest';
import { type CoopState, readCoopState } from '../../../store/others/coopState';
import type { Friend } from '../../../store/others/friends';
import { duoBlock, duoCardFor, duoFriendCards, duoPicture, duoSections, friendAvailability, rereadDue } from './duo';

const NOW = Date.parse('2026-03-12T12:00:00Z');
const inMinutes = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

const friend = (user_id: number, more: Partial<Friend> = {}): Friend => ({
  friendship_id: user_id + 100,
  user_id,
  name: `Friend ${String(user_id).padStart(2, '0')}`,
  ...more,
});
const state = (told: object = {}): CoopState => readCoopState({ duoRefusal: null, ...told });
const duo = { category: 'duo', id: 1 };

test.each<[why: string, told: object, block: object | undefined]>([
  ['the service says that nothing does', { canRequestDuo: false }, undefined],
  [
    'a sky runs, which the friend has left',
    { duoRefusal: { reason: 'live' }, challenges: [{ ...duo, partnerName: 'Noa', partnerLeft: true }] },
    { kind: 'live', name: 'Noa', stopped: true },
  ],
  ['time has to pass', { duoRefusal: { reason: 'daily', retryAfter: 90 } }, { kind: 'wait', seconds: 90 }],
  ['nobody can say how long', { duoRefusal: { reason: 'daily', retryAfter: 1e300 } }, { kind: 'wait' }],
  ['somebody was asked', { outgoing: [{ ...duo, partnerId: 2 }] }, { kind: 'pending', name: 'Friend 02' }],
  ['an older service says only that it may not be', { duoRefusal: undefined }, { kind: 'wait' }],
])('the user can ask nobody: %s', (_, told, block) => {
  expect(duoBlock(state(told), [friend(2)])).toEqual(block);
});

test('a card says what waits on somebody before anything else', () => {
  const picture = duoPicture(
    state({
      incoming: [
        { ...duo, id: 7, requesterId: 1 },
        { ...duo, id: 8, requesterId: 1 },
      ],
      challenges: [
        { ...duo, id: 3, partnerId: 1 },
        { ...duo, id: 4, partnerId: 2, abandoned: true },
      ],
    }),
  );
  const busy = { kind: 'busy', reason: 'live' } as const;
  const cardOf = (id: number) => duoCardFor(friend(id), picture, { kind: 'wait' }, busy);
  expect([1, 2].map(cardOf)).toEqual([{ kind: 'invitedYou', requestId: 7 }, { kind: 'unavailable' }]);
});

test('there is room for ten friends, and for all who wait for an answer', () => {
  const fourteen = Array.from({ length: 14 }, (_, id) => friend(id, { online: id === 13, cofocus_minutes: id % 3 }));
  const asked = (count: number) =>
    duoPicture(state({ incoming: fourteen.slice(0, count).map(({ user_id }) => ({ ...duo, requesterId: user_id })) }));
  const { entries, hidden } = duoFriendCards(fourteen, asked(2), undefined, 'en');
  expect(entries.map(({ friend }) => friend.user_id)).toEqual([1, 0, 13, 2, 5, 8, 11, 4, 7, 10]);
  expect(hidden).toBe(4);
  expect(duoFriendCards(fourteen, asked(12), undefined, 'en').entries).toHaveLength(12);
});

test('friends whose time nobody knows are all friends, until somebody else is free or busy', () => {
  const kinds = (told: object) => {
    const now = state(told);
    const of = (each: Friend) => friendAvailability(now, each.user_id, NOW);
    const { entries } = duoFriendCards(
      [friend(1), friend(2), friend(3)],
      duoPicture(now),
      undefined,
      'en',
      undefined,
      of,
    );
    return duoSections(entries).map(({ kind, entries }) => `${kind} ${entries.length}`);
  };
  expect(kinds({})).toEqual(['all 3']);
  const waits = (userId: number, minutes: number) => ({
    userId,
    available: false,
    reason: 'daily',
    freeAt: inMinutes(minutes),
  });
  expect(kinds({ duoFriends: [waits(1, 5), waits(2, -1)] })).toEqual(['available 1', 'others 1', 'busy 1']);
});

test('the state is read again when a wait ends, and each minute that a lapsed request is still listed', () => {
  const wait = { kind: 'wait', seconds: 90 } as const;
  const lapsed = state({ outgoing: [{ ...duo, expiresAt: inMinutes(0) }] });
  const due = (block: Parameters<typeof rereadDue>[1], seconds: number, of = lapsed) =>
    rereadDue(of, block, NOW, NOW + seconds * 1000);
  expect([due(wait, 89, state()), due(wait, 90, state()), due({ kind: 'wait' }, 90, state())]).toEqual([
    undefined,
    'wait',
    undefined,
  ]);
  expect([-1, 0, 59, 60].map((seconds) => due(undefined, seconds))).toEqual([
    undefined,
    'lapsed:1:0',
    'lapsed:1:0',
    'lapsed:1:1',
  ]);
});
