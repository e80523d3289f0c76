import type { tasks as area } from '../../bridge/day';
import { addDays, type Day, isDay, today } from '../../shared/days';
import { isRecord, list, record, text } from '../../shared/read';
import type { Task, TaskDocument } from '../../shared/tasks';
import type { HandlersOf } from '../bridge/serve';
import type { Settings } from '../settings';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import { type History, type PastDay, snapshot } from './history';
import type { Ledger } from './ledger';

/** The working list. Pages own what is in it; the core turns it to the next day. */
export interface Tasks {
  /**
   * Puts the tasks of past days into the history, unless the list is on today already. Throws when they cannot be saved
   * there now: then the list stays as it is.
   */
  rollOver(): void;
  handlers: HandlersOf<typeof area>;
}

export interface TasksParts {
  openDocument: OpenDocument;
  scope: Pick<DataScope, 'asScopeOwner' | 'onScopeChange'>;
  settings: Pick<Settings, 'readTz'>;
  history: Pick<History, 'archive'>;
  ledger: Pick<Ledger, 'update'>;
  progression: {
    dayFocus(day: Day): { freeFocusSeconds: number };
    noteDayRollover(): void;
  };
}

const isTask = (value: unknown): value is Task => isRecord(value) && text(value.id) !== '';

function isTaskDocument(value: unknown): value is TaskDocument {
  const { tasks, activeId = null, currentDay = null } = record(value);
  const active = activeId === null || typeof activeId === 'string';
  return Array.isArray(tasks) && tasks.every(isTask) && active && (currentDay === null || isDay(currentDay));
}

const clean = (stored: unknown): TaskDocument => {
  const { tasks, activeId, currentDay, ...rest } = record(stored);
  return {
    ...rest,
    tasks: list(tasks, (task) => (isTask(task) ? task : undefined)),
    activeId: text(activeId) || null,
    currentDay: isDay(currentDay) ? currentDay : undefined,
  };
};

function unplanned({ plannedFor, ...task }: Task): Task {
  return task;
}

/** Parts the list into the past days and what goes on. */
function planRollover(tasks: readonly Task[], currentDay: Day, now: Day) {
  const past = new Map<Day, Task[]>();
  const kept: Task[] = [];
  for (const task of tasks) {
    const day = isDay(task.plannedFor) ? task.plannedFor : currentDay;
    if (day >= now) kept.push(task.plannedFor === now ? unplanned(task) : task);
    else if (!past.get(day)?.push(task)) past.set(day, [task]);
  }
  return { past, kept };
}

export function createTasks({ openDocument, scope, settings, history, ledger, progression }: TasksParts): Tasks {
  const file = openDocument<TaskDocument>({
    file: 'tovrin-tasks.json',
    scoped: true,
    empty: () => clean({}),
    clean,
  });
  /** Tasks that went into the history; no page knows of it yet. */
  let dropped: string[] = [];
  scope.onScopeChange(() => {
    dropped = [];
  });

  const now = (): Day => today(settings.readTz());
  const tomorrow = (): Day => addDays(now(), 1);

  const pastDay = (date: Day, tasks: readonly Task[]): PastDay => ({
    tasks: tasks.map(snapshot),
    freeFocusSeconds: progression.dayFocus(date).freeFocusSeconds,
  });

  /** False when the past day cannot be saved now: then the list stays on it. */
  function turn(): boolean {
    const document = file.readNow();
    const { currentDay } = document;
    const day = now();
    if (currentDay === day) {
      // Some focus reaches yesterday when that is over: it ran past midnight, or a start has recovered it.
      const yesterday = addDays(day, -1);
      history.archive(new Map([[yesterday, pastDay(yesterday, [])]]));
      return true;
    }
    if (!currentDay) {
      file.write({ ...document, currentDay: day });
      return true;
    }
    const { past, kept } = planRollover(document.tasks, currentDay, day);
    // It may have had focus without a task.
    if (currentDay < day && !past.has(currentDay)) past.set(currentDay, []);
    const archive = new Map([...past].map(([date, tasks]) => [date, pastDay(date, tasks)]));
    const ids = [...past.values()].flat().map(({ id }) => id);
    // Wherever this ends, the next attempt finds every task in the list, or in the history and the ledger.
    if (!history.archive(archive)) return false;
    if (ids.length > 0 && !ledger.update({ add: { tasks: ids } })) return false;
    file.write({ tasks: kept, activeId: null, currentDay: day });
    dropped.push(...ids);
    return true;
  }

  function change(id: unknown, edit: (task: Task) => Task): TaskDocument {
    const document = file.readNow();
    file.write({ ...document, tasks: document.tasks.map((task) => (task.id === id ? edit(task) : task)) });
    return file.read();
  }

  return {
    rollOver() {
      if (!turn()) throw new Error('The past day could not be saved');
    },
    handlers: {
      load: file.readNow,
      rollover: () =>
        scope.asScopeOwner(() => {
          // Should it fail to, the page goes on with the list as it is, and soon asks again.
          turn();
          progression.noteDayRollover();
          const droppedTaskIds = [...new Set(dropped)];
          dropped = [];
          return { ...file.readNow(), droppedTaskIds };
        }),
      save([json]) {
        const list: unknown = JSON.parse(text(json));
        if (isTaskDocument(list)) file.write(list);
      },
      moveToTomorrow: ([id]) => change(id, (task) => ({ ...task, plannedFor: tomorrow() })),
      moveToToday: ([id]) => change(id, (task) => (task.templateId ? task : unplanned(task))),
      tomorrowDate: tomorrow,
    },
  };
}
