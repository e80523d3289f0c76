import { accountIdentity } from '../../shared/account';
import type { AiProvider, AiStatus } from '../../shared/ai/settings';
import type { Secrets } from '../../shell/contract';
import type { Account } from '../account/account';
import type { SecretName, SecretStore } from '../secretStore';
import { GUEST, scopeKeyForEmail } from '../storage/scope';
import type { AiSettingsStore } from './settings';
import { modeFor, withChoice, withKey } from './users';

/** How this device can reach an AI: with a key that the user has stored, or through their account. */
export interface Connection {
  getStatus(): AiStatus;
  /** An empty key takes the stored one away. `saved` is false while the system cannot keep a key safe. */
  setKey(provider: AiProvider, key: string): AiStatus & { saved: boolean };
  clearKey(provider: AiProvider): AiStatus;
  /** The user has chosen the mode that is in force, and finds it again whenever they sign in here. */
  keepMode(): void;
  /** Somebody may have signed in, or out: what is in force is the mode of the user who is here. */
  reconcileAiForAuth(): void;
}

interface Parts {
  settings: AiSettingsStore;
  secretStore: SecretStore;
  secrets: Pick<Secrets, 'available'>;
  account: Pick<Account, 'getAccount'>;
}

/** Where the key lies; null for a provider that needs none. */
export const keyName = (provider: AiProvider): SecretName | null => (provider === 'ollama' ? null : `byo:${provider}`);

export function createConnection({ settings, secretStore, secrets, account }: Parts): Connection {
  /** The names of the user who is here: an address may change, and the number may not be known yet. */
  function names(): string[] {
    const { signedIn, id, email } = account.getAccount();
    if (!signedIn) return [GUEST];
    return [String(id ?? GUEST), scopeKeyForEmail(accountIdentity(email, id))].filter((name) => name !== GUEST);
  }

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
    const user = names();
    if (kept) settings.changeMode((now) => withKey(now, user, provider));
    return { ...getStatus(), saved: kept && key.trim() !== '' };
  }

  return {
    getStatus,
    setKey,
    clearKey(provider) {
      setKey(provider, '');
      return getStatus();
    },
    keepMode() {
      const user = names();
      settings.changeMode((now) => withChoice(now, user));
    },
    reconcileAiForAuth() {
      const user = names();
      if (user.includes(GUEST) && settings.getSettings().hostedAccountEmail) {
        settings.setSettings({ hostedAccountEmail: '' });
      }
      settings.changeMode((now) => modeFor(now, user, hasKey));
    },
  };
}
