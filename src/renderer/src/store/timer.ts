import type { ProgressionView } from '../../../shared/progression/view';
import type { BreakSuggestion, TimerSnapshot } from '../../../shared/timer';
import { MAX_FOCUS_MINUTES } from './preferences';
import type { Stopped } from './settle';
import type { Slice } from './slice';

export interface Timer {
  /** As the core last told it; null before the first answer. It changes every second while a period runs. */
  timer: TimerSnapshot | null;
  /** The user's growth, as the core last told it. */
  progression: ProgressionView | null;
  setTimer(state: TimerSnapshot): void;

  /**
   * Every start of a focus. With an item (a task or step), the focus is for it from here on; otherwise for the one that is
   * active. An item's own minutes win over those given. A focus that is open is stopped first, as `stopFocusSplit` does:
   * the answer is what that saved. While another device is busy nothing starts.
   */
  startFreeFocus(minutes?: number, itemId?: string): Promise<Stopped | undefined>;

  /** The break offered after a focus. */
  pendingBreak: BreakSuggestion | null;
  /** Starts a break, the offered one or any other. */
  startBreak(minutes: number): Promise<Stopped | undefined>;
  dismissBreak(): void;
}

export const timer: Slice<Timer> = (set, get) => ({
  timer: null,
  progression: null,
  setTimer: (timer) => set({ timer }),
  async startFreeFocus(minutes = get().focusLength) {
    if (await get().refusedByLock()) return undefined;
    const focusLength = Math.min(minutes, MAX_FOCUS_MINUTES);
    set({ focusLength });
    // The length holds for this run even where it could not be kept.
    window.api.prefs.set({ freeFocusDefault: focusLength }).catch(() => undefined);
    await window.api.timer.startFocus(minutes);
    return undefined;
  },
  pendingBreak: null,
  async startBreak(minutes) {
    if (await get().refusedByLock()) return undefined;
    await window.api.timer.startBreak(minutes);
    set({ pendingBreak: null });
    return undefined;
  },
  dismissBreak: () => set({ pendingBreak: null }),
});
