import type { Day } from '../shared/days';
import type { PendingChange, SyncPending } from '../shared/pending';
import type { ArchivedChunk, ArchivedTask, HistoryDay, Task, TaskDocument } from '../shared/tasks';
import { notice, request } from './operation';

/** The working list. While a change of user settles, a change answers the list as it was. */
export const tasks = {
  /** Fails while the file cannot be read: a list that a page would save then must not replace it. */
  load: request<() => TaskDocument>('tasks:load'),
  /**
   * Turns the list to today: tasks of a past day go into the history. Also answers the tasks that went since the last
   * time a page asked, each once.
   */
  rollover: request<() => TaskDocument & { droppedTaskIds: string[] }>('tasks:rollover'),
  /** Takes a `TaskDocument` as JSON: as one text, a long list costs the page least. */
  save: notice<(list: string) => void>('tasks:save'),
  moveToTomorrow: request<(id: string) => TaskDocument>('tasks:move-to-tomorrow'),
  /** A task that a template made for a later day stays there. */
  moveToToday: request<(id: string) => TaskDocument>('tasks:move-to-today'),
  /**
   * Tasks of past days that another device still has on its list. They were changed there, and return so should their day not be
   * over here either.
   */
  noteListed: notice<(tasks: readonly Task[]) => void>('tasks:note-listed'),
  tomorrowDate: request<() => Day>('tasks:tomorrow-date'),
};

/**
 * Past days. Every request answers all of them, the newest first, or those of the dates that it names. Tasks and steps are
 * named by their place in the day as it was last answered: a merge may have given them another since.
 */
export const history = {
  list: request<() => HistoryDay[]>('history:list'),
  /** For a merge with another device, whose places nobody names. */
  listToMerge: request<(dates?: readonly Day[]) => HistoryDay[]>('history:list-to-merge'),
  updateTaskMeta:
    request<
      (
        date: Day,
        task: number,
        patch: Partial<Pick<ArchivedTask, 'tags' | 'projectId' | 'done' | 'minutes' | 'sortedSeconds'>>,
      ) => HistoryDay[]
    >('history:update-task-meta'),
  updateChunkTags:
    request<(date: Day, task: number, chunk: number, tags: string[]) => HistoryDay[]>('history:update-chunk-tags'),
  /** The task itself stays as it was, also with its last step. */
  updateChunkMeta:
    request<
      (
        date: Day,
        task: number,
        chunk: number,
        patch: Partial<Pick<ArchivedChunk, 'done' | 'minutes' | 'sortedSeconds'>>,
      ) => HistoryDay[]
    >('history:update-chunk-meta'),
  /** With what the merge has made of them; nobody names these places either. */
  replaceAll: request<(days: HistoryDay[], dates?: readonly Day[]) => HistoryDay[]>('history:replace-all'),
};

/** The edits that the service may not have yet; both operations answer the whole ledger. */
export const syncPending = {
  get: request<() => SyncPending>('sync-pending:get'),
  update: request<(change: PendingChange) => SyncPending>('sync-pending:update'),
};
