import type { Day } from '../../../shared/days';
import { readTask } from '../../../shared/readTasks';
import { slotOf } from '../../../shared/recurrence';
import type { Named } from '../../../shared/snapshot';
import type { Task } from '../../../shared/tasks';

/** What was done on a task: the focus that goes on, ticks, time, and then steps. */
function workOn({ id, chunks, ...task }: Task, activeId: string | null): number[] {
  const items = [{ id, ...task }, ...chunks];
  return [
    items.filter((item) => item.id === activeId).length,
    items.filter(({ done }) => done).length,
    items.reduce((sum, { manualSeconds = 0 }) => sum + manualSeconds, 0),
    chunks.length,
  ];
}

function isMore(one: readonly number[], other: readonly number[]): boolean {
  const at = one.findIndex((value, at) => value !== other[at]);
  return at >= 0 && (one[at] ?? 0) > (other[at] ?? 0);
}

/**
 * A device without syncing makes the day's recurring tasks itself, and the service does so for the others. Of each there is
 * one for a day and time: that on which most was done, else the service's. The other one comes back from nowhere, as each
 * merge chooses alike.
 */
export function oneOfEach(
  tasks: readonly Named[],
  server: readonly Named[],
  today: Day,
  activeId: string | null,
): readonly Named[] {
  const isServed = new Set(server.map(({ id }) => id));
  const best = new Map<string, { id: string; work: number[] }>();
  const slots = new Map<string, string>();
  for (const sent of tasks) {
    const task = sent.templateId ? readTask(sent) : undefined;
    if (!task?.templateId) continue;
    const slot = `${task.plannedFor ?? today}|${slotOf(task)}`;
    slots.set(task.id, slot);
    const work = [...workOn(task, activeId), Number(isServed.has(task.id))];
    const other = best.get(slot);
    if (!other || isMore(work, other.work)) best.set(slot, { id: task.id, work });
  }
  return tasks.filter(({ id }) => {
    const slot = slots.get(id);
    return slot === undefined || best.get(slot)?.id === id;
  });
}
