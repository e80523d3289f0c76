import { coreTexts } from '../../src/i18n/coreTexts';
import { translator } from '../../src/i18n/translate';
import { createCompletion } from '../../src/main/ai/complete';
import { createConnection } from '../../src/main/ai/connection';
import { createHostedAi } from '../../src/main/ai/hosted';
import { createProviders } from '../../src/main/ai/providers';
import { createAiSettings } from '../../src/main/ai/settings';
import { createSecretStore } from '../../src/main/secretStore';
import type { AccountView } from '../../src/shared/account';
import type { AiFeature, AiPayloads } from '../../src/shared/ai/request';
import type { AiSettings } from '../../src/shared/ai/settings';
import { startDevice } from './account';
import { startService } from './service';
import { newFolder, startStorage, testSecrets } from './storage';

/** The AI settings of a device. Starting again on the same folder is a restart. */
export function startAiSettings(dataFolder = newFolder(), secrets = testSecrets()) {
  const storage = startStorage({ dataFolder, secrets });
  const secretStore = createSecretStore({ ...storage, secrets });
  const settings = createAiSettings({ ...storage, openDocument: storage.open });
  let account: Partial<AccountView> = { signedIn: false };
  const connection = createConnection({
    ...{ settings, secretStore, secrets },
    account: { getAccount: () => account as AccountView },
  });
  /** As the program does at its start, and whenever somebody signs in, or out (null). */
  function become(user: Partial<AccountView> | null): void {
    account = { signedIn: user !== null, ...user };
    connection.reconcileAiForAuth();
  }
  return { ...settings, ...connection, become, storage, secretStore, secrets, dataFolder };
}

const PAYLOADS: AiPayloads = {
  chunk: { title: 'Essay' },
  encourage: { moment: 'session-start', timeOfDay: 'morning' },
  fun: { categories: ['space'] },
  reflect: { period: 'day', focusMinutes: 40, sessions: 2, breaks: 5, nudges: 0, streak: 3 },
  art_note: { date: '2026-03-04', state: 'discovered', completion: 0.8, dotCount: 9 },
};

/** A device that can ask every AI: the service's, where Ada is signed in, and providers that take the key which is stored. */
export async function startAi(chosen: Partial<AiSettings> = {}) {
  const service = await startService();
  const device = startDevice(service);
  const { ada } = service.people;
  await device.ask('signIn', ada.email, ada.password);
  device.storage.scope.switchScope(ada.email, true);
  device.storage.scope.markScopeReady();

  const { storage, secretStore, connection, account } = device;
  const aiSettings = createAiSettings({ ...storage, openDocument: storage.open });
  const everything = { chunk: true, encourage: true, reflect: true, dailySummary: true };
  aiSettings.setSettings({ features: everything, ollamaUrl: `${service.address}/ollama/`, ...chosen });
  for (const name of ['byo:claude', 'byo:openai'] as const) secretStore.setSecret(name, service.models.key);
  const providers = createProviders({ fetch, secretStore, elsewhere: service.address });
  const hosted = createHostedAi(connection.callService);
  const language = { textsIn: () => translator('en', coreTexts) };
  const completion = createCompletion({ ...connection, aiSettings, providers, hosted, account, language });
  return {
    ...device,
    ...completion,
    service,
    aiSettings,
    providers,
    hosted,
    language,
    /** Asks as a page does. */
    question: <F extends AiFeature>(feature: F, payload: AiPayloads[F] = PAYLOADS[feature], locale = 'en') =>
      completion.complete({ feature, persona: 'cheerful', payload, locale }),
  };
}
