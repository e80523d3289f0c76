import { expect, test } from 'vitest';
import type { Sender } from '../shell/contract';
import { createVillage } from './village';

test('the last eight rooms are remembered; writing a room again makes it the newest', () => {
  const from = {} as Sender;
  const village = createVillage();
  for (const room of ['1', '2', '3', '4', '5', '6', '7', '8', '1', '9']) village.write([room, `seats ${room}`], from);
  village.write([10, 'no room'], from);
  expect(['1', '2', '3', '9', '10'].map((room) => village.read([room], from))).toEqual([
    'seats 1',
    null,
    'seats 3',
    'seats 9',
    null,
  ]);
  village.clear([], from);
  expect(village.read(['1'], from)).toBeNull();
});
