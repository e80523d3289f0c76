import { notAnEdit } from '../sync/notAnEdit';
import type { Slice } from './slice';

/** The lists that a page keeps whole. */
const LISTS = ['tasks', 'tags', 'projects', 'templates'] as const;
export type ListName = (typeof LISTS)[number];

export interface Saving {
  /** Call after every change of the task list, the active item or the day. Many changes are saved once, soon after. */
  schedulePersist(): void;
  /** Saves at once, and after many changes in a row once more: then the `save` of the last call runs. */
  saveSoon(what: ListName | 'preferences' | 'config' | 'nudges' | 'ai', save: () => void): void;
  /** Saves at once what is still to be saved. */
  flushPendingPersist(): void;
  /** Runs as soon as the core has all that is still to be saved. */
  afterSaves(run: () => void): void;
  /** Whether all that the user has changed by now is on the disk. Nobody is told "Added" of anything else. */
  isSaved(): Promise<boolean>;
  /** The disk goes on refusing what the user changes. */
  unsaved: boolean;
  /** Drops the lists with their saves: they belong to another user from here on, and have to be read anew. */
  cancelPendingPersist(): void;
  /**
   * The core takes no lists while they change hands: changes that the next user makes until the lists are let go are
   * saved then.
   */
  holdLists(held: boolean): void;
  /**
   * Reads a list from the core. Until that succeeds, the page's own copy is never written over what it could not read, and
   * holds only what the user has made meanwhile. Fails when the lists are another user's by the time of the answer.
   */
  readList<T>(list: ListName, read: () => Promise<T>): Promise<T>;
  hasRead(list: ListName): boolean;
  /** The lists whose last reading failed. */
  readFailed: readonly ListName[];
}

const DELAY_MS = 250;
/** Longer than a button that is held pauses before it goes on. */
const HELD_MS = 400;

export const saving: Slice<Saving> = (set, get) => {
  let quiet: ReturnType<typeof setTimeout> | undefined;
  /** By what they save; without one, it was saved a moment ago. */
  const pending = new Map<string, (() => void) | undefined>();
  const known = new Set<ListName>();
  let then: (() => void)[] = [];
  let users = 0;
  let holding = false;
  const isHeld = (what: string): boolean => holding && LISTS.some((list) => list === what);

  function saveNow(): void {
    clearTimeout(quiet);
    const due = [...pending].filter(([what]) => !isHeld(what));
    for (const [what] of due) pending.delete(what);
    const steps = due.map(([, save]) => save);
    if (pending.size === 0) {
      steps.push(...then);
      then = [];
    }
    for (const step of steps) step?.();
  }
  function wait(delay: number, what: string, save?: () => void): void {
    pending.set(what, save);
    clearTimeout(quiet);
    quiet = setTimeout(saveNow, delay);
  }

  function saveTasks(): void {
    if (!known.has('tasks')) return;
    const { tasks, activeId, currentDay } = get();
    window.api.tasks.save(JSON.stringify({ tasks, activeId, currentDay: currentDay ?? undefined }));
    get().pushSchedule();
  }

  const noteRead = (list: ListName, failed: boolean) =>
    set(({ readFailed }) => ({
      readFailed: [...readFailed.filter((other) => other !== list), ...(failed ? [list] : [])],
    }));

  return {
    readFailed: [],
    schedulePersist: () => wait(DELAY_MS, 'tasks', saveTasks),
    saveSoon(what, save) {
      if (pending.has(what) || isHeld(what)) return wait(HELD_MS, what, save);
      wait(HELD_MS, what);
      save();
    },
    flushPendingPersist: saveNow,
    afterSaves(run) {
      if ([...pending.values()].some((save) => save)) then.push(run);
      else run();
    },
    async isSaved() {
      saveNow();
      // Lists that are held go with the others, as soon as they may.
      await new Promise<void>((resolve) => get().afterSaves(resolve));
      return !(await window.api.app.unsaved().catch(() => false));
    },
    unsaved: false,
    cancelPendingPersist() {
      for (const list of LISTS) pending.delete(list);
      known.clear();
      users += 1;
      notAnEdit(() =>
        set({ tasks: [], activeId: null, currentDay: null, tags: [], projects: [], templates: [], readFailed: [] }),
      );
    },
    holdLists(held) {
      holding = held;
      if (!held) saveNow();
    },
    async readList(list, read) {
      const asked = users;
      const answer = await read().catch((error: unknown) => {
        if (users === asked) noteRead(list, true);
        throw error;
      });
      if (users !== asked) throw new Error('Another user is here');
      known.add(list);
      noteRead(list, false);
      return answer;
    },
    hasRead: (list) => known.has(list),
  };
};
