import { instantOf } from '../../../shared/alarms';
import type { Day } from '../../../shared/days';
import { effectiveOn, normalizedTimes, slotOf } from '../../../shared/recurrence';
import type { Task } from '../../../shared/tasks';
import type { Template } from '../../../shared/templates';
import { blueprintToTask } from './newTask';

/** The tasks that due templates add to the list of a day. */
export function tasksDue(due: readonly Template[], tasks: readonly Task[], day: Day): Task[] {
  const taken = new Set(tasks.filter((task) => task.templateId).map(slotOf));
  return due.flatMap((template) => {
    const today = effectiveOn(template, day) ?? template;
    const times = normalizedTimes(today.recurrence);
    const alarms = times.length > 0 ? times.map((time) => instantOf(day, time)) : [undefined];
    return alarms
      .map((scheduledAt) => ({ templateId: template.id, plannedFor: day, scheduledAt }))
      .filter((slot) => !taken.has(slotOf(slot)))
      .map((slot) => blueprintToTask(today, slot));
  });
}
