import { expect, test } from 'vitest';
import type { MusicTrack } from '../../../../shared/media/music';
import { buildPickerList, shuffleInPlace } from './picker';

const tracks = Array.from(
  { length: 30 },
  (_, at) => ({ id: at + 1, categoryId: at % 3, playable: true }) as MusicTrack,
);
const [a, b] = tracks as [MusicTrack, MusicTrack];

test('the picker begins with what was played last, and goes on with as much of each category', () => {
  const list = buildPickerList([a, b, a], tracks.slice(2).concat(a), 10);
  expect([list[0], list.length, new Set(list).size]).toEqual([a, 10, 10]);
  const counts = [0, 1, 2].map((category) => list.slice(1).filter(({ categoryId }) => categoryId === category).length);
  expect(counts).toEqual([3, 3, 3]);
  expect(buildPickerList([b], [a, b], 10)).toEqual([b, a]);
  expect(buildPickerList([], [], 10)).toEqual([]);
});

test('every order of a list comes out as often', () => {
  const orders = new Map<string, number>();
  for (let run = 0; run < 6000; run++) {
    const order = shuffleInPlace([1, 2, 3]).join('');
    orders.set(order, (orders.get(order) ?? 0) + 1);
  }
  expect(orders.size).toBe(6);
  for (const times of orders.values()) expect(Math.abs(times - 1000)).toBeLessThan(200);
});
