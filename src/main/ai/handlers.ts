import type { ai as area } from '../../bridge/ai';
import { AI_PROVIDERS, type AiProvider, USAGE_PERIODS } from '../../shared/ai/settings';
import { record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { Connection } from './connection';
import type { AiSettingsStore } from './settings';

interface Parts {
  aiSettings: AiSettingsStore;
  connection: Connection;
}

/** An unknown provider is one that has no key. */
const providerOf = (value: unknown): AiProvider => AI_PROVIDERS.find((known) => known === value) ?? 'ollama';

export const aiHandlers = ({ aiSettings, connection }: Parts): HandlersOf<typeof area> => ({
  getSettings: aiSettings.getSettings,
  setSettings: ([patch]) => aiSettings.setSettings(record(patch)),
  getStatus: connection.getStatus,
  usageSummary: ([period]) => aiSettings.usageSummary(USAGE_PERIODS.find((known) => known === period) ?? 'total'),
  setKey: ([provider, key]) => connection.setKey(providerOf(provider), text(key)),
  clearKey: ([provider]) => connection.clearKey(providerOf(provider)),
});
