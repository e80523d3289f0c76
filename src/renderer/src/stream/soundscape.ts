import type { MusicCatalogue, MusicTrack } from '../../../shared/media/music';

/** Shorter words say too little of what is wanted. */
const MIN_WORD = 3;
const MIN_SCORE = 40;

/** Plain words in small letters: whatever somebody types, and however a title is written. */
export const foldWords = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();

/** How well a track is what the folded text asks for; 0 when it is not. */
export function scoreTrack(
  text: string,
  words: readonly string[],
  track: Pick<MusicTrack, 'title' | 'tags'>,
  category: string,
): number {
  const title = foldWords(track.title);
  const tags = track.tags.map(foldWords).filter(Boolean);
  const kind = foldWords(category);
  const all = [title, ...tags, kind].join(' ');
  if (title && title === text) return 100;
  if (title.includes(text)) return 80;
  if (title.length >= MIN_WORD && text.includes(title)) return 70;
  if (tags.includes(text)) return 60;
  if (kind && kind === text) return 55;
  if (words.length > 0 && words.every((word) => all.includes(word))) return 50;
  return words.some((word) => word === kind || tags.includes(word)) ? 40 : 0;
}

/** The soundscape that a viewer means; of several that are as good any one. */
export function matchSoundscape(
  text: string,
  tracks: readonly MusicTrack[],
  categories: MusicCatalogue['categories'],
  rand = Math.random,
): MusicTrack | undefined {
  const wanted = foldWords(text);
  if (!wanted) return undefined;
  const words = wanted.split(' ').filter(({ length }) => length >= MIN_WORD);
  let best: MusicTrack[] = [];
  let highest = MIN_SCORE;
  for (const track of tracks) {
    if (!track.playable) continue;
    const category = categories.find(({ id }) => id === track.categoryId)?.name ?? '';
    const score = scoreTrack(wanted, words, track, category);
    if (score > highest) best = [];
    if (score < highest) continue;
    highest = score;
    best.push(track);
  }
  return best[Math.min(best.length - 1, Math.floor(rand() * best.length))];
}
