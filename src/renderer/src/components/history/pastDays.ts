import { sortedSince } from '../../../../shared/credit';
import type { Day } from '../../../../shared/days';
import { searchable } from '../../../../shared/letters';
import { withinRange } from '../../../../shared/recurrence';
import type { ArchivedTask, HistoryDay } from '../../../../shared/tasks';

/** A task knows its place in the stored day, by which the core knows it, whatever else of the day is shown. */
export interface PastTask extends ArchivedTask {
  index: number;
}

export interface PastDay extends HistoryDay {
  tasks: PastTask[];
}

/** Where one of them is. */
export interface PastPlace {
  date: Day;
  taskIndex: number;
}

export const withPlaces = (days: readonly HistoryDay[]): PastDay[] =>
  days.map((day) => ({
    ...day,
    tasks: day.tasks.map((task, index) => ({ ...task, index })),
    // It counts for the tasks now.
    freeFocusSeconds: Math.max(0, day.freeFocusSeconds - sortedSince(day.tasks)),
  }));

/** The days with the tasks that pass; those without any are left out. */
export const keepTasks = (days: readonly PastDay[], passes: (task: PastTask) => boolean): PastDay[] =>
  days.map((day) => ({ ...day, tasks: day.tasks.filter(passes) })).filter(({ tasks }) => tasks.length > 0);

/** The user's search. An empty end of the range is open. */
export interface HistoryFind {
  q: string;
  from: Day;
  to: Day;
}

export const NO_FIND: HistoryFind = { q: '', from: '', to: '' };

export const findActive = ({ q, from, to }: HistoryFind): boolean => Boolean(q.trim() || from || to);

export function applyHistoryFind(days: readonly PastDay[], { q, from, to }: HistoryFind): readonly PastDay[] {
  const text = searchable(q);
  const inRange = from || to ? days.filter(({ date }) => withinRange(date, from, to)) : days;
  const named = ({ title }: { title: string }) => searchable(title).includes(text);
  return text ? keepTasks(inRange, (task) => named(task) || task.chunks.some(named)) : inRange;
}

/** How the tasks of a day went. Steps say it for their task. */
export function dayBreakdown(tasks: readonly Pick<ArchivedTask, 'done' | 'chunks'>[]) {
  const counts = { total: tasks.length, full: 0, partial: 0, undone: 0 };
  for (const task of tasks) {
    const steps = task.chunks.length > 0 ? task.chunks : [task];
    const done = steps.filter((step) => step.done).length;
    counts[done === 0 ? 'undone' : done === steps.length ? 'full' : 'partial']++;
  }
  return counts;
}

/** The planned minutes of all that was done. */
export const doneMinutes = (items: readonly Pick<ArchivedTask, 'done' | 'minutes'>[]): number =>
  items.reduce((sum, { done, minutes = 0 }) => sum + (done ? minutes : 0), 0);

export const dayTaskMinutes = (tasks: readonly ArchivedTask[]): number =>
  doneMinutes(tasks.flatMap((task) => (task.chunks.length > 0 ? task.chunks : task)));
