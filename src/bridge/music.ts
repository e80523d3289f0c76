import type { MusicCatalogue } from '../shared/media/music';
import type { PlayerCommand, PlayerState } from '../shared/media/player';
import type { Answered, CatalogueAnswer } from '../shared/media/read';
import { event, notice, request } from './operation';

/**
 * Soundscapes. One hidden window plays them; every other sends it commands and shows the state that it tells of. No request
 * fails: status 0 means that no answer came.
 */
export const music = {
  catalog: request<() => CatalogueAnswer<MusicCatalogue>>('music:catalog'),
  /** Brings a track to this computer, unless it is there; `read` then gives its bytes. A 403 says that it may not play. */
  load: request<(trackId: number, version?: string) => Answered<{ size: number; mime: string }>>('music:load'),
  /** The next piece of a loaded track; null when it is gone. */
  read: request<(trackId: number, version: string | undefined, from: number) => Uint8Array | null>('music:read'),
  /** To the page that has asked for the track; `total` is 0 while nobody knows. */
  onDownloadProgress: event<(progress: DownloadProgress) => void>('music:download-progress'),
  /** Loads a track that is likely to play next. */
  ensure: request<(trackId: number, version?: string) => Answered<{ status: 0 }>>('music:ensure'),
  /** The versions of each track that are on this computer; the empty text for one without. */
  cached: request<() => Record<number, string[]>>('music:cached'),
  /** Flips the account's like; the answer says what it is now. */
  like: request<(trackId: number) => Answered<{ liked: boolean }>>('music:like'),
  /** Keeps only the downloads of these tracks. */
  reconcile: request<(trackIds: number[]) => true>('music:reconcile'),
  purgeTrack: request<(trackId: number) => true>('music:purgeTrack'),
  purge: request<() => true>('music:purge'),

  /** To the player. */
  remote: notice<(...command: PlayerCommand) => void>('music:remote'),
  onRemote: event<(...command: PlayerCommand) => void>('music:remote-cmd'),
  /** From the player: all of its state at first, then what has changed. */
  pushState: notice<(changed: Partial<PlayerState>) => void>('music:push-state'),
  /** Null before the player has told of itself. */
  getState: request<() => PlayerState | null>('music:get-state'),
  /** The fields that have changed. A hidden window hears of a position that moves when it shows again. */
  onState: event<(changed: Partial<PlayerState>) => void>('music:state'),
};

export interface DownloadProgress {
  trackId: number;
  received: number;
  total: number;
}
