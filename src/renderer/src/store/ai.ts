import { AI_SYNC_KEYS, type AiSettings } from '../../../shared/ai/settings';
import { type ScopeTicket, scopeCurrent, scopeTicket } from '../sync/scope';
import type { Slice } from './slice';

/** The settings of the AI lie in the core; pages that show them ask there. */
export interface Ai {
  /**
   * The user changes this; answers the settings as they are then. Settings that follow them to their other devices are
   * sent. Take the ticket when the user acts: after a change of user nothing is written.
   */
  setAiPrefs(patch: Partial<AiSettings>, ticket?: ScopeTicket): Promise<AiSettings>;
  /** Rises when another device or another user has brought other preferences: pages that show them read them anew. */
  aiPrefsReset: number;
  rereadAi(): void;
}

export const ai: Slice<Ai> = (set, get) => ({
  async setAiPrefs(patch, ticket = scopeTicket()) {
    const { api } = window;
    if (!scopeCurrent(ticket)) return api.ai.getSettings();
    const names = AI_SYNC_KEYS.filter((name) => name in patch);
    const note = (from: Partial<AiSettings>) =>
      get().schedulePushSync({ ai: names }, { ai: Object.fromEntries(names.map((name) => [name, from[name]])) });
    // Both are on their way before anything is waited for: the page may be closing, or another device's settings arriving.
    const answer = api.ai.setSettings(patch);
    if (names.length > 0) note(patch);
    const settings = await answer;
    // A feature that is turned off is off at once.
    get().dropUnwanted(settings);
    // Of what the core has not taken, the value before travels.
    const isTaken = names.every((name) => JSON.stringify(settings[name]) === JSON.stringify(patch[name]));
    if (!isTaken && scopeCurrent(ticket)) note(settings);
    return settings;
  },
  aiPrefsReset: 0,
  rereadAi: () => set(({ aiPrefsReset }) => ({ aiPrefsReset: aiPrefsReset + 1 })),
});
