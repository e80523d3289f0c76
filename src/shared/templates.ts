import type { Day } from './days';
import type { Chunk, Task } from './tasks';

/** On which days a template makes its task, and at which times of day (`HH:MM`, in order) if it has any. */
export type Recurrence = { times?: string[] } & (
  | { type: 'daily' }
  | { type: 'everyNDays'; n: number }
  /** 0 is Sunday. */
  | { type: 'weekly'; weekdays: number[] }
  /** In a month that is too short, on its last day. */
  | { type: 'monthly'; day: number }
);

/** Days on which the template is in force, both included, with what is different on them. */
export interface TemplatePeriod extends Partial<Pick<Task, 'minutes' | 'priority'>> {
  from?: Day;
  to?: Day;
  recurrence?: Recurrence;
}

/** The pattern from which a recurring task is made. */
export interface Template extends Pick<Task, 'id' | 'title' | 'minutes' | 'tags' | 'projectId' | 'priority' | 'color'> {
  chunks: Pick<Chunk, 'title' | 'minutes' | 'tags'>[];
  recurrence: Recurrence;
  /** In order and without a day in common. Without any, the template is always in force. */
  periods?: TemplatePeriod[];
  /** It makes no tasks. */
  archived?: boolean;
  /** The last day on which it made a task. */
  lastSpawned?: Day;
}

/** As it is when nobody is away. Only the device on which a leave was filed archives templates for it: `paused` names them. */
export function awake(template: Template, paused: ReadonlySet<string>): Template {
  if (!template.archived || !paused.has(template.id)) return template;
  const { archived: _, ...rest } = template;
  return rest;
}
