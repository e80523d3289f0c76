import { expect } from 'vitest';
import type { Tovrin } from '../../src/renderer/src/store/index';
import { SETTINGS } from '../../src/renderer/src/store/syncing';
import { isComplete } from '../../src/shared/credit';
import { today } from '../../src/shared/days';
import { type Json, record } from '../../src/shared/read';
import { slotOf } from '../../src/shared/recurrence';
import { sameValue } from '../../src/shared/same';
import type { Named, SyncSnapshot } from '../../src/shared/snapshot';
import type { Task } from '../../src/shared/tasks';

/**
 * The actions of a user of several devices, and the records that must therefore be there when all of them have heard of
 * each other. Of changes that did not know of each other either may have won.
 */

/** Something that a user can change, as it is on one device. */
export interface Thing {
  is: Json;
  /** How the ledger calls a change of it. */
  key: string;
}

type Rows = readonly Json[];
export const rowsOf = (value: unknown): Rows => (Array.isArray(value) ? value : []);

const LISTS = ['tasks', 'templates', 'tags', 'projects'] as const;
/** Of the language in force the core tells later. */
const WATCHED = SETTINGS.filter(({ apart, unwatched }) => !apart && !unwatched);

const onDay = ({ plannedFor, ...task }: Json, listDay: unknown): Json => ({ ...task, day: plannedFor ?? listDay });
export const pastThing = (day: string, row: Json): Thing => ({ is: { ...row, day }, key: row.id as string });
/** The counted time of a past task is changed apart from the rest. */
export const countedThing = ({ id, minutes }: Json): Thing => ({ is: { value: minutes }, key: id as string });
/** One of the texts of a sky. */
export const skyThing = (field: SkyText, { date, [field]: value }: Json): Thing => ({
  is: { value },
  key: date as string,
});
export type SkyText = 'name' | 'note';

/** All that the store has of what a user can change, by what it is called here. */
export function thingsIn(state: Tovrin): Map<string, Thing> {
  const of = (list: (typeof LISTS)[number]) =>
    (state[list] as unknown as Named[]).map(
      (is) => (list === 'tasks' ? onDay(is, state.currentDay ?? today(state.tz)) : is) as Named,
    );
  return new Map([
    ...LISTS.flatMap(of)
      .filter(({ id }) => id !== 'default')
      .map((is): [string, Thing] => [is.id, { is, key: is.id }]),
    ...WATCHED.map(({ name, of }): [string, Thing] => [`its ${name}`, { is: { value: of(state) }, key: name }]),
  ]);
}

const NONE: ReadonlySet<unknown> = new Set();

/**
 * The visible part of a record. A record travels whole, but for deleted steps; of a past one, devices join the steps.
 */
function said(
  { title, name, value, tags, projectId, minutes, chunks, day }: Json,
  gone = NONE,
  isPast = false,
): string {
  const steps = rowsOf(chunks).filter(({ id }) => !gone.has(id));
  const whole = [minutes || 0, steps.map((step) => [step.id, step.title])];
  return JSON.stringify([title ?? name, value, rowsOf(tags), projectId ?? 'default', day, ...(isPast ? [] : whole)]);
}

const pastTasks = ({ history }: SyncSnapshot): Rows =>
  history.flatMap(({ date, tasks }) => rowsOf(tasks).map((row) => ({ ...row, day: date })));
const listed = ({ tasks, growth }: SyncSnapshot): Rows => tasks.map((task) => onDay(task, record(growth).graceDay));

interface Found {
  is: Json;
  isPast: boolean;
}

/** The service's copies of a thing. */
function find(id: string, there: SyncSnapshot): Found[] {
  const [kind, name = ''] = id.split(' ');
  const among = (rows: Rows, id: unknown, isPast = false) =>
    rows.filter((row) => row.id === id).map((is) => ({ is, isPast }));
  if (kind === 'its') return [{ is: { value: there.settings?.[name] }, isPast: false }];
  if (kind === 'minutes')
    return among(pastTasks(there), name).map(({ is }) => ({ ...countedThing(is), isPast: false }));
  if (kind === 'name' || kind === 'note')
    return there.gallery.filter(({ date }) => date === name).map((day) => ({ ...skyThing(kind, day), isPast: false }));
  return [
    ...among(listed(there), id),
    ...LISTS.slice(1).flatMap((list) => among(there[list], id)),
    ...among(pastTasks(there), id, true),
  ];
}

const placeOf = (task: Json): string => `${task.day} ${slotOf(task)}`;
const hasDoneLike = (is: Json, there: SyncSnapshot): boolean =>
  listed(there).some((task) => placeOf(task) === placeOf(is) && isComplete(task as unknown as Task));

/**
 * Whether a thing may be gone from where it was. Of a recurring task one is left for a day, and another may be only where a
 * device had put it away; one that was done gives way to one that is done too. And what is planned again is no past task.
 */
const mayBeGone = (id: string, { is }: Thing, there?: SyncSnapshot): boolean =>
  id.startsWith('minutes') ||
  (Boolean(is.templateId) && (is.done !== true || (there !== undefined && hasDoneLike(is, there))));

/** Without `knowsDays`, a user whose zone was wrong for a while need not find a task on the day that it had then. */
export function createTruth({ knowsDays = true } = {}) {
  const saidOf = (is: Json, gone?: ReadonlySet<unknown>, isPast?: boolean) =>
    said(knowsDays ? is : { ...is, day: undefined }, gone, isPast);
  /** The last change of each device that no other has seen when it made its own; null when somebody has deleted it. */
  const things = new Map<string, Map<string, Thing> | null | 'unsure'>();
  /** All that they have ever been: a device that has what was made once only has seen who made it. */
  const states = new Map<string, (Json | undefined)[]>();
  /** Changes that a kill may take along: the disk gets them a moment later. */
  let fresh: { device: string; at: number; id: string }[] = [];

  return {
    /** A device has changed it, or deleted it when there is nothing after. */
    note(device: string, id: string, before: Thing | undefined, after: Thing | undefined): void {
      fresh.push({ device, at: Date.now(), id });
      const known = things.get(id);
      if (known === 'unsure' || known === null) return;
      const ever = states.get(id) ?? [before?.is];
      const isKnown = ever.filter((is) => sameValue(is, before?.is)).length === 1;
      const unseen = [...(known ?? [])].filter(([, { is }]) => !isKnown || !sameValue(is, before?.is));
      states.set(id, [...ever, after?.is]);
      things.set(id, after ? new Map([...unseen, [device, after]]) : null);
    },
    noteKill(device: string): void {
      fresh = fresh.filter(({ at }) => Date.now() - at < 500);
      for (const { id } of fresh.filter((change) => change.device === device)) things.set(id, 'unsure');
    },

    /** The changes that only this device has made and the service lacks, by the names of its ledger. */
    unsentOf(device: string, there: SyncSnapshot | undefined): string[] {
      return [...things].flatMap(([id, all]) => {
        const mine = all !== 'unsure' && all?.size === 1 && all.get(device);
        const found = there && find(id, there)[0];
        if (!found && mine && mayBeGone(id, mine, there)) return [];
        return !mine || found?.isPast || (found && saidOf(mine.is) === saidOf(found.is)) ? [] : [mine.key];
      });
    },

    expectIn(there: SyncSnapshot): void {
      const gone = new Set<unknown>(there.deletedChunkIds);
      const steps = [...there.tasks, ...pastTasks(there)].flatMap(({ chunks }) => rowsOf(chunks));
      expect(steps.filter(({ id }) => gone.has(id))).toEqual([]);

      const slots = listed(there)
        .filter(({ templateId }) => templateId)
        .map(placeOf);
      expect(slots).toHaveLength(new Set(slots).size);

      for (const [id, all] of things) {
        if (all === 'unsure') continue;
        const found = find(id, there);
        const last = [...(all?.values() ?? [])];
        if (found.every(({ isPast }) => isPast) && last.some((thing) => mayBeGone(id, thing, there))) continue;
        expect(found, id).toHaveLength(all ? 1 : 0);
        for (const { is, isPast } of found) {
          // One device may have planned what another has changed. A user who takes a plan back on a day of which the
          // others hear when it is over still has the task on their list.
          const days = (states.get(id) ?? []).map((was) => was?.day as string | undefined);
          const wanted = last.flatMap((thing) =>
            days
              .filter((day) => last.some((one) => day === one.is.day || String(day) > String(one.is.day)))
              .map((day) => saidOf({ ...thing.is, day }, gone, isPast)),
          );
          const now = saidOf(is, gone, isPast);
          if (!wanted.includes(now)) expect(now, id).toBe([...new Set(wanted)].join(' or '));
        }
      }
    },
  };
}
export type Truth = ReturnType<typeof createTruth>;
