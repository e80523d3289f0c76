import { randomUUID } from 'node:crypto';
import { listeners } from '../../lib/listeners';
import { addDays, type Day, startOfDay, today } from '../../shared/days';
import { type Moment, type MomentInput, momentDotColor } from '../../shared/moments';
import { isRecord, list, text } from '../../shared/read';
import type { OpenDocument } from '../storage/document';

/** The user's moments, in the order in which they were written down. Callers never change an answer. */
export interface Moments {
  /** The stored moment; the one that is there already when its id is. */
  append(input: MomentInput): Moment;
  /** As `append` for each in turn, with one write to the disk. */
  appendAll(inputs: readonly MomentInput[]): Moment[];
  /** False when there is no such moment, or it has to stay while a change of user settles. */
  remove(id: string): boolean;
  /** As `remove` for all that fit, with one write to the disk. */
  removeWhere(fits: (moment: Moment) => boolean): boolean;
  /** From an instant on, when one is given. */
  list(since?: number): readonly Moment[];
  /** The moments that a calendar in this zone has on this day. */
  forDay(day: Day, zone: string): Moment[];
  today(zone: string): Moment[];
  /** The log has grown. */
  onLogged(listener: () => void): () => void;
}

const MOMENTS_KEPT = 10_000;

/** Calendars know no instant beyond this one. */
export const isInstant = (value: unknown): value is number => typeof value === 'number' && Math.abs(value) <= 8.64e15;

const colorOf = (type: string, id: string, meta: unknown): string =>
  momentDotColor(`${type}|${text(isRecord(meta) ? meta.taskTitle : '')}|${id}`);

function stored(entry: unknown): Moment | undefined {
  if (!isRecord(entry)) return undefined;
  const { id, ts, type, color } = entry;
  if (typeof id !== 'string' || typeof type !== 'string' || typeof color !== 'string' || !isInstant(ts))
    return undefined;
  return entry as unknown as Moment;
}

function make({ type, id = randomUUID(), ts = Date.now(), meta }: MomentInput): Moment {
  const moment = { id, ts, type, color: colorOf(type, id, meta) };
  return meta ? { ...moment, meta } : moment;
}

export function createMoments({ openDocument }: { openDocument: OpenDocument }): Moments {
  const file = openDocument<readonly Moment[]>({
    file: 'tovrin-moments.json',
    scoped: true,
    empty: () => [],
    clean: (value) => list(value, stored),
  });

  const logged = listeners();

  function appendAll(inputs: readonly MomentInput[]): Moment[] {
    const made = inputs.map(make);
    const held = file.read();
    let answer: Moment[] = [];
    file.change((before) => {
      const log = [...before];
      answer = made.map((moment) => {
        const known = log.find(({ id }) => id === moment.id);
        if (!known) log.push(moment);
        return known ?? moment;
      });
      return log.length > before.length ? log.slice(-MOMENTS_KEPT) : before;
    });
    if (file.read() !== held) logged.call();
    return answer;
  }

  function removeWhere(fits: (moment: Moment) => boolean): boolean {
    const before = file.read();
    file.change((log) => {
      const left = log.filter((moment) => !fits(moment));
      return left.length < log.length ? left : log;
    });
    return file.read() !== before;
  }

  function forDay(day: Day, zone: string): Moment[] {
    const begin = startOfDay(day, zone);
    const end = startOfDay(addDays(day, 1), zone);
    return file.read().filter(({ ts }) => ts >= begin && ts < end);
  }

  return {
    append: (input) => appendAll([input])[0] as Moment,
    appendAll,
    remove: (id) => removeWhere((moment) => moment.id === id),
    removeWhere,
    list(since) {
      const log = file.read();
      return since === undefined ? log : log.filter(({ ts }) => ts >= since);
    },
    forDay,
    today: (zone) => forDay(today(zone), zone),
    onLogged: logged.add,
  };
}
