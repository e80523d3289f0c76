import type { Slice } from './slice';

export type Pulse = 'socialPulse' | 'roomsPulse';

/** Counters that rise with the news of other people: a screen that shows them reads anew when its counter changes. */
export interface Pulses {
  /** Friends, cheers, notifications and shared skies. */
  socialPulse: number;
  /** Groups and their rooms. */
  roomsPulse: number;
  /** For news from the service: a burst of them counts once, at its start. */
  bumpPulse(key: Pulse): void;
  /** After an action of the user's own: the core forgets these reads, and screens read them anew at once. Never fails. */
  refreshSocialNow(reads?: string[]): Promise<void>;
}

/** What the core keeps of friends and their news. */
export const SOCIAL_READS = ['friends', 'cheers', 'cheer-pending', 'notifications'];

const BURST_MS = 600;

export const pulses: Slice<Pulses> = (set, get) => {
  const resting = new Set<Pulse>();
  return {
    socialPulse: 0,
    roomsPulse: 0,
    bumpPulse(key) {
      if (resting.has(key)) return;
      resting.add(key);
      setTimeout(() => resting.delete(key), BURST_MS);
      set({ [key]: get()[key] + 1 });
    },
    async refreshSocialNow(reads = SOCIAL_READS) {
      await window.api.social.invalidate(reads).catch(() => undefined);
      set({ socialPulse: get().socialPulse + 1 });
    },
  };
};
