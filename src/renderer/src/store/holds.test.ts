import { expect, test } from 'vitest';
import { type HoldInput, holdReason, mustYield, RISERS, type Riser } from './holds';

const FREE: HoldInput = {
  focusing: false,
  firstRun: false,
  ceremonyPending: false,
  achievementsWaiting: 0,
  otherSheets: 0,
  dialogOpen: false,
  roomSeat: false,
  cheerShowing: false,
  minimalistHeld: false,
  away: false,
  climbing: false,
  storyOpen: false,
};
const IN_THE_WAY: Partial<HoldInput>[] = [
  { away: true },
  { minimalistHeld: true },
  { cheerShowing: true },
  { roomSeat: true },
  { dialogOpen: true },
  { achievementsWaiting: 2 },
  { ceremonyPending: true },
  { firstRun: true },
  { focusing: true },
];

test('the climb of a streak waits for the first thing in its way', () => {
  expect(holdReason('streak', FREE)).toBeUndefined();
  const found = IN_THE_WAY.map((_, n) =>
    holdReason('streak', Object.assign({ ...FREE }, ...IN_THE_WAY.slice(0, n + 1))),
  );
  expect(found).toEqual([
    ...['away', 'minimalist', 'cheer', 'room', 'dialog', 'achievement', 'ceremony', 'first-run', 'focus'],
  ]);
});

test('what has risen gives way by its own rule', () => {
  const sendsAway = (fact: Partial<HoldInput>): Riser[] =>
    (Object.keys(RISERS) as Riser[]).filter((riser) => mustYield(riser, { ...FREE, ...fact }));
  expect(sendsAway({ focusing: true })).toEqual(['tier', 'level', 'earned', 'streak', 'question']);
  expect(sendsAway({ ceremonyPending: true })).toEqual(['earned']);
  expect(sendsAway({ cheerShowing: true, otherSheets: 1 })).toEqual(['earned']);
  expect(sendsAway({ roomSeat: true })).toEqual(['streak']);
  expect(sendsAway({ away: true, firstRun: true, dialogOpen: true, minimalistHeld: true })).toEqual([]);
});
