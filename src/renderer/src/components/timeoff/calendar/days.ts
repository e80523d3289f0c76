import type { Day } from '../../../../../shared/days';
import type { LeaveEntry, TimeOffState } from '../../../../../shared/progression/timeOff';
import { projectsOnto, withinRange } from '../../../../../shared/recurrence';
import type { Task } from '../../../../../shared/tasks';
import type { Template } from '../../../../../shared/templates';
import { isRestingOnDate, type TimeOff } from '../../../store/timeOff';
import type { PastDay } from '../../history/pastDays';

/** A task of which something was done on a day. */
export interface DoneGroup {
  title: string;
  projectId?: string;
  /** Its own, where it has no steps. */
  minutes: number;
  steps: { title: string; minutes: number }[];
  /** Where it is: in the list of today, or in the stored day. */
  at: { taskId: string } | { taskIndex: number };
}

/** Something that a day ahead will bring. */
export interface PlanItem {
  title: string;
  templateId?: string;
  taskId?: string;
}

export interface CalendarDay {
  date: Day;
  done: readonly DoneGroup[];
  taskMinutes: number;
  freeMinutes: number;
  /** Why it is off; null where something was done, whatever was declared. */
  rest: 'regular' | 'irregular' | null;
  leave: LeaveEntry | undefined;
  /** Only of days ahead. Worked out when it is asked for. */
  readonly plan: readonly PlanItem[];
  readonly isPlanned: boolean;
}

interface Sources extends Pick<TimeOff, 'workOverrideDay'> {
  timeOff: TimeOffState;
  past: readonly PastDay[];
  tasks: readonly Task[];
  templates: readonly Template[];
}

const sum = (all: readonly { minutes: number }[]): number => all.reduce((total, { minutes }) => total + minutes, 0);

type Doable = Pick<Task, 'title' | 'done' | 'minutes' | 'projectId'> & {
  chunks: readonly Pick<Task, 'title' | 'done' | 'minutes'>[];
};

/** With steps, they alone say what was done. */
function doneOf(task: Doable, at: DoneGroup['at']): DoneGroup[] {
  const { title, projectId, chunks } = task;
  if (chunks.length === 0) return task.done ? [{ title, projectId, minutes: task.minutes ?? 0, steps: [], at }] : [];
  const steps = chunks.filter(({ done }) => done).map(({ title, minutes = 0 }) => ({ title, minutes }));
  return steps.length > 0 ? [{ title, projectId, minutes: 0, steps, at }] : [];
}

/** How many things these are: a task without steps counts as one. */
export const doneCount = (groups: readonly DoneGroup[]): number =>
  groups.reduce((count, { steps }) => count + Math.max(1, steps.length), 0);

/** Answers what is known of any day. */
export function calendarDays({
  timeOff,
  workOverrideDay,
  past,
  tasks,
  templates,
}: Sources): (date: Day) => CalendarDay {
  const { today, leaves } = timeOff;
  const archive = new Map(past.map((day) => [day.date, day]));
  const off = new Set(timeOff.timeOffDays);
  const planned = new Map<Day, Task[]>();
  for (const task of tasks) {
    const { plannedFor = today } = task;
    planned.set(plannedFor, [...(planned.get(plannedFor) ?? []), task]);
  }
  const active = templates.filter(({ archived }) => !archived);

  function doneOn(date: Day): DoneGroup[] {
    if (date === today) return (planned.get(today) ?? []).flatMap((task) => doneOf(task, { taskId: task.id }));
    return archive.get(date)?.tasks.flatMap((task) => doneOf(task, { taskIndex: task.index })) ?? [];
  }
  /** One without an end says nothing of the days ahead. */
  const leaveOn = (date: Day) => leaves.find(({ from, to }) => withinRange(date, from, to ?? today));

  function planOn(date: Day): PlanItem[] {
    const items = new Map<string, PlanItem>();
    for (const { id, title, templateId } of planned.get(date) ?? []) {
      if (!items.has(title)) items.set(title, { title, templateId, taskId: id });
    }
    for (const template of active) {
      const { id, title } = template;
      if (!items.has(title) && projectsOnto(template, date)) items.set(title, { title, templateId: id });
    }
    return [...items.values()];
  }

  function dayOn(date: Day): CalendarDay {
    const done = doneOn(date);
    const taskMinutes = sum(done) + sum(done.flatMap(({ steps }) => steps));
    const freeMinutes = Math.round((archive.get(date)?.freeFocusSeconds ?? 0) / 60);
    const isOff = date <= today ? off.has(date) : isRestingOnDate({ timeOff, workOverrideDay }, date);
    const rests = isOff && done.length === 0 && taskMinutes + freeMinutes === 0;
    const leave = leaveOn(date);
    const isOpen = date > today && !rests;
    let plan: PlanItem[] | undefined;
    return {
      date,
      done,
      taskMinutes,
      freeMinutes,
      rest: rests ? (leave ? 'irregular' : 'regular') : null,
      leave,
      get plan() {
        plan ??= isOpen ? planOn(date) : [];
        return plan;
      },
      get isPlanned() {
        return isOpen && (planned.has(date) || active.some((template) => projectsOnto(template, date)));
      },
    };
  }

  const known = new Map<Day, CalendarDay>();
  return (date) => {
    const day = known.get(date) ?? dayOn(date);
    known.set(date, day);
    return day;
  };
}
