import { unarchived } from '../../shared/archive';
import { addDays, type Day, dayOf } from '../../shared/days';
import { list, number, record } from '../../shared/read';
import { readTask, readTaskDocument } from '../../shared/readTasks';
import type { ArchivedTask, Task, TaskDocument } from '../../shared/tasks';

/** The list, with what it takes to undo a turn of its day: a wrong zone or clock takes no task from the user. */
export interface StoredTasks extends TaskDocument {
  /** The tasks that the last turns have put away or found planned for the new day, as they were, each with its day. */
  turned: Task[];
  /** When the list has last gone back to an earlier day. */
  wentBackAt?: number;
}

export const readStored = (stored: unknown): StoredTasks => ({
  ...readTaskDocument(stored),
  turned: list(record(stored).turned, readTask),
  wentBackAt: number(record(stored).wentBackAt),
});

/** Pages have no use for the rest. */
export const forPage = ({ turned, wentBackAt, ...document }: StoredTasks): TaskDocument => document;

export const idsOf = (tasks: readonly Task[]): Set<string> => new Set(tasks.map(({ id }) => id));

export function unplanned({ plannedFor, ...task }: Task): Task {
  return task;
}

/** What can be taken back after a turn to this day. Of earlier turns only the last is still of use. */
export function rememberTurn({ tasks, turned }: StoredTasks, currentDay: Day, now: Day): Task[] {
  const changed = tasks
    .filter(({ plannedFor }) => (plannedFor ? plannedFor <= now : currentDay < now))
    .map((task) => ({ ...task, plannedFor: task.plannedFor ?? currentDay }));
  const known = idsOf(changed);
  const yesterday = addDays(currentDay < now ? currentDay : now, -1);
  return [...turned.filter(({ id, plannedFor = '' }) => plannedFor >= yesterday && !known.has(id)), ...changed];
}

/**
 * A list that had gone back when it was today already, in the zone that holds now: its tasks are today's, but for those that
 * came back from the past.
 */
export function corrected(stored: StoredTasks, currentDay: Day, zone: string): StoredTasks & { currentDay: Day } {
  const { tasks, turned, wentBackAt } = stored;
  const right = wentBackAt === undefined ? currentDay : dayOf(wentBackAt, zone);
  if (right <= currentDay) return { ...stored, currentDay };
  const days = new Map(turned.map(({ id, plannedFor }) => [id, plannedFor]));
  return {
    ...stored,
    currentDay: right,
    tasks: tasks.map((task) => (days.has(task.id) ? { plannedFor: days.get(task.id), ...task } : task)),
  };
}

/** Parts the list into the past days and what goes on. */
export function planRollover(tasks: readonly Task[], currentDay: Day, now: Day) {
  const past = new Map<Day, Task[]>();
  const kept: Task[] = [];
  for (const task of tasks) {
    const day = task.plannedFor ?? currentDay;
    if (day >= now) kept.push(task.plannedFor === now ? unplanned(task) : task);
    else if (!past.get(day)?.push(task)) past.set(day, [task]);
  }
  return { past, kept };
}

/**
 * The list once the day has gone back: with the tasks that were put away too early, unless they were deleted since, and with
 * the plans for the day that has not begun.
 */
export function takeBack({ tasks, currentDay, turned }: StoredTasks, past: readonly ArchivedTask[]): Task[] {
  const rows = new Map(past.map((row) => [row.id, row]));
  const listed = idsOf(tasks);
  const back = turned.flatMap((task) => {
    const row = rows.get(task.id);
    return row && !listed.has(task.id) ? unarchived(task, row) : [];
  });
  const planned = idsOf(turned.filter(({ plannedFor }) => plannedFor === currentDay));
  const goOn = tasks.map((task) => (planned.has(task.id) ? { plannedFor: currentDay, ...task } : task));
  return [...back, ...goOn];
}
