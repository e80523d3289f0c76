import { useSyncExternalStore } from 'react';
import { two } from '../lib/clock';
import type { Picture } from './picture';

/** `2:05`, `1:02:05`. */
export function clockText(seconds: number): string {
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60];
  return `${hours > 0 ? `${hours}:${two(minutes)}` : minutes}:${two(seconds % 60)}`;
}

type Timed = Pick<Picture, 'remaining' | 'running' | 'at'>;

/** In whole seconds. Between two pictures the page counts on by itself. */
export const secondsLeft = ({ remaining, running, at }: Timed, now: number): number =>
  Math.max(0, Math.round(running ? remaining - (now - at) / 1000 : remaining));

const REDRAW_MS = 250;

function fourTimesASecond(listener: () => void): () => void {
  const timer = setInterval(listener, REDRAW_MS);
  return () => clearInterval(timer);
}

/** Components that use it are drawn again when the second changes. */
export const useSecondsLeft = (picture: Timed): number =>
  useSyncExternalStore(fourTimesASecond, () => secondsLeft(picture, performance.now()));
