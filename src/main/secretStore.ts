import { readFileSync, renameSync } from 'node:fs';
import { basename, join } from 'node:path';
import { listeners } from '../lib/listeners';
import { isRecord, type Json, text } from '../shared/read';
import type { Secrets, ShellApp } from '../shell/contract';
import { type Logs, notePreReady, STARTUP_LOG } from './logs';
import { attempt, writeAtomic } from './storage/files';
import type { Unsaved } from './storage/unsaved';

/** The bearer token of the signed-in account, and the user's own keys for AI providers. */
export type SecretName = 'hosted:token' | 'byo:claude' | 'byo:openai';

/** The few secret texts of this installation, each encrypted by the system. Without encryption nothing is stored. */
export interface SecretStore {
  /** Whether the secret is on the disk now; when it is not, the one before stays. An empty value removes it. */
  setSecret(name: SecretName, value: string | null): boolean;
  /** Null when there is none, or when the system cannot open it. */
  getSecret(name: SecretName): string | null;
  hasSecret(name: SecretName): boolean;
  clearSecret(name: SecretName): void;
  /** The file was locked, and can be read now. */
  onFound(listener: () => void): () => void;
}

interface Parts {
  app: Pick<ShellApp, 'dataFolder' | 'isReady'>;
  secrets: Secrets;
  logs: Logs;
  unsaved: Pick<Unsaved, 'note'>;
}

export function createSecretStore({ app, secrets, logs, unsaved }: Parts): SecretStore {
  const path = join(app.dataFolder, 'tovrin-ai-secret.json');
  const found = listeners();
  let held: Json | null = null;
  let isLocked = false;

  /** Null while the file cannot be read. One that is locked is tried again until it can be. */
  function load(): Json | null {
    if (held) return held;
    isLocked = false;
    try {
      const stored: unknown = JSON.parse(readFileSync(path, 'utf8'));
      held = isRecord(stored) ? stored : null;
    } catch (error) {
      const { code } = error as NodeJS.ErrnoException;
      if (code === 'ENOENT') held = {};
      else isLocked = code !== undefined;
    }
    if (isLocked) unsaved.note(path, find, false);
    return held;
  }

  function find(): boolean {
    if (load()) found.call();
    return !isLocked;
  }

  /** An unreadable file is set aside, not lost. */
  function setAside(): boolean {
    const aside = `${path}.corrupt-${Date.now()}`;
    if (!attempt(() => renameSync(path, aside))) return false;
    logs.to(STARTUP_LOG, 'warn', `the secrets could not be read: kept aside as ${basename(aside)}`);
    return true;
  }

  const write = (next: Json): boolean =>
    (load() !== null || setAside()) && attempt(() => writeAtomic(path, JSON.stringify(next, null, 2)));

  function seal(value: string): string | null {
    try {
      return secrets.available() ? Buffer.from(secrets.encrypt(value)).toString('base64') : null;
    } catch {
      return null;
    }
  }

  function clearSecret(name: SecretName): void {
    const { [name]: gone, ...others } = load() ?? {};
    if (gone === undefined) return;
    // Gone for this run whatever the disk says, and from there as soon as it can be.
    held = others;
    if (!write(others)) unsaved.note(path, () => held !== others || write(others));
  }

  return {
    setSecret(name, value) {
      if (!value) {
        clearSecret(name);
        return true;
      }
      const sealed = seal(value);
      if (sealed === null) return false;
      const next = { ...load(), [name]: sealed };
      if (!write(next)) return false;
      held = next;
      return true;
    },
    getSecret(name) {
      if (!app.isReady) notePreReady(logs, `the ${name} secret`);
      const sealed = text(load()?.[name]);
      if (!sealed) return null;
      try {
        return secrets.decrypt(Buffer.from(sealed, 'base64'));
      } catch {
        return null;
      }
    },
    hasSecret: (name) => text(load()?.[name]) !== '',
    clearSecret,
    onFound: found.add,
  };
}
