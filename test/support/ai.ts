import { onTestFinished } from 'vitest';
import { createConnection } from '../../src/main/ai/connection';
import { createAiSettings } from '../../src/main/ai/settings';
import { createSecretStore } from '../../src/main/secretStore';
import { startStorage, temporaryFolder, testSecrets } from './storage';

/** What a device knows of its AI. Starting again on the same folder is a restart. */
export function startAiSettings(dataFolder = newFolder(), identity: string | null = null) {
  const secrets = testSecrets();
  const storage = startStorage({ dataFolder, secrets, identity });
  const secretStore = createSecretStore({ ...storage, secrets });
  const settings = createAiSettings({ ...storage, openDocument: storage.open });
  const connection = createConnection({ settings, secretStore, secrets });
  return { ...settings, ...connection, settings, connection, storage, secretStore, secrets, dataFolder };
}

function newFolder(): string {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  return dataFolder;
}
