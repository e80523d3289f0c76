/*
 * Lets the system's controls steer playback, and tells the system in return what plays. The
 * handlers are registered once, on creation; `show` then needs each change together with the full
 * state after it.
 */
import type { PlayerState } from '../../../shared/media/player';
import type { Playback } from './playback';

/** The system's own controls: media keys, and what it shows of what plays. */
export function createMediaKeys(playback: Playback) {
  const { mediaSession } = navigator;
  const act: Partial<Record<MediaSessionAction, () => void>> = {
    play: () => playback.setPlaying(true),
    pause: () => playback.setPlaying(false),
    nexttrack: () => playback.next(false),
    previoustrack: playback.prev,
    stop: playback.stop,
  };
  for (const [action, run] of Object.entries(act)) mediaSession.setActionHandler(action as MediaSessionAction, run);

  return {
    /** While the position moves by itself, the system counts it. */
    show(changed: Partial<PlayerState>, { track, playing, currentTime, duration }: PlayerState): void {
      mediaSession.playbackState = track ? (playing ? 'playing' : 'paused') : 'none';
      if ('track' in changed) {
        const { title = '', iconUrl } = track ?? {};
        const artwork = iconUrl ? [{ src: iconUrl, sizes: '512x512' }] : [];
        mediaSession.metadata = track && new MediaMetadata({ title, artist: 'Tovrin', artwork });
      }
      // A position beyond the duration makes this call throw, so it is capped: 6.02 of 6 is told
      // as 6. A noise has duration 0, which clears the position.
      if (duration > 0) mediaSession.setPositionState({ duration, position: Math.min(currentTime, duration) });
      else mediaSession.setPositionState();
    },
  };
}
