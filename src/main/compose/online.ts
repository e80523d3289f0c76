import { isClean } from '../../shared/moderation/filter';
import type { Shell } from '../../shell/contract';
import { createAccount } from '../account/account';
import { createPetLook } from '../account/look';
import { createConnection } from '../ai/connection';
import { createAiSettings } from '../ai/settings';
import { createClientCompat } from '../compat/controller';
import { createDownloader } from '../compat/downloader';
import { createGate } from '../compat/gate';
import { createClientStatus } from '../compat/status';
import { prepareHangReport } from '../crash/hangReport';
import { createCrashReporter } from '../crash/reporter';
import { createDeviceId } from '../device';
import { createFocusLock } from '../focusLock';
import { createSecretStore } from '../secretStore';
import { createForward } from '../service/forward';
import { createService } from '../service/service';
import { socialManner } from '../social/manner';
import { createSeat, type Told } from '../social/seat';
import { createStranger } from '../social/stranger';
import type { Launch } from '../startup/launch';
import { createTelemetry } from '../telemetry';
import { createUpdater } from '../updater/updater';
import type { Ground } from './ground';

export type Online = ReturnType<typeof composeOnline>;

type GrantFounder = Parameters<typeof createAccount>[0]['grantFounder'];

/** Joins what speaks with the web service: updates, the account, reports and the focus lock. */
export function composeOnline(shell: Shell, launch: Launch, ground: Ground, grantFounder: GrantFounder) {
  const { app, build, secrets, system } = shell;
  const { logs, qa } = launch;
  const { scope, openDocument, unsaved, settings, windows, engine, ending } = ground;

  const updater = createUpdater({ updates: shell.updates, build, settings, windows, ending, logs });
  const downloader = createDownloader({
    updates: shell.updates,
    build,
    isDownloaded: updater.isDownloaded,
    installUpdate: ending.installUpdate,
    logs,
  });
  const compat = createClientCompat({ engine, windows, downloader });
  const secretStore = createSecretStore({ app, secrets, logs, unsaved });
  const aiSettings = createAiSettings({ app, logs, openDocument, scope });
  const service = createService({
    address: () => qa.apiBase ?? aiSettings.serviceAddress(),
    session: { authToken: () => secretStore.getSecret('hosted:token') },
    gate: createGate({ version: build.version, compat }),
    system,
    windows,
    scope,
    openDocument,
    ownsDocuments: () => account.ownsDocuments(),
  });
  const forward = createForward(service, socialManner);
  const deviceId = createDeviceId({ app, build, secrets });
  const stranger = createStranger({ ...service, forward, openDocument, deviceId });
  const roomSeat = createSeat({ ...service, forward });
  const friendSeat = createSeat({ ...service, forward });
  const busySeat = createSeat({ ...service, forward });
  const streamSeat = createSeat({ ...service, forward });
  const focusLock = createFocusLock({
    ...{ ...service, deviceId, windows, engine },
    onElsewhere() {
      busySeat.drop();
      streamSeat.drop();
    },
  });
  /** All of it is taken back when the program ends, and when its user signs out. */
  const told: readonly Told[] = [focusLock, stranger, roomSeat, friendSeat, busySeat, streamSeat];
  const account = createAccount({
    app,
    logs,
    openDocument,
    secretStore,
    ...service,
    scope,
    farewell: told.map(({ leave }) => leave),
    grantFounder,
  });
  const petLook = createPetLook({ ...service, settings, isClean });
  const connection = createConnection({ settings: aiSettings, secretStore, secrets, account });
  account.onSignIn((signedIn) => {
    if (!signedIn) service.clearCache();
    // Of an account that takes another's place, both are told: the first has left, yet somebody is signed in.
    if (signedIn === account.getAccount().signedIn) connection.reconcileAiForAuth();
  });
  for (const { onFound } of [account, secretStore]) onFound(connection.reconcileAiForAuth);
  // Who could not be named when they signed in has documents once they can be.
  scope.onScopeChange(connection.reconcileAiForAuth);
  const clientStatus = createClientStatus({ compat, callService: service.callService, system, build });
  const report = createCrashReporter({ build, settings, callService: service.callService });
  const allowHangReport = () =>
    prepareHangReport({ hangWatch: launch.hangWatch, build, settings, apiBase: service.apiBase });
  const telemetry = createTelemetry({ app, build, callService: service.callService });

  return {
    updater,
    compat,
    service,
    account,
    petLook,
    aiSettings,
    secretStore,
    connection,
    clientStatus,
    report,
    allowHangReport,
    telemetry,
    deviceId,
    forward,
    stranger,
    roomSeat,
    friendSeat,
    busySeat,
    streamSeat,
    focusLock,
    told,
  };
}
