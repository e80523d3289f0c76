import { text } from './read';

/** Tags and projects, and the focus that they got. */

export interface Tag {
  id: string;
  name: string;
  color: string;
}

export interface Project {
  id: string;
  name: string;
  color?: string;
  archived?: true;
}

/** The name of a tag or project as it is kept. */
export const nameOf = (value: unknown): string => text(value).replace(/\s+/g, ' ').trim().slice(0, 40);

/** Of a tag that was given none. */
export const DEFAULT_TAG_COLOR = '#7c83ff';

/** Most tags, and most projects, that a page can save. */
export const LIBRARY_CAP = 200;

/** The project of every task that names none. It is always there. */
export const DEFAULT_PROJECT_ID = 'default';

/** Stands for focus without a tag wherever time is counted by tag. */
export const NON_TAG_ID = '_none';

/**
 * Seconds of focus. Below a day lie its tags, below a tag the devices with the seconds that each has counted. Of projects
 * the day holds the projects, and each of them what it got in all (`_total`) and by tag.
 */
export interface TimeTable {
  readonly [key: string]: TimeTable | number;
}

export interface TagTotal {
  tagId: string;
  seconds: number;
}

export interface ProjectTotal {
  projectId: string;
  seconds: number;
  tags: TagTotal[];
}

/** What became of a list that a page saved: the entries beyond the limit are left out. */
export interface SavedLibrary {
  written: number;
  dropped: number;
}
