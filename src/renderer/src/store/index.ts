import { create } from 'zustand';
import { type Preferences, preferences } from './preferences';
import { type Timer, timer } from './timer';

export type Tovrin = Preferences & Timer & { hydrated: boolean };

/** What the page knows, and all that can be done with it. */
export const useTovrin = create<Tovrin>()((...store) => ({
  hydrated: false,
  ...preferences(...store),
  ...timer(...store),
}));
