import type { Day } from '../../../shared/days';
import { readTask } from '../../../shared/readTasks';
import { slotOf } from '../../../shared/recurrence';
import type { Named } from '../../../shared/snapshot';
import type { Task } from '../../../shared/tasks';

interface Known {
  /** The task or step that a focus is credited to. */
  activeId: string | null;
  isEdited(id: string): boolean;
  isServed(id: string): boolean;
}

/** The work on a task, by weight. Where nothing was, the one that the other devices have stays. */
function workOn({ chunks, ...task }: Task, { activeId, isEdited, isServed }: Known): number[] {
  const items = [task, ...chunks];
  return [
    Number(items.some(({ id }) => id === activeId)),
    items.filter(({ done }) => done).length,
    items.reduce((sum, { manualSeconds = 0 }) => sum + manualSeconds, 0),
    chunks.length,
    Number(isEdited(task.id)),
    Number(isServed(task.id)),
  ];
}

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
    const slot = `${task.plannedFor ?? today}|${slotOf(task)}`;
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
