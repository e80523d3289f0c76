import type { Chunk, Task } from '../../../../../shared/tasks';

/** The items that the user can take along into a session: open steps, by task, and open tasks without any. */
export interface PlanOffer {
  groups: readonly { task: Task; steps: readonly Chunk[] }[];
  singles: readonly Task[];
}

export function planOffer(tasks: readonly Task[]): PlanOffer {
  const groups = tasks.flatMap((task) => {
    const steps = task.chunks.filter(({ done }) => !done);
    return steps.length > 0 ? [{ task, steps }] : [];
  });
  return { groups, singles: tasks.filter(({ chunks, done }) => chunks.length === 0 && !done) };
}

/** The chosen ones that are still open, in the order in which they were chosen, and the minutes that they are known to take. */
export function planOf({ groups, singles }: PlanOffer, chosen: readonly string[]): { ids: string[]; minutes: number } {
  const open = new Map(
    [...groups.flatMap(({ steps }) => steps), ...singles].map(({ id, minutes }) => [id, minutes ?? 0]),
  );
  const ids = chosen.filter((id) => open.has(id));
  return { ids, minutes: ids.reduce((sum, id) => sum + (open.get(id) ?? 0), 0) };
}

/** Adds the missing ones at the end; removes all when none is missing. */
export function toggle(chosen: readonly string[], ids: readonly string[]): readonly string[] {
  const missing = ids.filter((id) => !chosen.includes(id));
  return missing.length > 0 ? [...chosen, ...missing] : chosen.filter((id) => !ids.includes(id));
}
