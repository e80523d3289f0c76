import { unarchived } from '../../shared/archive';
import type { Day } from '../../shared/days';
import { list, record } from '../../shared/read';
import { day, readTask, readTaskDocument } from '../../shared/readTasks';
import type { ArchivedTask, Task, TaskDocument } from '../../shared/tasks';

/** The list, with what it takes to undo a turn of its day: a wrong zone or clock takes no task from the user. */
export interface StoredTasks extends TaskDocument {
  /** The tasks that the last turns have put away, as they were, each with its day. */
  turned: Task[];
  /** The day that the last turn has ended, or an earlier one on which the focus began that was open then. */
  turnedFrom?: Day;
}

export const readStored = (stored: unknown): StoredTasks => ({
  ...readTaskDocument(stored),
  turned: list(record(stored).turned, readTask),
  turnedFrom: day(record(stored).turnedFrom),
});

/** Pages have no use for the rest. */
export const forPage = ({ turned, turnedFrom, ...document }: StoredTasks): TaskDocument => document;

export const idsOf = (tasks: readonly Task[]): Set<string> => new Set(tasks.map(({ id }) => id));

export function unplanned({ plannedFor, ...task }: Task): Task {
  return task;
}

/** What can be taken back after a turn that has put this away. Of earlier turns only the last is still of use. */
export function rememberTurn(turned: readonly Task[], past: ReadonlyMap<Day, readonly Task[]>, first: Day): Task[] {
  const putAway = [...past].flatMap(([plannedFor, tasks]) => tasks.map((task) => ({ ...task, plannedFor })));
  const known = idsOf(putAway);
  return [...turned.filter(({ id, plannedFor = '' }) => plannedFor >= first && !known.has(id)), ...putAway];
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
 * The list once the day has gone back: with the tasks that were put away too early, unless they were deleted since. Those that
 * are on it are planned for the day that it leaves, whichever of the two is the wrong one.
 */
export function takeBack({ tasks, currentDay, turned }: StoredTasks, past: readonly ArchivedTask[]): Task[] {
  const rows = new Map(past.map((row) => [row.id, row]));
  const listed = idsOf(tasks);
  const back = turned.flatMap((task) => {
    const row = rows.get(task.id);
    return row && !listed.has(task.id) ? unarchived(task, row) : [];
  });
  return [...back, ...tasks.map((task) => ({ plannedFor: currentDay, ...task }))];
}
