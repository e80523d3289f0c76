import type { interests } from '../../i18n/en/interests';

type TopicId = keyof typeof interests extends `ai.interest.${infer Id}` ? Id : never;

const topic = (id: TopicId, emoji: string) => ({ id, emoji });

/**
 * The interests that people may have, in the order in which they are offered. Each has its text under
 * `ai.interest.<id>`.
 */
export const INTEREST_CATEGORIES = [
  topic('movies-tv', '🎬'),
  topic('music', '🎵'),
  topic('gaming', '🎮'),
  topic('sports', '⚽'),
  topic('books', '📚'),
  topic('fantasy-scifi', '🐉'),
  topic('anime', '🌸'),
  topic('science', '🔬'),
  topic('space', '🚀'),
  topic('history', '🏛️'),
  topic('technology', '💻'),
  topic('art', '🎨'),
  topic('food', '🍜'),
  topic('travel', '✈️'),
  topic('nature', '🌿'),
  topic('animals', '🐾'),
  topic('fitness', '🏋️'),
  topic('comedy', '😄'),
  topic('photography', '📷'),
  topic('fashion', '🧣'),
  topic('crafts', '🧶'),
  topic('cars', '🚗'),
  topic('tabletop', '🎲'),
  topic('wellness', '🧘'),
  topic('business', '💼'),
  topic('gardening', '🪴'),
  topic('coffee-tea', '☕'),
  topic('writing', '✍️'),
  topic('dance', '💃'),
  topic('spirituality', '🔮'),
];
