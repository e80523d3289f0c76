import { type MusicTrack, readTrack } from '../../../shared/media/music';
import type { LoopMode } from '../../../shared/media/player';
import { isNumber, list } from '../../../shared/read';
import { keep, readKept } from '../store/kept';

/** This device's choices for playing music, whoever is signed in. The player writes it; windows share it. */

interface Kept<T> {
  read(): T;
  write(value: T): void;
}

function kept<T>(name: string, read: (stored: string | null) => T, write: (value: T) => string): Kept<T> {
  const key = `tovrin.music.${name}`;
  return { read: () => read(readKept(key)), write: (value) => keep(key, write(value)) };
}

const DEFAULT_VOLUME = 0.8;
export const RECENTS = 8;

function parsed(stored: string | null): unknown {
  try {
    return JSON.parse(stored ?? '');
  } catch {
    return undefined;
  }
}

function readVolume(stored: string | null): number {
  const volume = stored?.trim() ? Number(stored) : Number.NaN;
  return volume >= 0 && volume <= 1 ? volume : DEFAULT_VOLUME;
}

export const musicKept = {
  shuffle: kept(
    'shuffle',
    (stored) => stored === '1',
    (on) => (on ? '1' : '0'),
  ),
  loop: kept<LoopMode>('loop', (stored) => (stored === 'all' || stored === 'one' ? stored : 'off'), String),
  volume: kept('volume', readVolume, String),
  /** How loud it was before it was muted. */
  heard: kept('heard', readVolume, String),
  /** Whole tracks, so that they can be listed before there is a catalogue. */
  recents: kept<MusicTrack[]>('recents', (stored) => list(parsed(stored), readTrack).slice(0, RECENTS), JSON.stringify),
  /** Tracks that are liked here while nobody is signed in. */
  likes: kept<number[]>(
    'guestLikes',
    (stored) => list(parsed(stored), (id) => (isNumber(id) ? id : undefined)),
    (ids) => JSON.stringify([...new Set(ids)]),
  ),
};
