import { isGenerated, type MusicCatalogue, type MusicTrack } from './music';
import type { LoopMode, PlaylistScope } from './player';

/**
 * The order of play. A queue never mixes streamed tracks and generated ones: those play among the generated tracks of
 * their category.
 */

export const ALL: PlaylistScope = { kind: 'all' };

const indexOf = (queue: readonly MusicTrack[], track: MusicTrack): number =>
  queue.findIndex(({ id }) => id === track.id);

const siblings = (tracks: readonly MusicTrack[], { categoryId }: MusicTrack): MusicTrack[] =>
  tracks.filter((track) => isGenerated(track) && track.playable && track.categoryId === categoryId);

/** The tracks that the user has chosen to hear, with the current one among them. */
export function scopedQueue(
  catalogue: MusicCatalogue | null,
  scope: PlaylistScope,
  favoritesOnly: boolean,
  current: MusicTrack | null,
): MusicTrack[] {
  if (!catalogue) return [];
  const { categories, tracks } = catalogue;
  if (current && isGenerated(current)) return siblings(tracks, current);
  const belonging = tracks.filter((track) => !isGenerated(track) && track.playable && (track.liked || !favoritesOnly));
  const of = (id: unknown) => belonging.filter(({ categoryId }) => categoryId === id);
  if (scope.kind === 'category') return of(scope.categoryId);
  return categories.length > 0 ? categories.flatMap(({ id }) => of(id)) : belonging;
}

/** Of a list that a track was chosen from, those that may follow it. */
export const narrowQueue = (
  track: MusicTrack,
  queue: readonly MusicTrack[],
  catalogue: MusicCatalogue | null,
): MusicTrack[] =>
  isGenerated(track) ? siblings(catalogue?.tracks ?? queue, track) : queue.filter((other) => !isGenerated(other));

export interface Playlist {
  queue: MusicTrack[];
  track: MusicTrack;
  loopMode: LoopMode;
  shuffle: boolean;
}

/** The one after this in the list, and after its last the first. */
export const following = (queue: readonly MusicTrack[], track: MusicTrack): MusicTrack | undefined =>
  queue[(indexOf(queue, track) + 1) % queue.length];

const isLast = ({ queue, track }: Playlist): boolean => indexOf(queue, track) === queue.length - 1;

/** The next track; none where the list ends with this one by itself. */
export function nextTrack(playlist: Playlist, fromEnd: boolean, random = Math.random): MusicTrack | undefined {
  const { queue, track, loopMode, shuffle } = playlist;
  const streamed = !isGenerated(track);
  if (streamed && shuffle && queue.length > 1) {
    const others = queue.filter(({ id }) => id !== track.id);
    return others[Math.floor(random() * others.length)];
  }
  if (streamed && fromEnd && loopMode === 'off' && isLast(playlist)) return undefined;
  return following(queue, track);
}

export const previousTrack = (queue: readonly MusicTrack[], track: MusicTrack): MusicTrack | undefined =>
  queue.at(Math.max(indexOf(queue, track), 0) - 1);

/** The track that is worth having on this computer before the current one ends. */
export function trackToFetch(playlist: Playlist): MusicTrack | undefined {
  const { queue, track, loopMode, shuffle } = playlist;
  if (shuffle || indexOf(queue, track) < 0 || (loopMode === 'off' && isLast(playlist))) return undefined;
  const next = following(queue, track);
  return next && next.id !== track.id && !isGenerated(next) ? next : undefined;
}
