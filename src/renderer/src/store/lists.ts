import type { Project, Tag } from '../../../shared/tags';
import type { Template } from '../../../shared/templates';
import { oneAtATime } from './oneAtATime';
import type { ListName } from './saving';
import type { Slice } from './slice';
import { joined } from './taskList';

/** What the user keeps beside the tasks, in the user's order. Each list is saved whole after a change. */
export interface Lists {
  tags: readonly Tag[];
  /** The default project is always among them. */
  projects: readonly Project[];
  /** What recurring tasks are made from. */
  templates: readonly Template[];
  /** Reads the lists that have not been read yet. */
  loadLists(): Promise<void>;
  /** Saves a list as it is here, unless it is still to be read. */
  saveList(list: Name): void;
}

type Name = Exclude<ListName, 'tasks'>;

export const lists: Slice<Lists> = (set, get) => {
  async function load<List extends Name>(list: List, read: () => Promise<Lists[List]>): Promise<void> {
    if (get().hasRead(list)) return;
    const stored = await get().readList(list, read);
    const all = joined<{ id: string }>(stored, get()[list]);
    set({ [list]: all });
    if (all.length > stored.length) get().saveList(list);
  }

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
      if (!get().hasRead(list)) return;
      const { tags, projects, templates } = get();
      const saved = {
        tags: () => window.api.tags.saveLibrary(tags),
        projects: () => window.api.projects.saveLibrary(projects),
        templates: () => window.api.templates.setAll(templates),
      }[list]();
      saved.catch(() => undefined);
    },
  };
};
