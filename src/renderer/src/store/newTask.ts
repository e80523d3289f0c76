import type { Chunk, Task } from '../../../shared/tasks';

type Step = Pick<Chunk, 'title' | 'minutes' | 'tags'>;

/** The part of a task, of a past one or of a template that a new task takes over. */
export interface Blueprint extends Step, Partial<Pick<Task, 'projectId' | 'priority' | 'color'>> {
  chunks: readonly Step[];
}

/** A step that is still to be done, and has no credit. */
export const newStep = ({ title, minutes, tags }: Step): Chunk => ({
  id: crypto.randomUUID(),
  title,
  done: false,
  minutes,
  tags: tags && [...tags],
});

/** A task that is still to be done, and has no credit. */
export const blueprintToTask = (
  { projectId, priority, color, chunks, ...step }: Blueprint,
  more: Partial<Pick<Task, 'plannedFor' | 'templateId' | 'scheduledAt' | 'preAlarm' | 'alarmDuringFocus'>> = {},
): Task => ({
  ...newStep(step),
  createdAt: new Date().toISOString(),
  chunks: chunks.map(newStep),
  projectId,
  priority,
  color,
  ...more,
});
