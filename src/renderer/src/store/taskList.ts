import { isComplete } from '../../../shared/credit';
import type { Chunk, Task } from '../../../shared/tasks';

/**
 * Changes of the task list. A task that a change does not touch stays the same object, so that only the rows that changed
 * are drawn anew; a change that finds nothing to do answers the very list that it was given.
 */

/** A task; or one of its steps, with the task that it belongs to. */
export interface Item {
  task: Task;
  chunk?: Chunk;
}

export const isDone = ({ task, chunk }: Item): boolean => (chunk ? chunk.done : isComplete(task));

export function findItem(tasks: readonly Task[], id: string | null): Item | undefined {
  if (id === null) return undefined;
  for (const task of tasks) {
    if (task.id === id) return { task };
    const chunk = task.chunks.find((step) => step.id === id);
    if (chunk) return { task, chunk };
  }
  return undefined;
}

/** The list with one entry changed. */
export function changeOne<Entry extends { id: string }>(
  list: readonly Entry[],
  id: string,
  change: (entry: Entry) => Entry,
): readonly Entry[] {
  const at = list.findIndex((entry) => entry.id === id);
  const entry = list[at];
  const changed = entry && change(entry);
  return changed && changed !== entry ? list.with(at, changed) : list;
}

/** The list with every entry changed. */
export function changeAll<Entry>(list: readonly Entry[], change: (entry: Entry) => Entry): readonly Entry[] {
  const next = list.map(change);
  return next.some((entry, at) => entry !== list[at]) ? next : list;
}

/** The list with one of its tasks or steps changed. */
export function changeItem(
  tasks: readonly Task[],
  id: string,
  change: <Of extends Task | Chunk>(item: Of) => Of,
): readonly Task[] {
  const item = findItem(tasks, id);
  if (!item) return tasks;
  const { task, chunk } = item;
  return changeOne(tasks, task.id, () =>
    chunk ? { ...task, chunks: [...changeOne(task.chunks, id, change)] } : change(task),
  );
}

/** Puts an entry into the place of another: after that one on the way down, before it on the way up. */
export function moveTo<Entry extends { id: string }>(
  list: readonly Entry[],
  id: string,
  targetId: string,
): readonly Entry[] {
  const from = list.findIndex((entry) => entry.id === id);
  const to = list.findIndex((entry) => entry.id === targetId);
  const moved = list[from];
  return moved && to >= 0 && from !== to ? list.toSpliced(from, 1).toSpliced(to, 0, moved) : list;
}

/** The list with a new entry right after another. */
export function insertAfter<Entry extends { id: string }>(
  list: readonly Entry[],
  id: string,
  make: (entry: Entry) => Entry,
): readonly Entry[] {
  const at = list.findIndex((entry) => entry.id === id);
  const entry = list[at];
  return entry ? list.toSpliced(at + 1, 0, make(entry)) : list;
}

/** A list as it was stored, with what was added to the page's own copy before it could be read. */
export const joined = <Entry extends { id: string }>(
  stored: readonly Entry[],
  added: readonly Entry[],
): readonly Entry[] => [...stored, ...added.filter(({ id }) => !stored.some((entry) => entry.id === id))];
