import type { Project, SavedLibrary, Tag } from '../../../shared/tags';
import type { Template } from '../../../shared/templates';
import { notAnEdit } from '../sync/notAnEdit';
import { onScopeChange, scopeCurrent, scopeTicket } from '../sync/scope';
import { oneAtATime } from './oneAtATime';
import type { ListName } from './saving';
import type { Slice } from './slice';
import { joined } from './taskList';

/** The user's lists beside the tasks, each in the user's order. A list is saved whole after a change. */
export interface Lists {
  tags: readonly Tag[];
  /** The default project is always among them. */
  projects: readonly Project[];
  /** The templates of recurring tasks. */
  templates: readonly Template[];
  /** Reads the lists that have not been read yet. */
  loadLists(): Promise<void>;
  /** Saves a list as it is here, unless it is still to be read. A list that the core refuses is sent again. */
  saveList(list: Name): void;
  /**
   * Puts whole lists in the place of those that are there, all in one step, as an imported plan does, and answers what was
   * kept of them.
   * Fails at the first that cannot be saved; that one and those after it stay as they were. All do when the user changes.
   */
  applyPlanWrite(plan: Partial<Pick<Lists, Name>>): Promise<PlanWritten>;
}

export interface PlanWritten {
  projects?: SavedLibrary;
  tags?: SavedLibrary;
  /** How many there are. */
  templates?: number;
}

type Name = Exclude<ListName, 'tasks'>;

const AGAIN_MS = 10_000;

export const lists: Slice<Lists> = (set, get) => {
  async function load<List extends Name>(list: List, read: () => Promise<Lists[List]>): Promise<void> {
    if (get().hasRead(list)) return;
    const stored = await get().readList(list, read);
    const all = joined<{ id: string }>(stored, get()[list]);
    notAnEdit(() => set({ [list]: all }));
    if (all.length > stored.length) get().saveList(list);
  }

  const SAVES = {
    projects: (list: readonly Project[]) => window.api.projects.saveLibrary(list),
    tags: (list: readonly Tag[]) => window.api.tags.saveLibrary(list),
    templates: (list: readonly Template[]) => window.api.templates.setAll(list),
  };

  return {
    tags: [],
    projects: [],
    templates: [],
    loadLists: oneAtATime(async () => {
      const { tags, projects, templates } = window.api;
      await Promise.allSettled([
        load('tags', tags.list),
        load('projects', projects.list),
        load('templates', templates.list),
      ]);
    }),
    saveList(list) {
      const again = () => setTimeout(() => get().saveList(list), AGAIN_MS);
      if (get().hasRead(list)) get().saveSoon(list, () => void SAVES[list](get()[list] as never).catch(again));
    },
    async applyPlanWrite(plan) {
      const written = (['projects', 'tags', 'templates'] as const).filter((list) => plan[list]);
      const unread = written.find((list) => !get().hasRead(list));
      if (unread) throw new Error(`The ${unread} could not be read`);
      const before = get();
      const ticket = scopeTicket();
      const sent: Name[] = [];
      // Half a plan is worse than none. The core hears this before it turns to the next user.
      const stopWatching = onScopeChange(() => {
        stopWatching();
        notAnEdit(() => set(Object.fromEntries(written.map((list) => [list, before[list]]))));
        for (const list of sent) void SAVES[list](before[list] as never).catch(() => undefined);
      });
      set(plan);
      /** A list that somebody else has changed meanwhile is newer. */
      const change = (list: Name, to: Lists[Name]) => get()[list] === plan[list] && set({ [list]: to });
      const answers: Record<string, unknown> = {};
      for (const [at, list] of written.entries()) {
        try {
          if (!scopeCurrent(ticket)) throw new Error('Another user is here');
          sent.push(list);
          answers[list] = await SAVES[list](get()[list] as never);
          // The core may leave out what is too much.
          change(list, (await window.api[list].list()) as Lists[Name]);
        } catch (error) {
          for (const unsaved of written.slice(at)) change(unsaved, before[unsaved]);
          stopWatching();
          // The core may have it in force, and would save it later.
          if (scopeCurrent(ticket)) get().saveList(list);
          throw error;
        }
      }
      stopWatching();
      const { templates, ...libraries } = answers as { templates?: readonly Template[] };
      return { ...libraries, ...(templates && { templates: templates.length }) };
    },
  };
};
