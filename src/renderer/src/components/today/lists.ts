import { alarmTime } from '../../../../shared/alarms';
import { isComplete } from '../../../../shared/credit';
import type { Day } from '../../../../shared/days';
import { isDue } from '../../../../shared/recurrence';
import type { Task } from '../../../../shared/tasks';
import type { Template } from '../../../../shared/templates';
import { tasksDue } from '../../store/spawning';

/** The two lists of the day. */
export type ListMode = 'today' | 'tomorrow';

/** A task that is planned ahead, however far, is in tomorrow's list; everything else is in today's. */
export const tasksOn = (mode: ListMode, tasks: readonly Task[], today: Day | null): readonly Task[] =>
  tasks.filter(({ plannedFor = '' }) => plannedFor > (today ?? '') === (mode === 'tomorrow'));

/** The tasks that templates will make tomorrow, without those that are planned already. They are never stored. */
export function previewsOf(
  templates: readonly Template[],
  tasks: readonly Task[],
  today: Day | null,
  tomorrow: Day,
): Task[] {
  const due = templates
    .filter((template) => isDue(template, tomorrow))
    // A period decides whether there is a task. Its other fields are the new day's business.
    .map((template) => ({ ...template, periods: undefined }));
  return tasksDue(due, tasksOn('tomorrow', tasks, today), tomorrow).map((task) => {
    const time = alarmTime(task.scheduledAt);
    const id = `tpl-preview-${task.templateId}${time && `-${time}`}`;
    const chunks = task.chunks.map((chunk, index) => ({ ...chunk, id: `${id}-${index}` }));
    return { ...task, id, chunks, createdAt: new Date(0).toISOString() };
  });
}

/** The open tasks and the done ones, each group in the order given. */
export const groupByCompletion = (tasks: readonly Task[]): { open: readonly Task[]; done: readonly Task[] } => ({
  open: tasks.filter((task) => !isComplete(task)),
  done: tasks.filter(isComplete),
});
