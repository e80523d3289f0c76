/*
 * Checks the order of play on one small catalogue: first which tracks enter a queue, then which
 * one follows, precedes or is fetched ahead. The tracks are shared objects and `toBe` compares by
 * identity, so the functions must hand back the very entries of the queue.
 */
import { describe, expect, test } from 'vitest';
import type { MusicCatalogue, MusicTrack } from './music';
import { ALL, nextTrack, previousTrack, scopedQueue, trackToFetch } from './queue';

const track = (id: number, change: Partial<MusicTrack> = {}): MusicTrack => ({
  id,
  title: `Track ${id}`,
  categoryId: 'rain',
  kind: 'streamed',
  tags: [],
  liked: false,
  playable: true,
  ...change,
});

const piano = track(1, { categoryId: 'piano', liked: true });
const [rain, storm] = [track(2), track(3, { liked: true })];
/**
 * Liked, so that only `playable` can keep it out of the favourites.
 */
const locked = track(4, { playable: false, liked: true });
const [brown, pink] = [track(5, { kind: 'generative' }), track(6, { kind: 'generative' })];
/**
 * Piano comes first among the tracks but second among the categories, which tells the two orders
 * apart.
 */
const catalogue: MusicCatalogue = {
  categories: [
    { id: 'rain', name: 'Rain' },
    { id: 'piano', name: 'Piano' },
  ],
  tracks: [piano, rain, storm, locked, brown, pink],
};

test('a queue holds what was chosen, category by category; generated tracks keep to themselves', () => {
  const rainOnly = { kind: 'category', categoryId: 'rain' } as const;
  expect(scopedQueue(catalogue, ALL, false, null)).toEqual([rain, storm, piano]);
  expect(scopedQueue({ ...catalogue, categories: [] }, ALL, false, rain)).toEqual([piano, rain, storm]);
  expect(scopedQueue(catalogue, ALL, true, rain)).toEqual([storm, piano]);
  expect(scopedQueue(catalogue, rainOnly, false, null)).toEqual([rain, storm]);
  // A generated current track overrides the favourites filter: neither brown nor pink is liked,
  // yet both stay.
  expect(scopedQueue(catalogue, rainOnly, true, brown)).toEqual([brown, pink]);
  expect(scopedQueue(null, ALL, false, null)).toEqual([]);
});

describe('of three tracks', () => {
  const queue = [rain, storm, piano];
  const list = { queue, track: piano, loopMode: 'off', shuffle: false } as const;
  test.each([
    ['the last one ends the list by itself', list, true, undefined],
    ['the user goes on from the last one', list, false, rain],
    ['a looping list begins anew', { ...list, loopMode: 'all' as const }, true, rain],
    ['one that is not among them leads to the first', { ...list, track: track(9) }, true, rain],
    ['shuffled, none follows itself', { ...list, shuffle: true }, true, rain],
    ['generated tracks have no end', { ...list, queue: [brown, pink], track: pink, shuffle: true }, true, brown],
    ['nothing follows in an empty list', { ...list, queue: [] }, true, undefined],
  ])('%s', (_, playlist, fromEnd, expected) => {
    // A random value of 0 picks the first of the other tracks: with piano left out, that is rain.
    expect(nextTrack(playlist, fromEnd, () => 0)).toBe(expected);
  });

  test('before the first, and before a stranger, comes the last', () => {
    // Rain has index 0, so `at(-1)` gives the last entry; the stranger's index of -1 is raised to
    // 0 first and ends there too.
    expect([rain, storm, track(9)].map((current) => previousTrack(queue, current))).toEqual([piano, rain, piano]);
  });

  test('only what will surely follow is fetched ahead', () => {
    expect(trackToFetch({ ...list, track: rain })).toBe(storm);
    expect(trackToFetch(list)).toBeUndefined();
    expect(trackToFetch({ ...list, loopMode: 'all' })).toBe(rain);
    expect(trackToFetch({ ...list, track: rain, shuffle: true })).toBeUndefined();
    // Going round a list of one leads back to piano itself, so there is nothing to fetch.
    expect(trackToFetch({ ...list, queue: [piano], loopMode: 'one' })).toBeUndefined();
  });
});
