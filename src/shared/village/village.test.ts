/*
 * Checks the village's layout, gaits, seating and room memories. The exact numbers follow from the
 * list of objects and from the hash of a user's id, so a change to either shows here. Seating is
 * tried on random comings and goings, where each step hands the last placement and the remembered
 * spots back to the seating. Room memories pass through a keeper backed by a map, from one set of
 * rooms to the next.
 */
import { expect, test } from 'vitest';
import { randomFrom, seeds } from '../../../test/support/random';
import { createVillageRooms, type VillagePlacement } from './rooms';
import { capacity, entrance, layOut, objects, scenery, spots, viewport } from './scene';
import { seat } from './seat';
import { gaitFor, pointAt } from './walks';

const rounded = (values: readonly number[]) => values.map((value) => Math.round(value * 10) / 10);

test('the village is laid out as its objects say', () => {
  expect({ capacity, pictures: scenery.length, entrance }).toEqual({
    ...{ capacity: 12, pictures: 45 },
    entrance: { x: 811, y: 769 },
  });
  const { x, y, w, h } = viewport;
  expect(rounded([x, y, w, h])).toEqual([370, 100.4, 853, 726.6]);
  // Path lengths from the entrance, in the order of the spots. Spot 1 has no points between, so
  // its path is one straight line: 25 across and 107 up give 109.9.
  const lengths = [144.2, 109.9, 201.7, 345.1, 253.1, 327.9, 540.4, 376.1, 564.2, 656, 579.4, 762.6];
  expect(rounded(spots.map(({ total }) => total))).toEqual(lengths);

  // Reversed, the list begins with its last picture, which returns hidden at y 1. Were it counted,
  // it would pull the top of the viewport to 0. With the spawn left out, the entrance falls back
  // to the middle of the stage, 60 above its lower edge.
  const [hidden, ...others] = objects.filter(({ kind }) => kind !== 'spawn').reverse();
  const changed = layOut([...others, ...(hidden?.kind === 'art' ? [{ ...hidden, y: 1, hidden: true }] : [])]);
  expect(changed.entrance).toEqual({ x: 800, y: 840 });
  expect(changed.scenery).toHaveLength(44);
  expect(changed.viewport.y).toBe(y);
});

test('each walks in a way of their own, along the path of their spot', () => {
  const gait = (id: number) => Object.values(gaitFor(id)).map((value) => Math.round(value * 100) / 100);
  expect([gait(42), gait(7)]).toEqual([
    [113.41, 55.98, 18.72],
    [117.82, 60, 18.47],
  ]);
  const [, , , spot] = spots;
  if (!spot) throw new Error('There is no spot 3');
  // Before the start, on it, exactly at the first bend, and far past the end, where the pet stays
  // on its spot.
  const at = [-5, 0, spot.cum[1] ?? 0, 1e4].map((dist) => pointAt(spot, dist));
  expect(at).toEqual([entrance, entrance, { x: 692, y: 652 }, { x: 550, y: 557 }]);
  expect(pointAt({ path: [entrance], cum: [0] }, 9)).toEqual(entrance);
});

test.each(seeds(20))('whoever comes and goes, everybody sits alone and stays where they are (seed %i)', (seed) => {
  const random = randomFrom(seed);
  const [home, avoid] = [new Map<number, number>(), new Map<number, number>()];
  const meId = random.below(2) ? 1 : null;
  let room: number[] = [];
  let placement: VillagePlacement = { onStage: [], overflow: [] };
  for (let step = 0; step < 60; step++) {
    const someone = 1 + random.below(20);
    const before = placement;
    // Whoever is drawn leaves if present and joins if not, so a step changes one member.
    room = room.includes(someone) ? room.filter((id) => id !== someone) : [...room, someone];
    placement = seat(before, room, meId, { prefer: home, avoid });

    const { onStage, overflow } = placement;
    const taken = onStage.map(({ spot }) => spot);
    expect(new Set(taken).size).toBe(taken.length);
    expect(taken.every((spot) => spots[spot])).toBe(true);
    expect(taken).toHaveLength(Math.min(room.length, capacity));
    expect([...onStage.map(({ userId }) => userId), ...overflow].sort()).toEqual([...room].sort());
    if (meId && room.includes(meId)) expect(overflow).not.toContain(meId);

    const spotIn = (of: VillagePlacement, id: number) => of.onStage.find(({ userId }) => userId === id)?.spot;
    // One pushed into the overflow counts as moved too, since their spot is now undefined.
    const moved = room.filter((id) => spotIn(before, id) !== undefined && spotIn(before, id) !== spotIn(placement, id));
    // Only for the user somebody makes room.
    expect(moved.length).toBeLessThanOrEqual(someone === meId ? 1 : 0);

    // Read before the update below, so these are the homes that the seating went by.
    const homes = new Set(home.values());
    const spot = spotIn(placement, someone);
    const theirs = home.get(someone);
    const isFree = (one: number) => !before.onStage.some((other) => other.spot === one && room.includes(other.userId));
    if (spot !== undefined && room.includes(someone)) {
      if (theirs !== undefined && isFree(theirs)) expect(spot).toBe(theirs);
      else if (spots.some(({ index }) => !homes.has(index))) expect(homes).not.toContain(spot);
    }
    // Setting a key that a map already has keeps its old place. Deleting it first moves it to the
    // end, which the seating reads as the latest to be there.
    for (const { userId, spot } of onStage) {
      home.delete(userId);
      home.set(userId, spot);
    }
  }
});

test('a room is remembered for the next window, and once it is forgotten everybody sits elsewhere', () => {
  const kept = new Map<string, string>();
  const keeper = {
    read: (room: string) => kept.get(room) ?? null,
    write: (room: string, data: string) => void kept.set(room, data),
    clear: () => kept.clear(),
  };
  const rooms = createVillageRooms(keeper);
  const onStage = [
    { userId: 7, spot: 1 },
    { userId: 12, spot: 4 },
  ];
  const home = new Map(onStage.map(({ userId, spot }) => [userId, spot]));
  // The memory handed out is the one that the rooms keep, so changes made to it are what gets
  // saved.
  Object.assign(rooms.roomMemory('3:5'), { placement: { onStage, overflow: [] }, seeded: true, home });
  rooms.roomMemory('3:5').settled.add(7);
  rooms.saveRoom('3:5');
  expect(kept.get('3:5')).toBe(
    '{"onStage":[[7,1],[12,4]],"overflow":[],"settled":[7],"seeded":true,"home":[[7,1],[12,4]],"avoid":[]}',
  );
  const next = createVillageRooms(keeper);
  expect(next.roomMemory('3:5')).toEqual(rooms.roomMemory('3:5'));

  // The spots to avoid come from the memory that these rooms already hold, loaded by the
  // comparison above.
  next.forgetRoom('3:5');
  const { avoid, seeded, settled } = createVillageRooms(keeper).roomMemory('3:5');
  expect({ avoid, seeded, settled }).toEqual({ avoid: home, seeded: false, settled: new Set() });
  // User 7 avoids spot 1 and gets 4, the best; user 12 then gets 1, the best one left.
  const again = seat({ onStage: [], overflow: [] }, [7, 12], 7, { prefer: new Map(), avoid });
  for (const { userId, spot } of again.onStage) expect(spot).not.toBe(home.get(userId));

  // Text that cannot be read as a memory gives a blank one instead of an error.
  for (const text of ['', 'no JSON', '{}', '{"onStage":3}', '[]']) {
    kept.set('bad', text);
    expect(createVillageRooms(keeper).roomMemory('bad').placement.onStage).toEqual([]);
  }
  next.forgetAllRooms();
  expect(kept.size).toBe(0);
});
