import type { ArchivedTask, Task } from './tasks';

/** The record of a task that the history keeps. */
export function archived(task: Task): ArchivedTask {
  const { id, title, done, minutes, tags, projectId, priority, color } = task;
  const chunks = task.chunks.map(({ id, title, done, minutes, tags }) => ({
    id,
    title,
    done,
    minutes,
    tags: tags?.length ? tags : undefined,
  }));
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
