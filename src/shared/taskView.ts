import type { Priority } from './tasks';

/** How a list of tasks is narrowed and sorted. */
export interface TaskView {
  /** Ids; null for no filter, an empty list for one that nothing passes. */
  projects: readonly string[] | null;
  tags: readonly string[] | null;
  priorities: readonly (Priority | 'none')[] | null;
  sort: Sort;
  dir: 'asc' | 'desc';
}

/** "manual" is the user's own order. */
export const SORTS = ['manual', 'name', 'priority', 'subtasks', 'time'] as const;
export type Sort = (typeof SORTS)[number];

export const DEFAULT_TASK_VIEW: TaskView = { projects: null, tags: null, priorities: null, sort: 'manual', dir: 'asc' };
