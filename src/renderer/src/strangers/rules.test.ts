/*
 * Pins the limits and wordings around a seat beside a stranger with plain inputs, so neither a
 * page nor a service is needed. Most tests are tables: each row gives a situation and its expected
 * outcome, and rows that combine two conditions fix which one wins. Where time matters it is
 * handed in as a number, so a boundary can be hit exactly. Adding minutes is the one part with an
 * order to keep: the user's focus moves first, the seat is asked, and what the seat did not grant
 * is taken back.
 */
import { expect, test, vi } from 'vitest';
import type { CofocusSession, StrangerSeat } from '../store/company';
import { addMinutes, addTimeLimits, createAddTime, defaultAddMinutes, pickedAddMinutes, pressMessage } from './addTime';
import { strangerBlock } from './availability';
import { clearsIn, strangerLimitFromError } from './limits';
import type { Extension } from './place';
import { holdLeft, strangerRow } from './row';

// Room is cut to whole minutes, 2.9 to 2, and a block already past its maximum, 50 of 45, leaves 0
// rather than -5.
test.each([
  [{ blockMinutes: 175 }, 5, [1, 5], 5],
  [{ blockMinutes: 175, seatRoom: 2.9 }, 2, [1], 2],
  [{ seatRoom: 0, blockMinutes: 20 }, 0, [], 0],
  [{ seatRoom: null, blockMinutes: null }, 60, [1, 5, 10, 15, 30], 10],
  [{ blockMinutes: 50, blockMax: 45 }, 0, [], 0],
])('of a focus and a seat with %o, one request adds at most %i minutes', (bounds, most, presets, first) => {
  const limits = addTimeLimits(bounds);
  expect(limits).toMatchObject({ sliderMax: most, presets, atCap: most === 0 });
  expect(defaultAddMinutes(limits)).toBe(first);
  // Too large a pick falls to the most allowed; one that is no number becomes 1, or 0 where
  // nothing may be added.
  expect([999, Number.NaN].map((value) => pickedAddMinutes(value, limits))).toEqual([most, Math.min(1, most)]);
});

/** A focus with so much room, or none, and a seat that answers so. */
async function press(room: number | null, answer: Extension | false | Error) {
  // Keeps the signed moves in order, so that a move taken back shows as well as the sum.
  const moves: number[] = [];
  const said = await addMinutes(10, {
    async moveBlock(minutes) {
      // Null means no focus to move, unlike a room of 0, which is a focus at its limit.
      if (room === null) return null;
      const moved = Math.min(room, minutes);
      moves.push(moved);
      return moved;
    },
    async extendSeat() {
      if (answer instanceof Error) throw answer;
      return answer;
    },
  });
  return [pressMessage(said, 10).key.replace('stranger.', ''), moves];
}

// With 3 of 10 minutes granted, the focus moves by 10 and then by -7, which leaves both 3 longer.
// A refusal and a thrown error take back all 10.
test.each<[room: number | null, answer: Parameters<typeof press>[1], message: string, moves: number[]]>([
  [99, { applied: 10 }, 'extend.done', [10]],
  [99, { applied: 3 }, 'extend.donePartial', [10, -7]],
  [4, { applied: 4 }, 'extend.donePartial', [4]],
  [0, { applied: 10 }, 'extend.atMax', [0]],
  [99, { applied: 0, atCap: true }, 'extend.atMax', [10, -10]],
  [99, false, 'extend.refused', [10, -10]],
  [99, new Error('HTTP500::'), 'extend.refused', [10, -10]],
  [null, { applied: 10 }, 'extend.doneSeat', []],
  [null, false, 'refuse.generic', []],
])('a focus with room for %o minutes and a seat that says %o: %s', async (room, answer, message, moves) => {
  expect(await press(room, answer)).toEqual([message, moves]);
});

test('only seven requests a minute reach the service', async () => {
  let now = 0;
  const extendSeat = vi.fn(async () => ({ applied: 1 }));
  const add = createAddTime({ now: () => now, moveBlock: async (minutes) => minutes, extendSeat });
  for (let nth = 0; nth < 9; nth += 1) await add(1);
  expect(extendSeat).toHaveBeenCalledTimes(7);
  // Exactly a minute after the earlier requests they no longer count.
  now = 60_000;
  expect(await add(1)).toMatchObject({ key: 'stranger.extend.done' });
});

// Times round up: 5400 seconds are still 90 minutes, 5401 are already 2 hours.
test.each([
  ['HTTP429::STRANGER_LIMIT::guest_address_day::3600', 'in 60 minutes'],
  ["Error invoking remote method 'x': Error: HTTP429::STRANGER_LIMIT::guest_address_minute::30", 'in 1 minute'],
  ['HTTP429::STRANGER_LIMIT::guest_address_waiting::5400', 'in 90 minutes'],
  ['HTTP429::STRANGER_LIMIT::guest_address_day::5401', 'in 2 hours'],
  ['HTTP429::STRANGER_LIMIT::guest_address_day::172800', 'in 48 hours'],
  ['HTTP429::STRANGER_LIMIT::guest_address_day::172801', null],
  ['HTTP429::STRANGER_LIMIT::guest_address_day::0', null],
  ['HTTP429::STRANGER_LIMIT::something_else::9', undefined],
  ['HTTP429::Too many requests.', undefined],
])('%s clears %s', (message, clears) => {
  const limit = strangerLimitFromError(new Error(message));
  // Undefined means that the text names no known limit, null that the limit is known but its time
  // is unusable, such as 0 or more than 48 hours.
  expect(limit ? clearsIn(limit.retryAfter, 'no such language') : undefined).toBe(clears);
});

const free = {
  phase: 'idle',
  session: null,
  inRoom: false,
  timerKind: 'focus',
  restingToday: false,
  online: true,
} as const;
const beside = (source?: 'stranger'): CofocusSession => ({
  invite_id: 0,
  source,
  with: 'Pip',
  minutes: 25,
  phase: 'active',
  remaining: 60,
});

// Rows with two obstacles fix their order: a friend's session comes before a break, and a break
// before being offline.
test.each<[Partial<Parameters<typeof strangerBlock>[0]>, string | undefined]>([
  [{}, undefined],
  [{ phase: 'joined' }, 'queued'],
  [{ phase: 'joined', session: beside('stranger') }, 'sitting'],
  [{ session: beside(), timerKind: 'break' }, 'friend'],
  [{ inRoom: true, restingToday: true }, 'room'],
  [{ timerKind: 'break', online: false }, 'break'],
  [{ restingToday: true, online: false }, 'timeOff'],
  [{ online: false }, 'offline'],
])('with %o the way to a stranger is barred by: %s', (situation, reason) => {
  expect(strangerBlock({ ...free, ...situation })).toBe(reason);
});

// At 89 seconds one of the 90 is left, so the seat is still held; at 90 none is. Without a hold
// time nothing runs out, even after 900.
test.each<[seat: Partial<StrangerSeat> | null, afterS: number, presence: string]>([
  [null, 0, 'here'],
  [{ presence: 'reconnecting', heldFor: 90 }, 89, 'reconnecting'],
  [{ presence: 'reconnecting', heldFor: 90 }, 90, 'gone'],
  [{ presence: 'reconnecting', heldFor: null }, 900, 'reconnecting'],
  [{ presence: 'tea break' }, 0, 'pending'],
])('a seat with %o is, after %i s, %s', (told, afterS, presence) => {
  const seat = told && ({ heldAt: 0, heldFor: null, wantsReplacement: false, ...told } as StrangerSeat);
  // The partner counts as present in each row, yet that decides only where there is no seat: an
  // unknown word on a seat stays pending.
  const session = { ...beside('stranger'), partner_present: true };
  expect(strangerRow('sitting', session, seat, holdLeft(seat, afterS * 1000))?.presence).toBe(presence);
});
