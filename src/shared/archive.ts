import type { Each } from './read';
import type { ArchivedChunk, ArchivedTask, Chunk, Task } from './tasks';

/** The record of a task that the history keeps. */
export function archived(task: Task): Each<Omit<ArchivedTask, 'sortedSeconds'>> {
  const { id, title, done, minutes, tags, projectId, priority, color } = task;
  const chunks = task.chunks.map(
    ({ id, title, done, minutes, tags }): Each<Omit<ArchivedChunk, 'sortedSeconds'>> => ({
      id,
      title,
      done,
      minutes,
      tags: tags?.length ? tags : undefined,
    }),
  );
  return {
    id,
    title,
    done: chunks.length > 0 ? chunks.every((chunk) => chunk.done) : done,
    minutes,
    chunks,
    tags: tags?.length ? tags : undefined,
    projectId,
    priority,
    color,
  };
}

/** A task that the history had, as it was before, with what was changed there; what the record lacks was cleared. */
export function unarchived(task: Task, record: ArchivedTask): Task {
  const { minutes, tags, projectId, priority, color, ...before } = task;
  const steps = new Map(task.chunks.map(({ minutes, tags, ...step }) => [step.id, step]));
  const chunks = record.chunks.map((step) => ({ ...steps.get(step.id ?? ''), ...step }) as Chunk);
  return { ...before, ...record, id: task.id, chunks };
}
