import { isDeepStrictEqual } from 'node:util';
import { joinMaps } from '../../../shared/maps';
import {
  ASPECTS,
  type Aspect,
  type Aspects,
  GROWING,
  type SyncedProgression,
  TWINS,
} from '../../../shared/progression/document';
import { unlockSilently } from '../achievements/reconcile';
import { revisitBridge, revisitTimeOff } from '../bridge';
import { mergePair, pairOf, setPair } from '../counters';
import { cleanSynced, type ProgressionDocument } from '../document';
import type { Growth } from '../growth';
import { larger } from '../marks';
import { releaseFrozenRestDays } from '../timeOff/state';
import { mergeDay } from './day';
import { mergeTimeOff } from './timeOff';

/**
 * Takes in what another device has sent. All come to the same document, in whatever order they hear of each other: the
 * larger sum of a counter wins, sets are united, of what is dated the latest step holds, of a badge the first day.
 *
 * The fields that each device keeps for itself (its roll-over, bridge and ledger) stay, and a merge announces nothing.
 */
export function mergeRemote(growth: Growth, sent: unknown): void {
  const { document } = growth;
  const before = { ...document };
  const remote = cleanSynced(sent);

  mergeCounters(document, remote);
  document.lastFocusAt = Math.max(document.lastFocusAt ?? 0, remote.lastFocusAt ?? 0);
  if (remote.firstSeen && remote.firstSeen < (document.firstSeen ?? '9')) document.firstSeen = remote.firstSeen;
  document.days = joinMaps(document.days, remote.days, mergeDay);
  document.hourly = larger(document.hourly, remote.hourly);
  document.nudgeDays = joinMaps(document.nudgeDays, remote.nudgeDays, (kinds = {}, sentKinds) =>
    joinMaps(kinds, sentKinds, (answers = {}, sentAnswers) =>
      joinMaps(answers, sentAnswers, (devices = {}, sentDevices) => larger(devices, sentDevices)),
    ),
  );
  mergeTimeOff(growth, remote);
  document.frozenDays = { ...document.frozenDays, ...remote.frozenDays };
  releaseFrozenRestDays(growth);
  revisitBridge(growth, before.days);
  revisitTimeOff(growth, before);
  document.finishedSkies = { ...document.finishedSkies, ...remote.finishedSkies };
  document.achievements = joinMaps(document.achievements, remote.achievements, (at, sentAt) =>
    at && at < sentAt ? at : sentAt,
  );
  // Measured against all that has come.
  unlockSilently(growth);

  // Fields that are as they were need no saving.
  const same = Object.entries(before).filter(([field, value]) =>
    isDeepStrictEqual(value, document[field as keyof ProgressionDocument]),
  );
  Object.assign(document, Object.fromEntries(same));
}

function mergeCounters(document: ProgressionDocument, remote: SyncedProgression): void {
  for (const counter of Object.keys(TWINS) as (keyof typeof TWINS)[]) {
    setPair(document, counter, mergePair(pairOf(document, counter), pairOf(remote, counter)));
  }
  for (const counter of GROWING) document[counter] = Math.max(document[counter], remote[counter]);

  const aspect = ({ aspects, aspectsRemoved }: SyncedProgression, name: Aspect) => ({
    net: aspects[name],
    removed: aspectsRemoved[name],
  });
  const merged = ASPECTS.map((name) => [name, mergePair(aspect(document, name), aspect(remote, name))] as const);
  document.aspects = Object.fromEntries(merged.map(([name, { net }]) => [name, net])) as Aspects;
  document.aspectsRemoved = Object.fromEntries(merged.map(([name, { removed }]) => [name, removed])) as Aspects;
}
