import { type StoryHead, type StoryOutcome, withStorySeen } from '../../../shared/stories';
import type { Slice } from './slice';

export interface Stories {
  /** All that can be played again, in their order. Seam: there are none yet. */
  stories: readonly StoryHead[];
  /** How many of them this computer has not shown. */
  storiesUnseen: number;
  /** Call after a change of them. */
  refreshStoriesUnseen(): void;
  /** Left early as soon as it opens, completed at its end. */
  markStorySeen(id: string, outcome: StoryOutcome): void;
}

export const stories: Slice<Stories> = (set, get) => ({
  stories: [],
  storiesUnseen: 0,
  refreshStoriesUnseen: () =>
    set(({ stories, storiesSeen }) => ({
      storiesUnseen: storiesSeen ? stories.filter(({ id }) => !Object.hasOwn(storiesSeen, id)).length : 0,
    })),
  markStorySeen(id, outcome) {
    const { storiesSeen, setPreferences, refreshStoriesUnseen } = get();
    // What is not known is not saved over.
    if (!storiesSeen) return;
    setPreferences({ storiesSeen: withStorySeen(storiesSeen, id, outcome) });
    refreshStoriesUnseen();
  },
});
