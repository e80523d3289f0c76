import type { PlayerCommands, PlayerState } from '../../../shared/media/player';
import { createMediaKeys } from './mediaKeys';
import { createPlayback } from './playback';
import { createSound } from './sound';
import { createStore } from './state';

/** Windows that follow the music hear of its position so often. */
const POSITION_MS = 1000;

/**
 * All sound of the program comes from here: the page of a hidden window, which lives on whatever happens to the others.
 * They send it commands, and hear of every change.
 */
export function startPlayer(): void {
  const { music } = window.api;
  let clock: ReturnType<typeof setInterval> | undefined;

  const store = createStore((changed, state) => {
    music.pushState(changed);
    keys.show(changed, state);
    if (Object.keys(changed).some((field) => field !== 'currentTime')) follow(state);
  });
  const sound = createSound({
    onEnded: () => playback.next(true),
    onFailed: () => playback.fail(),
    onPaused: () => playback.setPlaying(false),
  });
  const playback = createPlayback(store, sound);
  const keys = createMediaKeys(playback);

  function follow({ playing, volume, loopMode, pendingStop, duration }: PlayerState): void {
    sound.apply({ playing, volume, loops: loopMode === 'one' && !pendingStop });
    const moves = playing && duration > 0;
    // It goes on while other things change, such as the volume under the user's finger.
    if (moves) clock ??= setInterval(tellPosition, POSITION_MS);
    else {
      clearInterval(clock);
      clock = undefined;
    }
  }
  const tellPosition = () => store.set({ currentTime: sound.position() });

  const run: { [Action in keyof PlayerCommands]: (payload: PlayerCommands[Action]) => void } = {
    play({ track, queue, scope }) {
      store.set({ scope });
      void playback.play(track, queue);
    },
    setQueue: ({ queue, scope, favoritesOnly }) => playback.setQueue(queue, scope, favoritesOnly),
    toggle: playback.toggle,
    setPlaying: ({ playing }) => playback.setPlaying(playing),
    next: () => playback.next(false),
    prev: playback.prev,
    cycleLoop: playback.cycleLoop,
    toggleShuffle: playback.toggleShuffle,
    setVolume: ({ v }) => playback.setVolume(v),
    nudgeVolume: ({ delta }) => playback.setVolume(store.get().volume + delta),
    seek: ({ seconds }) => playback.seek(seconds),
    stop: playback.stop,
    setError: ({ key }) => store.set({ error: key }),
    catalogReconcile: ({ changedId, catalog }) => playback.reconcile(changedId, catalog),
  };
  music.onRemote((...[action, payload]) => {
    if (Object.hasOwn(run, action)) run[action](payload as never);
  });
  music.onDownloadProgress(({ trackId, received, total }) => {
    const { loadingId, loadingPct } = store.get();
    if (total === 0 || trackId !== loadingId) return;
    const percent = Math.min(100, Math.round((received / total) * 100));
    if (percent > (loadingPct ?? -1)) store.set({ loadingPct: percent });
  });
  window.addEventListener('online', playback.noteOnline);

  void music.getState().then((last) => {
    // Windows have seen the notices of the player before, by their numbers.
    const { offline } = store.get();
    music.pushState({ ...store.get(), offline: offline ?? last?.offline ?? null });
    if (!offline && last?.offline) store.set({ offline: last.offline });
  });
  if (window.__tovrinQa) window.tovrinPlayer = { listen: sound.listen };
}
