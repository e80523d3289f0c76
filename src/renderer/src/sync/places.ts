import { archived, unarchived } from '../../../shared/archive';
import { sortedSince } from '../../../shared/credit';
import { addDays, type Day, dayOf, today } from '../../../shared/days';
import { rowsOf } from '../../../shared/past';
import { finite, type Json, record, text } from '../../../shared/read';
import { day } from '../../../shared/readTasks';
import { slotOf } from '../../../shared/recurrence';
import type { Dated, Named, SyncSnapshot } from '../../../shared/snapshot';
import type { ArchivedTask, Task } from '../../../shared/tasks';
import type { SyncedState } from './contract';
import type { Unsent } from './ledger';
import { mergeRow } from './mergeHistory';

/**
 * A task is on the list of a day; or in the past, once its day is over. Each device turns its days by itself, some of them late
 * and with what they knew. That deletes nothing: a deletion is what a user has deleted. Before two sides are joined, they agree
 * on one place for each task:
 *
 * - deleted by its user on either side: nowhere
 * - known to one side alone: there, but for a recurring task that nobody has touched here, and whose like the other side has on a
 *   later day: it was made on both, or gave way (`oneOfEach`), and its user has moved it on
 * - on one side's list, and in the other's past: as the side has it that has changed it last. But a turn that had not
 *   heard of the other side's plans undoes none: a task that is still to be done, and planned for a later day, is on
 *   the list. What focus was sorted onto stays in its day, whichever side speaks last
 *
 * Where the day is not over yet, a task stays on the list whatever another side has made of it (`withToday`).
 */
export type Side = Pick<SyncSnapshot, 'deletedTaskIds' | 'growth' | 'history' | 'tasks'>;

interface Place {
  date: Day;
  /** On the list of that day. */
  task?: Named;
  /** In the past. */
  row?: Json;
}
type Places = Map<string, Place>;

/** The history's row of a task. */
const rowOf = ({ task, row }: Place): Json | undefined =>
  task ? (archived({ ...task, chunks: rowsOf(task.chunks) } as unknown as Task) as unknown as Json) : row;

/** The day to which a side had turned its list, where it says so. */
export const listDay = ({ growth }: Side): Day => day(record(growth).graceDay) ?? '';

/**
 * To a clock that is days behind, the tasks on the service's list are planned for the day that it is there. The service's own
 * clock tells this from another device that is days ahead.
 */
export function onTheirDay<Of extends Side>(server: Of, at: number | undefined, { tz }: Pick<SyncedState, 'tz'>): Of {
  const theirDay = listDay(server);
  if (!at || theirDay <= addDays(today(tz), 1) || theirDay > addDays(dayOf(at, tz), 1)) return server;
  return { ...server, tasks: server.tasks.map((task) => ({ ...task, plannedFor: day(task.plannedFor) ?? theirDay })) };
}

/** Where a side has its tasks, once its list is turned to today. */
function placesOf({ history, tasks }: Side, ownDay: Day, today: Day): Places {
  const places: Places = new Map();
  for (const { date, tasks } of history) {
    for (const row of rowsOf(tasks)) {
      const id = text(row.id);
      const known = places.get(id);
      // Other clients may have it in two days: the later one knew more. Or twice in one, which they have sent in parts.
      if (id && date > (known?.date ?? '')) places.set(id, { date, row });
      else if (known?.row && known.date === date) places.set(id, { date, row: mergeRow(known.row, row, () => false) });
    }
  }
  for (const task of tasks) {
    const listed = { date: day(task.plannedFor) ?? ownDay, task };
    const past = places.get(task.id);
    // A device whose day is longer still has on its list what others have put away.
    if (past && past.date >= listed.date) places.set(task.id, { date: past.date, row: rowOf(listed) });
    else if (listed.date && listed.date < today) places.set(task.id, { date: listed.date, row: rowOf(listed) });
    else places.set(task.id, listed);
  }
  return places;
}

/** The tasks of earlier days that a side still has on its list, each with its day. */
export const listedBefore = (side: Side, today: Day): Named[] =>
  side.tasks.flatMap((task) => {
    const plannedFor = day(task.plannedFor) ?? listDay(side);
    return plannedFor && plannedFor < today ? { ...task, plannedFor } : [];
  });

/** A side with its tasks in these places. */
function inPlaces<Of extends Side>(side: Of, places: Places): Of {
  const left = new Map(places);
  const take = (id: string): Place | undefined => {
    const place = left.get(id);
    left.delete(id);
    return place;
  };
  const tasks = side.tasks.flatMap(({ id }) => (left.get(id)?.task && take(id)?.task) ?? []);
  const days = new Map<Day, Dated & { tasks: Json[] }>();
  for (const day of side.history) {
    const before = days.get(day.date);
    const free = [day, before].map((part) => finite(part?.freeFocusSeconds, 0));
    days.set(day.date, { ...before, ...day, tasks: [], freeFocusSeconds: Math.max(...free) });
  }
  const put = (date: Day, row: Json) => {
    const day = days.get(date) ?? { date, tasks: [] };
    day.tasks.push(row);
    days.set(date, day);
  };
  for (const { date, tasks } of side.history) {
    for (const row of rowsOf(tasks)) {
      const id = text(row.id);
      if (!id) put(date, row);
      else if (left.get(id)?.date === date) put(date, take(id)?.row as Json);
    }
  }
  for (const { date, row } of left.values()) if (row) put(date, row);
  return { ...side, tasks, history: [...days.values()] };
}

const slotIn = ({ templateId, scheduledAt }: Named): string =>
  slotOf({ templateId: text(templateId), scheduledAt: text(scheduledAt) });

/** The recurring tasks on the list here that their user has moved to a later day there, under another id. */
function movedOn(here: Places, there: Places, unsent: Pick<Unsent, 'has'>): string[] {
  const last = new Map<string, Day>();
  for (const { task, date } of there.values()) {
    if (task?.templateId && date > (last.get(slotIn(task)) ?? '')) last.set(slotIn(task), date);
  }
  return [...here].flatMap(([id, { task, date }]) => {
    const isAlone = !there.has(id) && !unsent.has('tasks', id);
    return isAlone && task?.templateId && (last.get(slotIn(task)) ?? '') > date ? id : [];
  });
}

/** Both sides with each task in the place that they have agreed on. */
export function agreeOnPlaces<Of extends Side>(local: Of, server: Of, unsent: Pick<Unsent, 'has'>): [Of, Of] {
  const today = listDay(local);
  const tomorrow = today && addDays(today, 1);
  // A clock that is days ahead plans nothing.
  const theirDay = listDay(server) > tomorrow ? today : listDay(server);
  const here = placesOf(local, today, today);
  const there = placesOf(server, theirDay, today);

  // Other clients call it a deletion too when they put a task away: then the service has it in the past.
  const turned = new Set(server.deletedTaskIds.filter((id) => there.has(id)));
  for (const id of [...local.deletedTaskIds, ...server.deletedTaskIds.filter((id) => !turned.has(id))]) {
    here.delete(id);
    there.delete(id);
  }

  for (const id of movedOn(here, there, unsent)) here.delete(id);

  for (const [id, sent] of there) {
    const mine = here.get(id);
    // The list may be that of a device which is a day ahead.
    const isAhead = sent.task && sent.date > today;
    const theirs = isAhead ? { ...sent, task: { ...sent.task, plannedFor: sent.date } as Named } : sent;
    there.set(id, theirs);
    if (!mine) continue;
    if (mine.task && theirs.task) {
      here.set(id, { ...mine, task: completed(mine.task, theirs.task) });
      there.set(id, { ...theirs, task: completed(theirs.task, mine.task) });
      continue;
    }
    const isEdited = unsent.has('tasks', id) || unsent.has('other', mine.date);
    const [last, other] = isEdited ? [mine, theirs] : [theirs, mine];
    if (isPlanned(last, other, isEdited, isEdited || turned.has(id))) {
      (mine.task ? there : here).delete(id);
      if (theirs.task && mine.row && isEdited) there.set(id, { ...theirs, task: joined(theirs.task, mine.row) });
      continue;
    }
    const { date } = last.row ? last : other;
    here.set(id, { date, row: rowOf(mine) });
    there.set(id, { date, row: rowOf(theirs) });
  }
  return [inPlaces(local, here), inPlaces(server, there)];
}

/** A task with what was changed of it where it had been put away. */
const joined = (task: Named, row: Json): Named =>
  unarchived(
    { ...task, chunks: rowsOf(task.chunks) } as unknown as Task,
    { ...row, chunks: rowsOf(row.chunks) } as unknown as ArchivedTask,
  ) as unknown as Named;

/** A device that had only the history's row of a task knows nothing of the rest. */
const completed = (task: Named, other: Named): Named =>
  task.createdAt || !other.createdAt ? task : { ...joined(other, task), createdAt: other.createdAt };

const isSorted = (row: Json = {}): boolean =>
  sortedSince([{ ...row, chunks: rowsOf(row.chunks) } as unknown as ArchivedTask]) > 0;

/** Whether a task that is on one side's list alone stays there. */
function isPlanned(last: Place, other: Place, isEdited: boolean, mayNotHaveHeard: boolean): boolean {
  if (last.date !== other.date && isSorted(last.row ?? other.row)) return false;
  if (last.task) return last.date > other.date || (isEdited && last.date === other.date);
  return mayNotHaveHeard && other.task !== undefined && other.date > last.date && last.row?.done !== true;
}

/**
 * What a merge has made, as it is where this day is not over yet. A device in another zone, or with a wrong clock, may have put
 * today's tasks away: here they are on the list, as they were, and not in the past.
 */
export function withToday<Of extends Side>(merged: Of, listed: readonly Task[], today: Day | null): Of {
  if (!today) return merged;
  const mine = new Map(listed.map((task) => [task.id, task as unknown as Named]));
  const open: Named[] = [];
  const history = merged.history.map((day) => {
    // A clock that is days behind has every day before it.
    if (day.date < today || day.date > addDays(today, 1)) return day;
    const tasks = rowsOf(day.tasks).filter((row) => {
      const id = text(row.id);
      const task = mine.get(id);
      const plannedFor = day.date > today ? day.date : undefined;
      if (id) open.push({ ...(task ? joined(task, row) : row), id, plannedFor });
      return !id;
    });
    return { ...day, tasks, freeFocusSeconds: 0 };
  });
  return { ...merged, tasks: [...merged.tasks, ...open], history };
}
