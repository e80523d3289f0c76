import { useEffect, useRef, useState } from 'react';
import type { MusicTrack } from '../../../../shared/media/music';
import { useTovrin } from '../../store/index';
import { accessibleTracks } from '../../store/music';
import { buildPickerList } from './picker';

/** With fewer to choose from, the page of all soundscapes is the better choice. */
const LEAST = 5;
const MOST = 10;

/**
 * The menu of a music button: a small player while a track is loaded, else a few tracks to choose from. With too few of
 * them it opens the page of soundscapes.
 */
export function useMusicMenu(openSoundscapes: () => void) {
  const loaded = useTovrin((state) => state.music.track !== null);
  const [open, setOpen] = useState(false);
  const [busy, setBusy] = useState(false);
  const [tracks, setTracks] = useState<readonly MusicTrack[]>([]);
  const queue = useRef<readonly MusicTrack[]>([]);
  const close = () => setOpen(false);

  /** Answers whether there is enough to choose from. */
  async function prepare(): Promise<boolean> {
    const { musicCatalog, loadMusicCatalog, music } = useTovrin.getState();
    const loading = loadMusicCatalog();
    // A list that may be old is better than none for a while.
    queue.current = accessibleTracks(musicCatalog?.data ?? (await loading));
    const enough = queue.current.length >= LEAST;
    setTracks(enough ? buildPickerList(music.recents, queue.current, MOST) : []);
    return enough;
  }

  async function toggle(): Promise<void> {
    if (open || busy) return close();
    if (loaded) {
      setOpen(true);
      await prepare();
      return;
    }
    setBusy(true);
    const enough = await prepare();
    setBusy(false);
    if (enough) setOpen(true);
    else openSoundscapes();
  }

  // The music was stopped elsewhere, and there is nothing to choose from.
  useEffect(() => {
    if (open && !loaded && tracks.length === 0) setOpen(false);
  }, [open, loaded, tracks]);

  return {
    open,
    busy,
    close,
    toggle,
    loaded,
    tracks,
    play: (track: MusicTrack) => useTovrin.getState().musicPlay(track, queue.current),
    openSoundscapes: () => {
      close();
      openSoundscapes();
    },
    stopToPicker:
      tracks.length === 0
        ? undefined
        : async () => {
            await prepare();
            useTovrin.getState().musicStop();
          },
  };
}

export type MusicMenu = ReturnType<typeof useMusicMenu>;
