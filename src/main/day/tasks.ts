import { isDeepStrictEqual } from 'node:util';
import type { tasks as area } from '../../bridge/day';
import { archived } from '../../shared/archive';
import { addDays, type Day, today } from '../../shared/days';
import { list, record, text } from '../../shared/read';
import { readTask, readTaskDocument } from '../../shared/readTasks';
import type { Task, TaskDocument } from '../../shared/tasks';
import type { HandlersOf } from '../bridge/serve';
import type { Settings } from '../settings';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import { lookAtTimeZone } from '../timeZone';
import type { History, PastDay } from './history';
import type { Ledger } from './ledger';
import {
  forPage,
  idsOf,
  planRollover,
  readStored,
  rememberTurn,
  type StoredTasks,
  takeBack,
  unplanned,
} from './turning';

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
  history: Pick<History, 'archive' | 'known' | 'reopen' | 'since'>;
  ledger: Pick<Ledger, 'load' | 'update'>;
  progression: {
    dayFocus(day: Day): { freeFocusSeconds: number };
    focusDay(): Day;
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

export function createTasks({ openDocument, scope, settings, history, ledger, progression }: TasksParts): Tasks {
  const file = openDocument<StoredTasks>({
    file: 'tovrin-tasks.json',
    scoped: true,
    empty: () => readStored({}),
    clean: readStored,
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
    // The page knows at once where its user has woken up, and what they type there is of that day.
    lookAtTimeZone();
    keepPutAway();
    const stored = file.readNow();
    const day = now();
    const { currentDay, turnedFrom = addDays(day, -1) } = stored;
    if (currentDay === day) {
      history.reopen(day, idsOf(stored.tasks));
      // Some focus reaches a day when that is over: it went on or rested since, or a start has recovered it.
      const over = new Map<Day, PastDay>();
      for (let date = turnedFrom; date < day; date = addDays(date, 1)) over.set(date, pastDay(date, []));
      history.archive(over);
      return true;
    }
    if (!currentDay) {
      file.write({ ...stored, currentDay: day });
      return true;
    }
    const goesBack = currentDay > day;
    const tasks = goesBack ? takeBack(stored, history.since(day)) : stored.tasks;
    const { past, kept } = planRollover(tasks, currentDay, day);
    // It may have had focus without a task.
    if (!goesBack && !past.has(currentDay)) past.set(currentDay, []);
    const archive = new Map([...past].map(([date, tasks]) => [date, pastDay(date, tasks)]));
    const ids = [...past.values()].flat().map(({ id }) => id);
    // A page may have moved a task on while it was put away.
    const goOn = idsOf(kept);
    // Wherever this ends, the next attempt finds every task in the list, or in the history.
    if (!history.archive(archive, goOn)) return false;
    const turned = rememberTurn(stored.turned, past, addDays(goesBack ? day : currentDay, -1));
    const ended = [goesBack ? addDays(day, -1) : currentDay, progression.focusDay()].sort()[0];
    const isSaved = file.write({ tasks: kept, activeId: null, currentDay: day, turned, turnedFrom: ended });
    if (isSaved && goesBack) history.reopen(day, goOn);
    dropped = [...dropped.filter((id) => !goOn.has(id)), ...ids];
    return true;
  }

  function change(id: unknown, edit: (task: Task) => Task): TaskDocument {
    const document = file.readNow();
    file.write({ ...document, tasks: document.tasks.map((task) => (task.id === id ? edit(task) : task)) });
    return forPage(file.read());
  }

  /** A page that has not heard yet that its day was none lacks the tasks that came back. */
  function unheard({ tasks, currentDay = '' }: TaskDocument): Task[] {
    if (currentDay <= now()) return [];
    const stored = file.read();
    const back = idsOf(stored.turned);
    const sent = idsOf(tasks);
    const missing = stored.tasks.filter(({ id }) => back.has(id) && !sent.has(id));
    return missing.map((task) => ({ plannedFor: stored.currentDay, ...task }));
  }

  return {
    rollOver() {
      if (!turn()) throw new Error('The past day could not be saved');
    },
    handlers: {
      load: () => forPage(file.readNow()),
      rollover: () =>
        scope.asScopeOwner(() => {
          // Should it fail to, the page goes on with the list as it is, and soon asks again.
          turn();
          progression.noteDayRollover();
          const droppedTaskIds = [...new Set(dropped)];
          dropped = [];
          return { ...forPage(file.readNow()), droppedTaskIds };
        }),
      save([json]) {
        const sent = readSent(json);
        if (!sent) return;
        const { turned, turnedFrom } = file.read();
        file.write({ ...sent, tasks: [...unheard(sent), ...sent.tasks], turned, turnedFrom });
      },
      moveToTomorrow: ([id]) => change(id, (task) => ({ ...task, plannedFor: tomorrow() })),
      moveToToday: ([id]) => change(id, (task) => (task.templateId ? task : unplanned(task))),
      noteListed([tasks]) {
        const stored = file.readNow();
        const whole = list(tasks, readTask).filter(({ createdAt }) => createdAt);
        const listed = new Map(whole.map((task) => [task.id, task]));
        const turned = stored.turned.map((task) => listed.get(task.id) ?? task);
        if (!isDeepStrictEqual(turned, stored.turned)) file.write({ ...stored, turned });
      },
      tomorrowDate: tomorrow,
    },
  };
}
