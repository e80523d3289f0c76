import { forThisPlatform, type StoryHead, type StoryOutcome, withStorySeen } from '../../../shared/stories/seen';
import type { Slice } from './slice';

export interface Stories {
  /** All that can be played again, in their order; empty until they have been looked up. */
  stories: readonly StoryHead[];
  /** The id of one that the user is to be offered: a banner does it. */
  pendingStory: string | null;
  /** How many of them this computer has not shown. */
  storiesUnseen: number;
  /** Call after a change of them. */
  refreshStoriesUnseen(): void;
  /** Left early as soon as it opens, completed at its end. */
  markStorySeen(id: string, outcome: StoryOutcome): void;
}

export const stories: Slice<Stories> = (set, get) => ({
  stories: [],
  pendingStory: null,
  storiesUnseen: 0,
  refreshStoriesUnseen: () =>
    set(({ stories, storiesSeen }) => ({
      storiesUnseen: storiesSeen
        ? stories.filter((story) => forThisPlatform(story) && !Object.hasOwn(storiesSeen, story.id)).length
        : 0,
    })),
  markStorySeen(id, outcome) {
    const { storiesSeen, setPreferences, refreshStoriesUnseen } = get();
    // A list that is not known is not saved over.
    if (!storiesSeen) return;
    setPreferences({ storiesSeen: withStorySeen(storiesSeen, id, outcome) });
    refreshStoriesUnseen();
  },
});
