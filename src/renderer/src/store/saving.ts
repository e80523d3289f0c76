import type { Slice } from './slice';

/** The lists that a page keeps whole. */
export type ListName = 'tasks' | 'tags' | 'projects' | 'templates';

export interface Saving {
  /** Call after every change of the task list, the active item or the day. Many changes are saved once, soon after. */
  schedulePersist(): void;
  /** Saves at once what is still to be saved. */
  flushPendingPersist(): void;
  /** Drops it, and the lists: they belong to another user from here on, and have to be read anew. */
  cancelPendingPersist(): void;
  /**
   * Reads a list from the core. Until that succeeds, the page's own copy is never written over what it could not read, and
   * holds only what the user has made meanwhile.
   */
  readList<T>(list: ListName, read: () => Promise<T>): Promise<T>;
  hasRead(list: ListName): boolean;
}

const DELAY_MS = 250;

export const saving: Slice<Saving> = (set, get) => {
  let pending: ReturnType<typeof setTimeout> | undefined;
  const known = new Set<ListName>();

  function persistTasksNow(): void {
    clearTimeout(pending);
    pending = undefined;
    if (!known.has('tasks')) return;
    const { tasks, activeId, currentDay } = get();
    window.api.tasks.save(JSON.stringify({ tasks, activeId, currentDay: currentDay ?? undefined }));
    get().pushSchedule();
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
      set({ tasks: [], activeId: null, currentDay: null, tags: [], projects: [], templates: [] });
    },
    async readList(list, read) {
      const answer = await read();
      known.add(list);
      return answer;
    },
    hasRead: (list) => known.has(list),
  };
};
