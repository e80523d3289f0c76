import type { MusicCatalogue, MusicTrack } from './music';
import type { CategoryId } from './read';

export type LoopMode = 'off' | 'all' | 'one';

/** The user's choice to play: all soundscapes, or those of one category. */
export type PlaylistScope = { kind: 'all' } | { kind: 'category'; categoryId: CategoryId };

/** Why tracks that are not on this computer do not play: numbered, so that each window tells of it once. */
export interface OfflineNotice {
  n: number;
  kind: 'pressed' | 'skipping' | 'none';
  /** Of the track that it is about. */
  title: string;
}

export interface PlayerPosition {
  /** In seconds. */
  currentTime: number;
  /** 0 for a generated track, which never ends. */
  duration: number;
}

/** The state that the player tells every window. */
export interface PlayerState extends PlayerPosition {
  track: MusicTrack | null;
  playing: boolean;
  loopMode: LoopMode;
  shuffle: boolean;
  /** The tracks that "next" and "previous" move through. */
  queue: MusicTrack[];
  scope: PlaylistScope;
  favoritesOnly: boolean;
  /** 0 to 1. */
  volume: number;
  /** The track that is fetched in order to play. */
  loadingId: number | null;
  /** Null while nobody knows. */
  loadingPct: number | null;
  error: 'music.loadError' | null;
  /** The track has left the catalogue: the music ends with it. */
  pendingStop: boolean;
  /** Tracks played last, the newest first. */
  recents: MusicTrack[];
  offline: OfflineNotice | null;
}

/** Nothing is loaded, or on its way; the user's other choices stay. */
export const IDLE = {
  track: null,
  playing: false,
  currentTime: 0,
  duration: 0,
  loadingId: null,
  loadingPct: null,
  error: null,
  pendingStop: false,
} satisfies Partial<PlayerState>;

/** The commands that any window may send the player, with their arguments. */
export interface PlayerCommands {
  play: { track: MusicTrack; queue: MusicTrack[]; scope: PlaylistScope };
  setQueue: { queue: MusicTrack[]; scope: PlaylistScope; favoritesOnly: boolean };
  toggle: undefined;
  setPlaying: { playing: boolean };
  next: undefined;
  prev: undefined;
  cycleLoop: undefined;
  toggleShuffle: undefined;
  setVolume: { v: number };
  nudgeVolume: { delta: number };
  seek: { seconds: number };
  stop: undefined;
  setError: { key: PlayerState['error'] };
  /** The service has changed the catalogue, or this track of it. */
  catalogReconcile: { changedId: number | null; catalog: MusicCatalogue };
}

export type PlayerCommand = {
  [Action in keyof PlayerCommands]: PlayerCommands[Action] extends undefined
    ? [action: Action]
    : [action: Action, payload: PlayerCommands[Action]];
}[keyof PlayerCommands];
