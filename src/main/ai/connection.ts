import type { AiProvider, AiStatus } from '../../shared/ai/settings';
import type { Secrets } from '../../shell/contract';
import type { SecretName, SecretStore } from '../secretStore';
import type { AiSettingsStore } from './settings';

/** How this device can reach an AI: with a key that the user has stored, or through their account. */
export interface Connection {
  getStatus(): AiStatus;
  /** An empty key takes the stored one away. `saved` is false while the system cannot keep a key safe. */
  setKey(provider: AiProvider, key: string): AiStatus & { saved: boolean };
  clearKey(provider: AiProvider): AiStatus;
  /** Somebody has signed in, or out. */
  reconcileAiForAuth(signedIn: boolean): void;
}

interface Parts {
  settings: AiSettingsStore;
  secretStore: SecretStore;
  secrets: Pick<Secrets, 'available'>;
}

/** Where the key lies; null for a provider that needs none. */
export const keyName = (provider: AiProvider): SecretName | null => (provider === 'ollama' ? null : `byo:${provider}`);

export function createConnection({ settings, secretStore, secrets }: Parts): Connection {
  function hasKey(provider: AiProvider): boolean {
    const name = keyName(provider);
    return name === null || secretStore.hasSecret(name);
  }

  function canKeepKeys(): boolean {
    try {
      return secrets.available();
    } catch {
      return false;
    }
  }

  function getStatus(): AiStatus {
    const { mode, provider } = settings.getSettings();
    return {
      mode,
      provider,
      hasKey: hasKey(provider),
      hasHostedToken: secretStore.hasSecret('hosted:token'),
      keychainAvailable: canKeepKeys(),
      callsToday: settings.callsToday(),
      dailyCap: settings.effectiveDailyCap(),
    };
  }

  function setKey(provider: AiProvider, key: string): AiStatus & { saved: boolean } {
    const name = keyName(provider);
    const kept = name !== null && secretStore.setSecret(name, key.trim());
    return { ...getStatus(), saved: kept && key.trim() !== '' };
  }

  /** The provider that could be asked now, the chosen one before others. */
  const detectByoProvider = (): AiProvider | undefined =>
    [settings.getSettings().provider, 'claude' as const, 'openai' as const].find(hasKey);

  return {
    getStatus,
    setKey,
    clearKey(provider) {
      setKey(provider, '');
      return getStatus();
    },
    reconcileAiForAuth(signedIn) {
      const { mode, hostedAccountEmail } = settings.getSettings();
      if (!signedIn && hostedAccountEmail) settings.setSettings({ hostedAccountEmail: '' });
      if (mode !== (signedIn ? 'off' : 'hosted')) return;
      const provider = detectByoProvider();
      if (provider) settings.setSettings({ mode: 'byo', provider });
      else settings.setSettings({ mode: signedIn ? 'hosted' : 'off' });
    },
  };
}
