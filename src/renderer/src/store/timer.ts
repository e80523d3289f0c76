import type { StateCreator } from 'zustand';
import type { TimerSnapshot } from '../../../shared/timer';
import { MAX_FOCUS_MINUTES, type Preferences } from './preferences';

export interface Timer {
  /** As the core last told it; null before the first answer. */
  timer: TimerSnapshot | null;
  /** Starts a focus that belongs to no task, and remembers its length. */
  startFreeFocus(minutes: number): Promise<void>;
}

export const timer: StateCreator<Timer & Preferences, [], [], Timer> = (set) => ({
  timer: null,
  async startFreeFocus(minutes) {
    const focusLength = Math.min(minutes, MAX_FOCUS_MINUTES);
    set({ focusLength });
    // The length holds for this run even where it could not be kept.
    window.api.prefs.set({ freeFocusDefault: focusLength }).catch(() => undefined);
    await window.api.timer.startFocus(minutes);
  },
});
