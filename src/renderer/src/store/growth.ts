import type { ProgressionView } from '../../../shared/progression/view';
import type { Slice } from './slice';

export interface Growth {
  /** The user's growth, as the core last told it; null before the first answer. */
  progression: ProgressionView | null;
  /** Logs a break away from the program, in minutes. */
  logBreak(minutes: number): Promise<void>;
  logActivity(minutes: number): Promise<void>;
  logSocial(minutes: number): Promise<void>;
}

export const growth: Slice<Growth> = (set) => ({
  progression: null,
  async logBreak(minutes) {
    set({ progression: await window.api.progression.logBreak(minutes) });
  },
  async logActivity(minutes) {
    set({ progression: await window.api.progression.recordActivity(minutes) });
  },
  async logSocial(minutes) {
    set({ progression: await window.api.progression.recordSocialActivity(minutes) });
  },
});
