import type { Slice } from './slice';

/** The lists that a page keeps whole. */
export type ListName = 'tasks';

export interface Saving {
  /** Call after every change of the task list, the active item or the day. Many changes are saved once, soon after. */
  schedulePersist(): void;
  /** Saves at once what is still to be saved. */
  flushPendingPersist(): void;
  /** Drops it. The lists belong to another user from here on, and nothing is saved until they have been read anew. */
  cancelPendingPersist(): void;
  /** Reads a list from the core. Until that succeeds, the page's own copy is never written over what it could not read. */
  readList<T>(list: ListName, read: () => Promise<T>): Promise<T>;
}

const DELAY_MS = 250;

export const saving: Slice<Saving> = (_set, get) => {
  let pending: ReturnType<typeof setTimeout> | undefined;
  const known = new Set<ListName>();

  function persistTasksNow(): void {
    clearTimeout(pending);
    pending = undefined;
    if (!known.has('tasks')) return;
    const { tasks, activeId, currentDay } = get();
    window.api.tasks.save({ tasks: [...tasks], activeId, ...(currentDay !== null && { currentDay }) });
  }

  return {
    schedulePersist() {
      clearTimeout(pending);
      pending = setTimeout(persistTasksNow, DELAY_MS);
    },
    flushPendingPersist() {
      if (pending !== undefined) persistTasksNow();
    },
    cancelPendingPersist() {
      clearTimeout(pending);
      pending = undefined;
      known.clear();
    },
    async readList(list, read) {
      try {
        const answer = await read();
        known.add(list);
        return answer;
      } catch (error) {
        known.delete(list);
        throw error;
      }
    },
  };
};
