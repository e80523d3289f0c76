/*
 * Plays two or three devices of one account, in different zones, that log moments and edit skies
 * apart from each other. They exchange their skies in turn through `kept`, a plain object in the
 * place of the service. Afterwards the devices sync in rounds until all hold the same skies, and
 * one more round must change nothing. Every choice comes from the seed.
 */
import { isDeepStrictEqual } from 'node:util';
import { expect, test, vi } from 'vitest';
import { openInMemory } from '../../../test/support/memory';
import { type Random, randomFrom, seeds } from '../../../test/support/random';
import { stopTime } from '../../../test/support/time';
import { addDays, today } from '../../shared/days';
import { MOMENT_FAMILY, type MomentType } from '../../shared/moments';
import { mergeConstellations } from '../../shared/sky/merge';
import type { SkyDay, SkyShape } from '../../shared/sky/sky';
import { createMoments } from '../moments/log';
import { createSkies } from './skies';

const MINUTE = 60_000;

/**
 * Twelve points, the first six of them key. Each line leads five points on, wrapping at twelve: 0
 * to 5, 7 to 0. As 5 and 12 share no divisor, the lines join all points in a single ring.
 */
const shape: SkyShape = {
  shapeId: 'boat',
  viewBox: [0, 0, 12, 12],
  colourCount: 3,
  difficulty: 'gentle',
  points: Array.from({ length: 12 }, (_, order) => ({ x: order, y: order, role: order < 6 ? 'key' : 'fill', order })),
  lines: Array.from({ length: 12 }, (_, at) => [at, (at + 5) % 12]),
};

/** What the service keeps for the devices of an account. */
interface Kept {
  gallery: SkyDay[];
  deletedDates: string[];
  deletedMomentIds: string[];
}

/**
 * The user never changes and the service has the shape at once, so differences between devices
 * come only from what was done on them and from the merge.
 */
function startDevice(zone: string) {
  const moments = createMoments({ openDocument: openInMemory });
  const skies = createSkies({
    openDocument: openInMemory,
    scope: { currentScope: () => 'u_ada', onScopeChange: () => () => {}, writesSuspended: () => false },
    settings: { readTz: () => zone },
    moments,
    service: { fetchShape: async () => ({ kind: 'ok', shape }), markDiscovered: async () => 'ok' },
    markSession: () => ({ token: 'ada', sameToken: () => true, sameUser: () => true, ownDocuments: () => true }),
    hall: { recordSkyFinished: () => true, noteSkiesFromGallery: () => 0 },
  });
  const edited = new Set<string>();
  return {
    zone,
    moments,
    skies,
    edited,
    /** As a page does, with what the service keeps; answers what it keeps then. */
    sync(kept: Kept): Kept {
      // Deletions are united, never replaced: one that only this device or only `kept` knows would
      // otherwise be lost, and the sky could come back from another device.
      const deletedDates = [...new Set([...kept.deletedDates, ...skies.deletedDates()])];
      const deletedMomentIds = [...new Set([...kept.deletedMomentIds, ...skies.deletedMomentIds()])];
      const isDirty = (date: string) => edited.has(date);
      const gallery = mergeConstellations(skies.list(), kept.gallery, isDirty, deletedDates, deletedMomentIds);
      skies.replaceAll(gallery, deletedDates, deletedMomentIds);
      // The edits are part of the merged gallery now. Left marked, they would still count as newer
      // at the next sync.
      edited.clear();
      // The round trip through JSON copies everything, as sending it would. Without it the devices
      // would share objects, and a change on one could show up on another unsynced.
      return JSON.parse(JSON.stringify({ gallery, deletedDates, deletedMomentIds }));
    },
  };
}
type Device = ReturnType<typeof startDevice>;

/** What users do, on one of six tasks or on a day nearby. */
function actions({ zone, moments, skies, edited }: Device, random: Random): (() => unknown)[] {
  // With so few ids the same task is often done, or taken back, on several devices.
  const id = `taskDone:${random.below(6)}`;
  // Today or one of the two days before, by the device's own zone: at the same instant another
  // device may count a different date.
  const date = addDays(today(zone), -random.below(3));
  const edit = (change: () => unknown) => () => {
    edited.add(date);
    change();
  };
  // A title may have been changed on one device only, and may be too long for a dot.
  const taskTitle = random.pick(['Essay', 'Letter', `${'x'.repeat(79)} y`]);
  const type = random.pick(Object.keys(MOMENT_FAMILY) as MomentType[]);
  return [
    () => moments.append({ type: 'taskDone', id, meta: { taskTitle, minutes: 25 } }),
    () => moments.append({ type, meta: { minutes: 40 } }),
    () => moments.append({ type, meta: { minutes: 40 } }),
    () => skies.removeMoment(id),
    () => skies.rescue(),
    edit(() => skies.setName(date, random.pick(['', 'Ada', 'Ben']))),
    edit(() => skies.setNote(date, random.pick(['', 'A good day', 'A long one']))),
    edit(() => skies.setProfileHidden(date, random.chance(0.5))),
    edit(() => skies.setAiNoteAt(date, Date.now())),
  ];
}

test.each(seeds(40))('devices that were apart come to the same skies (seed %i)', async (seed) => {
  stopTime('2026-06-20T09:00:00Z');
  const random = randomFrom(seed);
  const devices = ['UTC', 'Asia/Tokyo', 'America/Los_Angeles'].slice(random.below(2)).map(startDevice);
  let kept: Kept = { gallery: [], deletedDates: [], deletedMomentIds: [] };

  for (let step = 0; step < 150; step += 1) {
    // Mostly less than half an hour passes, but about one step in ten may skip up to 20 hours, so
    // that days end, and not at the same step in every zone.
    vi.advanceTimersByTime(1 + random.below(random.chance(0.1) ? 1200 * MINUTE : 30 * MINUTE));
    const device = random.pick(devices);
    if (random.chance(0.3)) await device.skies.registerDay();
    random.pick(actions(device, random))();
    if (random.chance(0.1)) kept = device.sync(kept);
    // Another program of the account can delete a sky.
    if (random.chance(0.01)) kept.deletedDates.push(addDays(today(), -1));
  }

  const meet = () => {
    // A device that syncs early misses what later ones bring, so one round need not be enough.
    for (const device of random.shuffled(devices)) kept = device.sync(kept);
  };
  const agree = () => devices.every(({ skies }) => isDeepStrictEqual(skies.list().reverse(), kept.gallery));
  meet();
  // A moment taken back on one device frees a point for what had found none on another: that takes a few rounds.
  for (let round = 0; round < 5 && !agree(); round += 1) meet();
  // Without this, devices that all hold nothing would pass as agreeing.
  expect(kept.gallery).not.toEqual([]);
  for (const { skies } of devices) expect(skies.list().reverse()).toEqual(kept.gallery);
  // `sync` answers a new object each time, so this one stays as it was for the comparison.
  const before = kept;
  meet();
  expect(kept).toEqual(before);
});
