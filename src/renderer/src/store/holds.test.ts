import { expect, test } from 'vitest';
import { type HoldInput, holdReason, mustYield } from './holds';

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
};

test('a celebration waits for the first thing in its way, and leaves a focus and a room alone', () => {
  const inTheWay: Partial<HoldInput>[] = [
    { away: true },
    { minimalistHeld: true },
    { cheerShowing: true },
    { roomSeat: true },
    { dialogOpen: true },
    { otherSheets: 1 },
    { achievementsWaiting: 2 },
    { ceremonyPending: true },
    { firstRun: true },
    { focusing: true },
  ];
  expect(holdReason(FREE)).toBeUndefined();
  const found = inTheWay.map((_, n) => holdReason(Object.assign({ ...FREE }, ...inTheWay.slice(0, n + 1))));
  expect(found).toEqual([
    'away',
    'minimalist',
    'cheer',
    'room',
    'dialog',
    'sheet',
    'achievement',
    'ceremony',
    'first-run',
    'focus',
  ]);
  expect(inTheWay.map((fact) => mustYield({ ...FREE, ...fact })).filter(Boolean)).toHaveLength(2);
});
