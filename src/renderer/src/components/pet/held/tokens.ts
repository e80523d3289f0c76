/**
 * The little things that the pet keeps. Each has a key, which names its picture, its motion and what the pet says about it.
 * One of them is the user's keepsake: the pet gave it to them when they met.
 */

const PICTURES = import.meta.glob<string>('../../../assets/tokens/*.svg', {
  eager: true,
  query: '?no-inline',
  import: 'default',
});

const urls = new Map(
  Object.entries(PICTURES).map(([path, url]) => [path.slice(path.lastIndexOf('/') + 1, -'.svg'.length), url]),
);

export interface Token {
  key: string;
  /** The address of its picture. */
  url: string;
}

/** Each interest of the user has two. Their order is that of the interests. */
export const TOPIC_OBJECTS: Readonly<Record<string, readonly [string, string]>> = {
  'movies-tv': ['clapperboard', 'filmreel'],
  music: ['headphones', 'guitar'],
  gaming: ['controller', 'console'],
  sports: ['soccer', 'trophy'],
  books: ['book', 'bookstack'],
  'fantasy-scifi': ['potion', 'dragonegg'],
  anime: ['manga', 'paperfan'],
  science: ['flask', 'microscope'],
  space: ['rocket', 'planet'],
  history: ['scroll', 'hourglass'],
  technology: ['laptop', 'robot'],
  art: ['palette', 'pencil'],
  food: ['pot', 'chefhat'],
  travel: ['suitcase', 'globe'],
  nature: ['mushroom', 'lantern'],
  animals: ['bird', 'pawcharm'],
  fitness: ['dumbbell', 'jumprope'],
  comedy: ['jokeglasses', 'rubberchicken'],
  photography: ['camera', 'polaroids'],
  fashion: ['scarf', 'sunglasses'],
  crafts: ['yarn', 'origami'],
  cars: ['toycar', 'wrench'],
  tabletop: ['die', 'chessknight'],
  wellness: ['zenpebbles', 'candle'],
  business: ['piggybank', 'briefcase'],
  gardening: ['sprout', 'wateringcan'],
  'coffee-tea': ['teapot', 'mug'],
  writing: ['fountainpen', 'typewriter'],
  dance: ['maracas', 'theatremask'],
  spirituality: ['crystalball', 'lotus'],
};
/** For a user who has named no interests. */
export const FALLBACK_TOKEN = 'pebble';
/** Never a keepsake. */
export const CLUTTER = ['rubberduck', 'sock'] as const;

export const tokenUrl = (key: string): string | undefined => urls.get(key);

/** A thing that only another version knows is a pebble here. */
export function tokenByKey(key: string): Token {
  const url = tokenUrl(key);
  return url ? { key, url } : { key: FALLBACK_TOKEN, url: tokenUrl(FALLBACK_TOKEN) ?? '' };
}

export const pickOne = <T>(items: readonly T[], rand: () => number): T | undefined =>
  items[Math.floor(rand() * items.length)];

/** A keepsake for somebody with these interests. */
export function pickToken(topicIds: readonly string[], rand: () => number = Math.random): Token {
  const known = topicIds.filter((id) => Object.hasOwn(TOPIC_OBJECTS, id));
  const pair = TOPIC_OBJECTS[pickOne(known, rand) ?? ''];
  return tokenByKey((pair && pickOne(pair, rand)) ?? FALLBACK_TOKEN);
}
