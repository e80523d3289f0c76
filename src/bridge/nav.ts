import { event } from './operation';

/** The core brings the page to a place. */
export const nav = {
  onOpenSoundscapes: event<() => void>('nav:open-soundscapes'),
};
