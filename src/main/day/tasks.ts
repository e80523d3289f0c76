import type { tasks as area } from '../../bridge/day';
import { archived } from '../../shared/archive';
import { addDays, type Day, today } from '../../shared/days';
import { record, text } from '../../shared/read';
import { readTaskDocument } from '../../shared/readTasks';
import type { Task, TaskDocument } from '../../shared/tasks';
import type { HandlersOf } from '../bridge/serve';
import type { Settings } from '../settings';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import type { History, PastDay } from './history';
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
  history: Pick<History, 'archive' | 'known'>;
  ledger: Pick<Ledger, 'load' | 'update'>;
  progression: {
    dayFocus(day: Day): { freeFocusSeconds: number };
    noteDayRollover(): void;
  };
}

/** The list that a page has sent; undefined for something else, which would leave nothing of the one that is there. */
function readSent(json: unknown): TaskDocument | undefined {
  const sent = record(JSON.parse(text(json)));
  const list = readTaskDocument(sent);
  const isList = Array.isArray(sent.tasks) && list.tasks.length > 0 === sent.tasks.length > 0;
  const isWhole = list.activeId === (sent.activeId || null) && list.currentDay === (sent.currentDay ?? undefined);
  return isList && isWhole ? list : undefined;
}

function unplanned({ plannedFor, ...task }: Task): Task {
  return task;
}

/** Parts the list into the past days and what goes on. */
function planRollover(tasks: readonly Task[], currentDay: Day, now: Day) {
  const past = new Map<Day, Task[]>();
  const kept: Task[] = [];
  for (const task of tasks) {
    const day = task.plannedFor ?? currentDay;
    if (day >= now) kept.push(task.plannedFor === now ? unplanned(task) : task);
    else if (!past.get(day)?.push(task)) past.set(day, [task]);
  }
  return { past, kept };
}

export function createTasks({ openDocument, scope, settings, history, ledger, progression }: TasksParts): Tasks {
  const file = openDocument<TaskDocument>({
    file: 'tovrin-tasks.json',
    scoped: true,
    empty: () => readTaskDocument({}),
    clean: readTaskDocument,
  });
  /** Tasks that went into the history; no page knows of it yet. */
  let dropped: string[] = [];
  scope.onScopeChange(() => {
    dropped = [];
  });

  const now = (): Day => today(settings.readTz());
  const tomorrow = (): Day => addDays(now(), 1);

  const pastDay = (date: Day, tasks: readonly Task[]): PastDay => ({
    tasks: tasks.map(archived),
    freeFocusSeconds: progression.dayFocus(date).freeFocusSeconds,
  });

  /** Earlier versions noted as deleted what they put away: no other device would have it any more. */
  function keepPutAway(): void {
    const putAway = history.known(ledger.load().tasks);
    if (putAway.length > 0) ledger.update({ remove: { tasks: putAway } });
  }

  /** False when the past day cannot be saved now: then the list stays on it. */
  function turn(): boolean {
    keepPutAway();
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
    // A page may have moved a task on while it was put away.
    const goOn = new Set(kept.map(({ id }) => id));
    // Wherever this ends, the next attempt finds every task in the list, or in the history.
    if (!history.archive(archive, goOn)) return false;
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
        const list = readSent(json);
        if (list) file.write(list);
      },
      moveToTomorrow: ([id]) => change(id, (task) => ({ ...task, plannedFor: tomorrow() })),
      moveToToday: ([id]) => change(id, (task) => (task.templateId ? task : unplanned(task))),
      tomorrowDate: tomorrow,
    },
  };
}
