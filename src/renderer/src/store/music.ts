import type { MusicCatalogue, MusicTrack } from '../../../shared/media/music';
import { noticeKey, noticeToShow } from '../../../shared/media/notices';
import type { PlayerCommand, PlayerState, PlaylistScope } from '../../../shared/media/player';
import { ALL, narrowQueue, scopedQueue } from '../../../shared/media/queue';
import { clamp } from '../../../shared/read';
import { initialPlayer } from '../player/initial';
import { musicKept } from '../player/kept';
import type { Tovrin } from './index';
import type { Slice } from './slice';

/**
 * Soundscapes, as a window that is seen knows them. The hidden player plays them: an action here only sends it the
 * command, and its answer is the new state. A control that the pointer drags moves at once.
 */
export interface Music {
  music: PlayerState;
  /** The last catalogue, also one that the core had kept; `at` is 0 for that, so that it is asked for again. */
  musicCatalog: { data: MusicCatalogue; at: number; pulse: number } | null;
  /** It could not be had when it was asked for last. */
  musicCatalogFailed: boolean;
  /** Rises when the service has changed it. */
  musicCatalogPulse: number;
  /** Tracks that are liked on this device while nobody is signed in. */
  musicLikes: readonly number[];
  /** Why a track does not play, when the user has not been told yet. */
  musicNotice: ReturnType<typeof noticeKey> | 'music.loadError' | null;
  /** The player has told of a change; or, not live, of all that was before this window. */
  hearPlayer(changed: Partial<PlayerState>, live?: boolean): void;

  /** The catalogue, from the service unless it is fresh here. Null when there is none to have; never fails. */
  loadMusicCatalog(): Promise<MusicCatalogue | null>;
  /** The service has changed the catalogue, or this track of it. Never fails. */
  musicCatalogChanged(changedId: number | null): Promise<void>;
  /** Likes a track, or no longer: the account does, or without one this device. Never fails. */
  musicLike(trackId: number): Promise<void>;
  /** Somebody has signed in: a new account takes the likes of this device over, another one brings its own. */
  reconcileGuestLikes(freshAccount: boolean): Promise<void>;

  musicPlay(track: MusicTrack, queue: readonly MusicTrack[], scope?: PlaylistScope): void;
  musicToggle(): void;
  musicSetPlaying(playing: boolean): void;
  musicNext(): void;
  musicPrev(): void;
  musicStop(): void;
  /** The user has signed out: it stops, and nothing can be played on from their list. */
  musicLeave(): void;
  /** Shows what went wrong in every window, or nothing any more. */
  musicSetError(key: PlayerState['error']): void;
  musicCycleLoop(): void;
  musicToggleShuffle(): void;
  musicSetVolume(volume: number): void;
  musicNudgeVolume(delta: number): void;
  /** Silent, or as loud again as it was last, whichever window was open then. */
  musicToggleMute(): void;
  musicRequestSeek(seconds: number): void;
  /** Chooses the tracks from which the list is drawn; the current one goes on. */
  musicSetScope(scope: PlaylistScope): Promise<void>;
  musicSetFavoritesOnly(on: boolean): Promise<void>;
}

const CATALOG_TTL_MS = 3 * 60 * 60_000;

/** The player's echo of what was dragged is older than the pointer. */
const ECHO_MS = 400;

const AUDIBLE = 0.05;

/** Whether the user likes a track: their account does, or without one this device. */
export const isLiked =
  ({ account, musicLikes }: Pick<Tovrin, 'account' | 'musicLikes'>) =>
  ({ id, liked }: MusicTrack): boolean =>
    account?.signedIn ? liked : musicLikes.includes(id);

/** The tracks that the user can play, in the catalogue's order. */
export const accessibleTracks = (catalogue: MusicCatalogue | null | undefined): MusicTrack[] =>
  catalogue?.tracks.filter(({ playable }) => playable) ?? [];

export const music: Slice<Music> = (set, get) => {
  const send = (...command: PlayerCommand): void => window.api.music.remote(...command);
  const command = (action: 'toggle' | 'next' | 'prev' | 'stop' | 'cycleLoop' | 'toggleShuffle') => (): void =>
    send(action);
  let seenNotice = 0;
  const steered = { volume: 0, currentTime: 0 };
  const patch = (changed: Partial<PlayerState>) => set(({ music }) => ({ music: { ...music, ...changed } }));
  const steer = (changed: Partial<Record<keyof typeof steered, number>>): void => {
    const { volume } = get().music;
    // Kept, as another window may unmute it. On the way to silence it passes levels that nobody hears.
    if (volume >= AUDIBLE) musicKept.heard.write(volume);
    for (const field of Object.keys(changed) as (keyof typeof steered)[]) steered[field] = performance.now();
    patch(changed);
  };

  const isFresh = (): boolean => {
    const { musicCatalog, musicCatalogPulse } = get();
    const age = Date.now() - (musicCatalog?.at ?? 0);
    return musicCatalog?.pulse === musicCatalogPulse && age >= 0 && age < CATALOG_TTL_MS;
  };
  /** With the likes that count here. */
  function catalogue(): MusicCatalogue | null {
    const data = get().musicCatalog?.data;
    const liked = isLiked(get());
    return data ? { ...data, tracks: data.tracks.map((track) => ({ ...track, liked: liked(track) })) } : null;
  }
  function hold(data: MusicCatalogue, at: number): void {
    set({ musicCatalog: { data, at, pulse: get().musicCatalogPulse } });
    const kept = accessibleTracks(data).map(({ id }) => id);
    window.api.music.reconcile(kept).catch(() => undefined);
  }
  /** Of what was asked for at different times, the newest is shown, whichever comes last. */
  let asked = 0;
  let shown = 0;
  async function ask() {
    const { account } = get();
    asked += 1;
    const mine = asked;
    const answer = await window.api.music.catalog().catch(() => ({ ok: false, status: 502 }) as const);
    if (!isSameUser(account, get().account) || mine < shown) return null;
    if (answer.ok && !answer.cached) shown = mine;
    return answer;
  }
  /** Of several screens that ask at once for one user, one does. */
  let reading: { of: Someone; end: Promise<unknown> } | null = null;
  async function read(): Promise<void> {
    set({ musicCatalogFailed: false });
    const answer = await ask();
    if (!answer) return;
    get().noteCatalogueAnswer(answer);
    set({ musicCatalogFailed: !answer.ok });
    if (answer.ok) hold(answer.data, answer.cached ? 0 : Date.now());
  }

  function setLiked(trackId: number, liked: boolean): void {
    const { musicCatalog } = get();
    if (!musicCatalog) return;
    const tracks = musicCatalog.data.tracks.map((track) => (track.id === trackId ? { ...track, liked } : track));
    set({ musicCatalog: { ...musicCatalog, data: { ...musicCatalog.data, tracks } } });
  }
  function likeHere(ids: readonly number[]): void {
    musicKept.likes.write([...ids]);
    set({ musicLikes: musicKept.likes.read() });
  }
  /** The service flips a like, so that each press has to wait for the answer to the one before. */
  const likes = new Map<number, Promise<void>>();
  async function flip(trackId: number): Promise<void> {
    const { account, musicCatalog } = get();
    const before = musicCatalog?.data.tracks.find(({ id }) => id === trackId)?.liked ?? false;
    setLiked(trackId, !before);
    const answer = await window.api.music.like(trackId).catch(() => null);
    if (isSameUser(account, get().account)) setLiked(trackId, answer?.ok ? answer.liked : before);
  }

  async function choose(scope: PlaylistScope, favoritesOnly: boolean): Promise<void> {
    patch({ scope, favoritesOnly });
    if (!get().musicCatalog) await get().loadMusicCatalog();
    const all = catalogue();
    const queue = all ? scopedQueue(all, scope, favoritesOnly, get().music.track) : get().music.queue;
    send('setQueue', { queue, scope, favoritesOnly });
  }

  return {
    music: initialPlayer(),
    musicCatalog: null,
    musicCatalogFailed: false,
    musicCatalogPulse: 0,
    musicLikes: musicKept.likes.read(),
    musicNotice: null,
    hearPlayer(changed, live = true) {
      const { notice, seen } = noticeToShow(changed, seenNotice, live);
      seenNotice = seen;
      if (notice) {
        get().noteOffline();
        set({ musicNotice: noticeKey(notice.kind) });
      } else if (live && changed.error) set({ musicNotice: changed.error });
      const news = { ...changed };
      for (const field of ['volume', 'currentTime'] as const) {
        if (performance.now() - steered[field] < ECHO_MS && !('track' in news)) delete news[field];
      }
      patch(news);
    },

    async loadMusicCatalog() {
      if (!isFresh()) {
        const { account } = get();
        if (!reading || !isSameUser(reading.of, account)) {
          const mine = { of: account, end: read().catch(() => undefined) };
          reading = mine;
          void mine.end.then(() => {
            if (reading === mine) reading = null;
          });
        }
        await reading.end;
      }
      return get().musicCatalog?.data ?? null;
    },
    async musicCatalogChanged(changedId) {
      const answer = await ask();
      if (!answer?.ok) return;
      // The catalogue here is old; the next list that opens asks for the new one.
      set({ musicCatalogPulse: get().musicCatalogPulse + 1 });
      if (answer.cached) return;
      hold(answer.data, Date.now());
      send('catalogReconcile', { changedId, catalog: catalogue() ?? answer.data });
    },
    async musicLike(trackId) {
      if (!get().account?.signedIn) {
        const { musicLikes } = get();
        likeHere(musicLikes.includes(trackId) ? musicLikes.filter((id) => id !== trackId) : [...musicLikes, trackId]);
        return;
      }
      const mine = (likes.get(trackId) ?? Promise.resolve()).then(() => flip(trackId));
      likes.set(trackId, mine);
      await mine;
      if (likes.get(trackId) === mine) likes.delete(trackId);
    },
    async reconcileGuestLikes(freshAccount) {
      const { account, musicLikes } = get();
      const data = await get().loadMusicCatalog();
      if (!data || !isSameUser(account, get().account)) return;
      const theirs = data.tracks.filter(({ liked }) => liked).map(({ id }) => id);
      const missing = freshAccount ? musicLikes.filter((id) => !theirs.includes(id)) : [];
      for (const id of missing) {
        const answer = await window.api.music.like(id).catch(() => null);
        if (!answer?.ok || !isSameUser(account, get().account)) break;
        setLiked(id, answer.liked);
      }
      if (isSameUser(account, get().account)) likeHere([...theirs, ...missing]);
    },

    musicPlay: (track, queue, scope = ALL) =>
      send('play', { track, queue: narrowQueue(track, queue, get().musicCatalog?.data ?? null), scope }),
    musicToggle: command('toggle'),
    musicSetPlaying: (playing) => send('setPlaying', { playing }),
    musicNext: command('next'),
    musicPrev: command('prev'),
    musicStop: command('stop'),
    musicLeave() {
      send('stop');
      send('setQueue', { queue: [], scope: ALL, favoritesOnly: false });
    },
    musicSetError: (key) => send('setError', { key }),
    musicCycleLoop: command('cycleLoop'),
    musicToggleShuffle: command('toggleShuffle'),
    musicSetVolume(volume) {
      const v = clamp(volume, 0, 1);
      steer({ volume: v });
      send('setVolume', { v });
    },
    musicNudgeVolume(delta) {
      steer({ volume: clamp(get().music.volume + delta, 0, 1) });
      send('nudgeVolume', { delta });
    },
    musicToggleMute() {
      const { volume } = get().music;
      // Who mutes what plays very low has heard it.
      if (volume > 0) musicKept.heard.write(volume);
      get().musicSetVolume(volume > 0 ? 0 : musicKept.heard.read());
    },
    musicRequestSeek(seconds) {
      steer({ currentTime: seconds });
      send('seek', { seconds });
    },
    musicSetScope: (scope) => choose(scope, get().music.favoritesOnly),
    musicSetFavoritesOnly: (on) => choose(get().music.scope, on),
  };
};

type Someone = Tovrin['account'];
const isSameUser = (before: Someone, now: Someone): boolean =>
  before?.signedIn === now?.signedIn && before?.id === now?.id;
