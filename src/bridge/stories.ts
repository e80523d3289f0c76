import type { StoryDoc } from '../shared/stories/document';
import { request } from './operation';

/** The stories of releases that this computer has had, with their pictures in them. */
export const storiesKept = {
  /** The sound stories; a file that cannot be read has none. */
  read: request<() => StoryDoc[]>('stories:kept-read'),
  /** In place of all that were kept. Fails when they are too large together, or could not be saved. */
  write: request<(docs: readonly StoryDoc[]) => void>('stories:kept-write'),
};
