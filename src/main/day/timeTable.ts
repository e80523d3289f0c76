import { addDays, type Day, isDay } from '../../shared/days';
import { joinMaps, without } from '../../shared/maps';
import { finite, isRecord, map, own, positive, whole } from '../../shared/read';
import { type TimeTable, takenFrom, timeLeft } from '../../shared/tags';

/**
 * Focus by day, by one id or more, and by device. A device counts only in slots of its own, and slots only grow, so that
 * what several have counted is merged by the larger number of each slot.
 */

/**
 * A stored or sent value, as a table with so many ids between a day and its devices. Early versions kept one number in
 * place of the devices': it is `owner`'s, and left out when there is none.
 */
export const readTable = (value: unknown, ids: number, owner?: string): TimeTable =>
  map(value, (below, day) => (isDay(day) ? readBelow(below, ids, owner) : undefined));

function readBelow(value: unknown, ids: number, owner?: string): TimeTable | undefined {
  if (isRecord(value)) return map(value, (below) => (ids === 0 ? positive(below) : readBelow(below, ids - 1, owner)));
  const seconds = ids === 0 && owner ? positive(value) : undefined;
  return owner && seconds ? { [owner]: seconds } : undefined;
}

const tableOf = (below: TimeTable | number | undefined): TimeTable => (typeof below === 'object' ? below : {});

const grow = (ids: TimeTable, id: string, device: string, seconds: number): TimeTable => {
  const devices = tableOf(own(ids, id));
  return { ...ids, [id]: { ...devices, [device]: finite(own(devices, device), 0) + seconds } };
};

/**
 * Counts a device's seconds for the id at the end of the way. Negative ones are taken back, as far as there is time left:
 * first from what this device has counted, so that several can do it at once, and then from that of others.
 */
export function addSeconds(
  table: TimeTable,
  [key = '', ...way]: readonly string[],
  device: string,
  seconds: number,
): TimeTable {
  if (way.length > 0) {
    const below = tableOf(own(table, key));
    const next = addSeconds(below, way, device, seconds);
    return next === below ? table : { ...table, [key]: next };
  }
  if (seconds > 0) return grow(table, key, device, seconds);
  const left = tableOf(own(timeLeft(table), key));
  let owed = -seconds;
  return [device, ...Object.keys(without(left, device))].reduce((ids, one) => {
    const back = Math.min(owed, finite(own(left, one), 0));
    owed -= back;
    return back > 0 ? grow(ids, takenFrom(key), one, back) : ids;
  }, table);
}

/** The table with what lies below each of its keys changed, or gone. */
export const eachBelow = (table: TimeTable, change: (below: TimeTable) => TimeTable | undefined): TimeTable =>
  map(table, (below) => change(tableOf(below as TimeTable)));

/** The ids without one of them, and without what was taken back from it. */
export const withoutId = (ids: TimeTable, id: string): TimeTable => without(without(ids, id), takenFrom(id));

/** The table without an id that lies below its days. */
export const removeId = (table: TimeTable, id: string): TimeTable =>
  eachBelow(table, (day) => {
    const rest = withoutId(day, id);
    return Object.keys(rest).length > 0 ? rest : undefined;
  });

export const mergeTables = (local: TimeTable, remote: TimeTable): TimeTable =>
  joinMaps(local, remote, (mine, theirs) =>
    typeof theirs === 'number'
      ? Math.max(theirs, typeof mine === 'number' ? mine : 0)
      : mergeTables(tableOf(mine), theirs),
  );

/** What is left of one device's count, with the keys on the way to it: the day, the ids and the device. */
export interface Slot {
  way: readonly string[];
  seconds: number;
}

const slotsOf = (table: TimeTable, way: readonly string[]): Slot[] =>
  Object.entries(table).flatMap(([key, below]) =>
    typeof below === 'number' ? { way: [...way, key], seconds: below } : slotsOf(below, [...way, key]),
  );

/** The slots of so many days up to today, and of later ones, which a clock that was set back has left. */
export function recentSlots(table: TimeTable, days: unknown, today: Day): Slot[] {
  const first = addDays(today, 1 - whole(days, 1, 100_000, 1));
  // Only of these days: a table grows over the years, and reports are asked for after every change.
  return Object.entries(table).flatMap(([day, ids]) => (day >= first ? slotsOf(timeLeft(tableOf(ids)), [day]) : []));
}

/** The slots by their key at this place of the way. */
export function slotsBy(place: number, slots: readonly Slot[]): [id: string, slots: Slot[]][] {
  const found = new Map<string, Slot[]>();
  for (const slot of slots) {
    const id = slot.way[place] ?? '';
    if (!found.get(id)?.push(slot)) found.set(id, [slot]);
  }
  return [...found];
}

/** The sum of each key's slots, the largest first. */
export const totalsBy = (place: number, slots: readonly Slot[]): { id: string; seconds: number }[] =>
  slotsBy(place, slots)
    .map(([id, own]) => ({ id, seconds: own.reduce((sum, { seconds }) => sum + seconds, 0) }))
    .sort(largestFirst);

export const largestFirst = (one: { seconds: number }, other: { seconds: number }): number =>
  other.seconds - one.seconds;
