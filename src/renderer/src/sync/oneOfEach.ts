import { isComplete } from '../../../shared/credit';
import type { Day } from '../../../shared/days';
import { readTask } from '../../../shared/readTasks';
import { slotOf } from '../../../shared/recurrence';
import type { Named } from '../../../shared/snapshot';
import type { Task } from '../../../shared/tasks';

interface Known {
  isEdited(id: string): boolean;
  isServed(id: string): boolean;
}

/** The work on a task, by weight: a finished one goes first. Where nothing was, the one that the other devices have stays. */
function workOn({ chunks, ...task }: Task, { isEdited, isServed }: Known): number[] {
  const items = [task, ...chunks];
  return [
    Number(isComplete({ ...task, chunks })),
    items.filter(({ done }) => done).length,
    items.reduce((sum, { manualSeconds = 0 }) => sum + manualSeconds, 0),
    chunks.length,
    Number(isEdited(task.id)),
    Number(isServed(task.id)),
  ];
}

/** The recurring task, its day and time. */
const placeOf = (task: Task, today: Day): string => `${task.plannedFor ?? today}|${slotOf(task)}`;

function isMore(one: readonly number[], other: readonly number[]): boolean {
  const at = one.findIndex((value, at) => value !== other[at]);
  return at >= 0 && (one[at] ?? 0) > (other[at] ?? 0);
}

/**
 * Without syncing, a device makes the day's recurring tasks itself; the service does so for the others. Of each there is one
 * for a day and time, that on which most was done. The others are not deleted: every merge chooses alike.
 *
 * Two that the service has, or two that it lacks, are none that were made twice: the user has given them the same time.
 */
export function oneOfEach(tasks: readonly Named[], today: Day, known: Known): readonly Named[] {
  const best = new Map<string, { id: string; work: number[] }>();
  const slots = new Map<string, string>();
  for (const sent of tasks) {
    const task = sent.templateId ? readTask(sent) : undefined;
    if (!task?.templateId) continue;
    const slot = placeOf(task, today);
    slots.set(task.id, slot);
    const work = workOn(task, known);
    const other = best.get(slot);
    if (!other || isMore(work, other.work)) best.set(slot, { id: task.id, work });
  }
  return tasks.filter(({ id }) => {
    const chosen = best.get(slots.get(id) ?? '')?.id ?? id;
    return chosen === id || known.isServed(chosen) === known.isServed(id);
  });
}

/**
 * The task that a focus is credited to, once the merged list is here: a recurring task may have given way to its like from another
 * device, which may be planned for a later day by now. Which one was chosen here plays no part in that, as the others do not know it
 * and would choose differently.
 */
export function activeIn(
  merged: readonly Task[],
  { tasks, activeId, currentDay }: { tasks: readonly Task[]; activeId: string | null; currentDay: Day | null },
): string | null {
  const active = tasks.find(({ id }) => id === activeId);
  if (!active?.templateId || !currentDay || merged.some(({ id }) => id === activeId)) return activeId;
  const alike = merged.filter((task) => slotOf(task) === slotOf(active));
  const inPlace = alike.find((task) => placeOf(task, currentDay) === placeOf(active, currentDay));
  return (inPlace ?? alike[0])?.id ?? activeId;
}
