import { DEFAULT_PROJECT_ID, NON_TAG_ID, type Project, type Tag } from '../../../../../shared/tags';
import type { Chunk, Task } from '../../../../../shared/tasks';

/** A task of a past day, or a recurring one. */
type Tagged = Pick<Task, 'projectId' | 'tags'> & { chunks: readonly Pick<Chunk, 'tags'>[] };

/** The projects and tags that a page leaves out, by id. So one that is created while it is open is shown. */
export interface FilterSelection {
  hiddenProjects: ReadonlySet<string>;
  /** `NON_TAG_ID` stands for all that has no tag. */
  hiddenTags: ReadonlySet<string>;
}

export const SHOW_ALL: FilterSelection = { hiddenProjects: new Set(), hiddenTags: new Set() };

/** Once a task has steps, its tags live on them. */
const effectiveTagIds = ({ tags = [], chunks }: Tagged): readonly string[] =>
  chunks.length > 0 ? chunks.flatMap((chunk) => chunk.tags ?? []) : tags;

export const hasTagId = (entity: Tagged, tagId: string): boolean => effectiveTagIds(entity).includes(tagId);

/** Asks whether a task is shown. A project or tag that is no longer in the library decides nothing. */
export function passesFilter(
  { hiddenProjects, hiddenTags }: FilterSelection,
  projects: readonly Project[],
  tags: readonly Tag[],
): (task: Tagged) => boolean {
  const out = new Set(projects.map(({ id }) => id).filter((id) => hiddenProjects.has(id)));
  const known = new Set(tags.map(({ id }) => id));
  return (task) => {
    if (out.has(task.projectId ?? DEFAULT_PROJECT_ID)) return false;
    const ids = effectiveTagIds(task).filter((id) => known.has(id));
    return ids.length > 0 ? ids.some((id) => !hiddenTags.has(id)) : !hiddenTags.has(NON_TAG_ID);
  };
}

/** Whether anything that the filter offers is left out. */
export const isNarrowing = (
  { hiddenProjects, hiddenTags }: FilterSelection,
  projects: readonly Project[],
  tags: readonly Tag[],
): boolean =>
  hiddenTags.has(NON_TAG_ID) ||
  projects.some(({ id }) => hiddenProjects.has(id)) ||
  tags.some(({ id }) => hiddenTags.has(id));
