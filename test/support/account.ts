import type { account as area } from '../../src/bridge/account';
import { createAccount } from '../../src/main/account/account';
import { accountHandlers } from '../../src/main/account/handlers';
import { createPetLook } from '../../src/main/account/look';
import { createFocusLock } from '../../src/main/focusLock';
import { createLanguage } from '../../src/main/language';
import { createSecretStore } from '../../src/main/secretStore';
import { createSettings } from '../../src/main/settings';
import type { Sender, System } from '../../src/shell/contract';
import type { StandIn } from '../service/service';
import { connect, startService } from './service';
import { newFolder, startStorage, testSecrets } from './storage';

/** A device on which somebody can sign in. Starting again on the same folder is a restart. */
export function startDevice(service: StandIn, { dataFolder = newFolder(), secrets = testSecrets() } = {}) {
  const storage = startStorage({ dataFolder, secrets });
  const secretStore = createSecretStore({ ...storage, secrets });
  const connection = connect(service, { storage, ownsDocuments: () => account.ownsDocuments() });
  Object.defineProperty(connection.held, 'token', { get: () => secretStore.getSecret('hosted:token') });
  const focusLock = createFocusLock({ ...connection, deviceId: () => 'desk', onElsewhere() {} });
  const founder: { celebrate: boolean }[] = [];
  const account = createAccount({
    ...storage,
    ...connection,
    openDocument: storage.open,
    secretStore,
    farewell: [focusLock.leave],
    grantFounder: (options) => void founder.push(options),
  });
  const signIns: boolean[] = [];
  account.onSignIn((signedIn) => void signIns.push(signedIn));
  const settings = createSettings(storage);
  const petLook = createPetLook({ ...connection, settings, isClean: (name) => name !== 'Rude' });
  const opened: string[] = [];
  const handlers = accountHandlers({
    ...connection,
    account,
    petLook,
    build: { platform: 'darwin' },
    system: { openInBrowser: (address) => void opened.push(address) } as Partial<System> as System,
    language: createLanguage({ settings, locale: () => 'en' }),
  });
  /** Asks as a page does. */
  const ask = <N extends keyof typeof handlers>(name: N, ...args: unknown[]) =>
    handlers[name](args as never, {} as Sender) as Promise<Awaited<ReturnType<NonNullable<(typeof area)[N]['shape']>>>>;
  return {
    account,
    ask,
    petLook,
    settings,
    focusLock,
    secretStore,
    storage,
    connection,
    secrets,
    founder,
    signIns,
    opened,
    restart: () => startDevice(service, { dataFolder, secrets }),
  };
}

/** A service and a device on which Ada is signed in. */
export async function startSignedIn() {
  const service = await startService();
  const { ada, ben } = service.people;
  const device = startDevice(service);
  const signIn = (who = ada) => device.ask('signIn', who.email, who.password);
  await signIn();
  return { service, ada, ben, signIn, ...device };
}
