import { isGenerated, type MusicCatalogue, type MusicTrack } from '../../../shared/media/music';
import { nextNotice, noticeFor } from '../../../shared/media/notices';
import { IDLE, type LoopMode, type PlayerState, type PlaylistScope } from '../../../shared/media/player';
import {
  following,
  nextTrack,
  type Playlist,
  previousTrack,
  scopedQueue,
  trackToFetch,
} from '../../../shared/media/queue';
import type { Answered } from '../../../shared/media/read';
import { clamp } from '../../../shared/read';
import { musicKept, RECENTS } from './kept';
import type { Sound, SoundSource } from './sound';
import type { Store } from './state';
import { fetchTrack } from './tracks';

/**
 * The states of the player
 *
 *     idle ── play ──▶ loading ──▶ playing ◀── toggle ──▶ paused
 *      ▲                  │           │                     ▲
 *      └────── stop ──────┴───────────┴── the list ends ────┘
 *
 * The last track goes on while another one loads. Of several plays, stops and the like the last counts.
 */
export type Playback = ReturnType<typeof createPlayback>;

/** Until the next track sounds, the last one is still shown as playing: they nearly always follow at once. */
const GAP_MS = 500;

/** Stands for what was had, and is no sound. */
const DAMAGED = 422;

const recipeOf = ({ generatorType = '', generatorParams = {} }: MusicTrack) => ({
  type: generatorType,
  params: generatorParams,
});

export function createPlayback({ get, set }: Store, sound: Sound) {
  let turn = 0;
  let reload = 0;
  /** The loop that a pending stop has switched off. */
  let stashedLoop: LoopMode | null = null;
  /** While the network is away, skipping is told once. */
  let isSkipTold = false;
  /** The user has paused while a track was on its way: it comes without a sound. */
  let isHeld = false;

  async function open(track: MusicTrack): Promise<Answered<{ source: SoundSource }>> {
    const { music } = window.api;
    const failed = (status: number) => ({ ok: false, status }) as const;
    try {
      if (isGenerated(track)) return { ok: true, source: await sound.prepare(recipeOf(track)) };
      const fetched = await fetchTrack(track);
      return fetched.ok ? { ok: true, source: await sound.open(fetched.recording) } : fetched;
    } catch {
      // Kept, it would fail for ever.
      if (!isGenerated(track)) await music.purgeTrack(track.id).catch(() => undefined);
      return failed(DAMAGED);
    }
  }

  function begin(track: MusicTrack, source: SoundSource): void {
    const recents = [track, ...get().recents.filter(({ id }) => id !== track.id)].slice(0, RECENTS);
    musicKept.recents.write(recents);
    stashedLoop = null;
    sound.use(source);
    set({ ...IDLE, track, playing: !isHeld, duration: lengthOf(track, source), recents });
  }

  function prefetch(): void {
    const { track, ...playlist } = get();
    const next = track && !isGenerated(track) && trackToFetch({ ...playlist, track });
    if (next) window.api.music.ensure(next.id, next.audioVersion).catch(() => undefined);
  }

  /** A track that has ended is not shown as playing, whoever asked for the next one. */
  function fallSilent(): void {
    if (sound.isOver()) set({ playing: false });
  }

  /** `skips` tracks may be left out: "next" leads past those that fail, a pressed track says so. */
  async function play(first: MusicTrack, queue: MusicTrack[], skips = 0) {
    const mine = ++turn;
    const isLate = () => mine !== turn;
    isHeld = false;
    let skipped = 0;
    let track = first;
    set({ queue, error: null });
    for (let left = skips; ; left--) {
      if (!isGenerated(track)) set({ loadingId: track.id, loadingPct: null });
      let opened = await open(track);
      if (!opened.ok && left > 0 && !isLate()) opened = await open(track);
      if (isLate()) {
        if (opened.ok) sound.drop(opened.source);
        return;
      }
      const failed = opened.ok ? null : opened.status;
      const next = failed !== null && left > 0 ? following(queue, track) : undefined;
      if (failed === 0 && next && next.id !== track.id) skipped += 1;
      if (next && next.id !== track.id) {
        fallSilent();
        track = next;
        continue;
      }
      const kind = noticeFor({ failed, skipped, told: isSkipTold });
      if (kind === 'skipping') isSkipTold = true;
      const offline = kind ? nextNotice(get().offline, kind, track.title) : get().offline;
      if (opened.ok) {
        begin(track, opened.source);
        set({ offline });
        prefetch();
        return;
      }
      // A 403 says nothing: the track is not this user's to play.
      const error = kind || failed === 403 ? null : 'music.loadError';
      set({ loadingId: null, loadingPct: null, error, offline });
      fallSilent();
      return;
    }
  }

  function stop(): void {
    turn += 1;
    reload += 1;
    stashedLoop = null;
    sound.use(null);
    set(IDLE);
  }

  function next(fromEnd: boolean): void {
    const { track, queue, pendingStop, ...playlist } = get();
    if (fromEnd && pendingStop) stop();
    else if (track) follow({ ...playlist, queue, track }, fromEnd);
  }

  function follow(playlist: Playlist, fromEnd: boolean): void {
    const found = nextTrack(playlist, fromEnd);
    if (found) void play(found, playlist.queue, playlist.queue.length);
    else if (fromEnd) set({ playing: false });
    if (found && fromEnd) setTimeout(fallSilent, GAP_MS);
  }

  function setPlaying(playing: boolean): void {
    isHeld = !playing;
    set({ playing: playing && get().track !== null });
  }

  function setVolume(volume: number): void {
    const level = clamp(volume, 0, 1);
    musicKept.volume.write(level);
    set({ volume: level });
  }

  /** The changes of a pending stop, when there is one to lift. */
  function lifted(): Partial<PlayerState> {
    if (!get().pendingStop) return {};
    const loopMode = stashedLoop ?? get().loopMode;
    stashedLoop = null;
    return { pendingStop: false, loopMode };
  }

  /** The service has another recording of the current track. */
  async function replace(track: MusicTrack): Promise<void> {
    if (isGenerated(track)) return set({ track, ...lifted() });
    const mine = ++reload;
    const wasPending = get().pendingStop;
    const opened = await open(track);
    if (mine !== reload || get().track?.id !== track.id) {
      if (opened.ok) sound.drop(opened.source);
      return;
    }
    const lift = wasPending && (opened.ok || opened.status !== 403) ? lifted() : {};
    if (!opened.ok) return set({ track, ...lift });
    sound.use(opened.source);
    set({ track, currentTime: 0, duration: lengthOf(track, opened.source), error: null, ...lift });
  }

  return {
    play,
    stop,
    next,
    setVolume,
    prev(): void {
      const { track, queue } = get();
      const found = track && previousTrack(queue, track);
      if (found) void play(found, queue);
    },
    setPlaying,
    toggle(): void {
      if (get().track) setPlaying(!get().playing);
    },
    seek(seconds: number): void {
      const { duration } = get();
      if (duration === 0 || !Number.isFinite(seconds)) return;
      const to = clamp(seconds, 0, duration);
      sound.seek(to);
      set({ currentTime: to });
    },
    cycleLoop(): void {
      const loopMode = ({ off: 'all', all: 'one', one: 'off' } as const)[get().loopMode];
      musicKept.loop.write(loopMode);
      set({ loopMode });
    },
    toggleShuffle(): void {
      const shuffle = !get().shuffle;
      musicKept.shuffle.write(shuffle);
      set({ shuffle });
    },
    setQueue: (queue: MusicTrack[], scope: PlaylistScope, favoritesOnly: boolean): void =>
      set({ queue, scope, favoritesOnly }),
    /** The sound has failed in the middle: nothing of it is worth keeping. */
    fail(): void {
      const { track } = get();
      stop();
      set({ error: 'music.loadError' });
      if (track && !isGenerated(track)) window.api.music.purgeTrack(track.id).catch(() => undefined);
    },
    /** The service has changed its catalogue, or this track of it. */
    reconcile(changedId: number | null, catalogue: MusicCatalogue): void {
      const { track: current, scope, favoritesOnly, playing, pendingStop, loopMode } = get();
      if (!current) return;
      set({ queue: scopedQueue(catalogue, scope, favoritesOnly, current) });
      if (changedId !== null && changedId !== current.id) return;
      const track = catalogue.tracks.find(({ id }) => id === current.id);
      if (track?.playable) {
        if (track.audioVersion !== current.audioVersion) void replace(track);
        else set({ track, ...lifted() });
      } else if (!playing) stop();
      else if (!pendingStop) {
        stashedLoop = loopMode;
        set({ pendingStop: true, loopMode: 'off' });
      }
    },
    /** The system has a network again: tracks that are left out from now on are told anew. */
    noteOnline(): void {
      isSkipTold = false;
    },
  };
}

const lengthOf = (track: MusicTrack, source: SoundSource): number =>
  ('duration' in source && source.duration) || (isGenerated(track) ? 0 : (track.durationSeconds ?? 0));
