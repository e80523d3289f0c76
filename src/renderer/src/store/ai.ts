import type { AiSettings } from '../../../shared/ai/settings';
import { type ScopeTicket, scopeCurrent, scopeTicket } from '../sync/scope';
import type { Slice } from './slice';

/** What is set for the AI lies in the core; whoever shows it asks there. */
export interface Ai {
  /**
   * The user changes this; answers the settings as they are then. What follows them to their other devices is sent. Take the
   * ticket when the user acts: after a change of user nothing is written.
   */
  setAiPrefs(patch: Partial<AiSettings>, ticket?: ScopeTicket): Promise<AiSettings>;
  /** Rises when another device or another user has brought other preferences: who shows them reads them anew. */
  aiPrefsReset: number;
  rereadAi(): void;
}

export const ai: Slice<Ai> = (set, get) => ({
  async setAiPrefs(patch, ticket = scopeTicket()) {
    const { api } = window;
    const { AI_SYNC_KEYS } = await import('../../../shared/ai/settings');
    if (!scopeCurrent(ticket)) return api.ai.getSettings();
    const settings = await api.ai.setSettings(patch);
    // What is turned off is off at once.
    get().dropUnwanted(settings);
    const names = AI_SYNC_KEYS.filter((name) => name in patch);
    if (!scopeCurrent(ticket) || names.length === 0) return settings;
    // Of what the core has not taken, the value before travels.
    const values = Object.fromEntries(names.map((name) => [name, settings[name]]));
    get().schedulePushSync({ ai: names }, { ai: values });
    return settings;
  },
  aiPrefsReset: 0,
  rereadAi: () => set(({ aiPrefsReset }) => ({ aiPrefsReset: aiPrefsReset + 1 })),
});
