import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';
import { createLogs, STARTUP_LOG } from '../../src/main/logs';
import { createDocuments } from '../../src/main/storage/document';
import { createDataScope } from '../../src/main/storage/scope';
import { createStore } from '../../src/main/storage/store';
import type { Secrets } from '../../src/shell/contract';

/** The machine's secure storage: set `works` to false to take its key away. */
export interface TestSecrets extends Secrets {
  works: boolean;
}

export function testSecrets(): TestSecrets {
  const key = Buffer.alloc(32, 'tovrin');
  const secrets: TestSecrets = {
    works: true,
    available: () => secrets.works,
    encrypt(text) {
      const iv = randomBytes(12);
      const cipher = createCipheriv('aes-256-gcm', key, iv);
      const bytes = [cipher.update(text, 'utf8'), cipher.final()];
      return Buffer.concat([iv, cipher.getAuthTag(), ...bytes]);
    },
    decrypt(bytes) {
      if (!secrets.works) throw new Error('The key store does not answer');
      const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(0, 12));
      decipher.setAuthTag(bytes.subarray(12, 28));
      return decipher.update(bytes.subarray(28), undefined, 'utf8') + decipher.final('utf8');
    },
  };
  return secrets;
}

/** A new data folder, and the function that deletes it. */
export function temporaryFolder(): { dataFolder: string; remove: () => void } {
  const dataFolder = mkdtempSync(join(tmpdir(), 'tovrin-'));
  return { dataFolder, remove: () => rmSync(dataFolder, { recursive: true, force: true }) };
}

/** The path of one that is deleted when the test ends. */
export function newFolder(): string {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  return dataFolder;
}

interface Start {
  dataFolder: string;
  secrets?: Secrets;
  /** The account signed in at the start. */
  identity?: string | null;
  /** The account that is signed in now. */
  getAccount?: Parameters<typeof createDataScope>[0]['getAccount'];
}

/** The storage as a start of the program makes it. Starting again on the same folder is a restart. */
export function startStorage({
  dataFolder,
  secrets = testSecrets(),
  identity = null,
  getAccount = () => ({ signedIn: false, email: '' }),
}: Start) {
  const app = { isReady: true, dataFolder };
  const logs = createLogs(app);
  const store = createStore({ app, secrets, logs });
  const scope = createDataScope({ app, store, logs, bootIdentity: () => identity, getAccount });
  const { openDocument: open, unsaved } = createDocuments({ app, scope, store });
  const log = (): string => {
    try {
      return readFileSync(join(dataFolder, STARTUP_LOG), 'utf8');
    } catch {
      return '';
    }
  };
  return { app, logs, store, scope, open, unsaved, log };
}
