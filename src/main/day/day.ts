import type { history, syncPending, tasks } from '../../bridge/day';
import type { PendingChange } from '../../shared/pending';
import { record } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import { createHistory } from './history';
import { createLedger, type Ledger, type LedgerParts } from './ledger';
import { createTasks, type TasksParts } from './tasks';

/** The user's days: the list of today, the days before, and what the service does not have yet of them. */
export interface DayDocuments {
  ledger: Ledger;
  /** Turns the list to today; throws when the day before cannot be saved. */
  rollOver(): void;
  handlers: {
    tasks: HandlersOf<typeof tasks>;
    history: HandlersOf<typeof history>;
    syncPending: HandlersOf<typeof syncPending>;
  };
}

export function createDay(parts: LedgerParts & Omit<TasksParts, 'history' | 'ledger'>): DayDocuments {
  const ledger = createLedger(parts);
  const history = createHistory(parts);
  const tasks = createTasks({ ...parts, history, ledger });
  return {
    ledger,
    rollOver: tasks.rollOver,
    handlers: {
      tasks: tasks.handlers,
      history: history.handlers,
      syncPending: {
        get: ledger.load,
        update([change]) {
          ledger.update(record(change) as PendingChange);
          return ledger.load();
        },
      },
    },
  };
}
