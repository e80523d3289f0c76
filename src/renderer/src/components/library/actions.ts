/*
 * Picks the store's create, update and delete actions for either library under common names, so
 * that the pages need not tell tags from projects when they call them.
 */
import { useTovrin } from '../../store/index';
import type { Labelled } from '../kit/labels';
import type { LibraryName } from './uses';

type Change = Pick<Labelled, 'name' | 'color'>;

/** The actions for tags and projects alike. */
export function actionsOf(library: LibraryName): {
  create: (name: string) => string;
  update: (id: string, change: Change) => void;
  remove: (id: string) => void;
} {
  // Read without subscribing, so a call during render ties no component to the store.
  const { createTag, updateTag, deleteTag, createProject, updateProject, deleteProject } = useTovrin.getState();
  return library === 'tags'
    ? { create: createTag, update: updateTag, remove: deleteTag }
    : { create: createProject, update: updateProject, remove: deleteProject };
}
