import type { PageFacts } from '../bridge/index';
import { SITE } from '../shared/site';
import type { Shell } from '../shell/contract';
import { createAccount } from './account/account';
import { createCelebrations } from './celebrations/celebrations';
import { createClientCompat } from './compat/controller';
import { createDownloader } from './compat/downloader';
import { createGate } from './compat/gate';
import { createClientStatus } from './compat/status';
import { prepareHangReport } from './crash/hangReport';
import { createCrashReporter } from './crash/reporter';
import { createDay } from './day/day';
import { composeDesktop } from './desktop';
import { createDeviceId } from './device';
import { createEnding } from './ending';
import { createFocusLock } from './focusLock';
import { createLanguage } from './language';
import { createMoments } from './moments/log';
import { createPreferences } from './preferences';
import { createHall } from './progression/achievements/hall';
import { createFocusCap } from './progression/focusCap';
import { progressionHandlers } from './progression/handlers';
import { logGrowth } from './progression/logGrowth';
import { createProgression } from './progression/progression';
import { timeOffHandlers } from './progression/timeOff/handlers';
import { createRecovery } from './recovery/recovery';
import { createSecretStore } from './secretStore';
import { createService } from './service/service';
import { createSettings } from './settings';
import { createSky } from './sky/sky';
import type { Launch } from './startup/launch';
import { createDocuments } from './storage/document';
import { createDataScope } from './storage/scope';
import { createStore } from './storage/store';
import { createSync } from './sync/sync';
import { createTelemetry } from './telemetry';
import { PomodoroEngine } from './timer/engine';
import { createTimerWiring } from './timer/wiring';
import { createUpdater } from './updater/updater';
import { createVillage } from './village';
import { createQuestions } from './windows/ask';
import { createHandshakes } from './windows/handshake';
import { createMainWindow } from './windows/mainWindow';
import { createWindows } from './windows/register';

/** The modules of the core, joined. */
export type Core = ReturnType<typeof compose>;

const WATCHDOG_MS = 25_000;
/** Pages that are built anew at each change take their time. */
const WATCHDOG_DEVELOPING_MS = 120_000;

/** Joins the modules. None of them reads anything of the user's before the start asks it to. */
export function compose(shell: Shell, launch: Launch) {
  const { app, build, secrets, system, notifications } = shell;
  const { logs, log, guard, qa, safe, flags } = launch;

  const store = createStore({ app, secrets, logs });
  const scope = createDataScope({ app, store, logs, bootIdentity: (hasData) => account.bootIdentity(hasData) });
  const openDocument = createDocuments({ app, scope, store });
  const settings = createSettings({ open: openDocument });
  const language = createLanguage({ settings, locale: app.locale });
  const { mt } = language;
  const windows = createWindows();
  const handshakes = createHandshakes({ windows, questions: createQuestions() });
  const facts: PageFacts = {
    platform: qa.platform ?? build.platform,
    macAppStore: build.appStore,
    safe,
    qa: qa.on,
  };
  const pages = { facts, inspector: !build.packaged || process.env.TOVRIN_DEVTOOLS === '1' };
  const main = createMainWindow({ shell, windows, handshakes, settings, log, mt, pages });

  const engine = new PomodoroEngine();
  const ending = createEnding({
    ...launch,
    shell,
    windows,
    main,
    engine,
    mt,
    // Seam: nobody sits with strangers yet.
    seat: { holdsAPlace: () => false, releaseOnQuit: async () => {} },
  });
  const updater = createUpdater({ updates: shell.updates, build, settings, windows, ending, logs });
  const downloader = createDownloader({
    updates: shell.updates,
    build,
    isDownloaded: updater.isDownloaded,
    installUpdate: ending.installUpdate,
    logs,
  });
  const compat = createClientCompat({ engine, windows, downloader });
  const secretStore = createSecretStore({ app, secrets, logs });
  const service = createService({
    // Seam: the AI settings will be able to name another service.
    address: () => qa.apiBase ?? SITE,
    session: { authToken: () => secretStore.getSecret('hosted:token') },
    gate: createGate({ version: build.version, compat }),
    system,
    windows,
    scope,
    openDocument,
  });
  const account = createAccount({
    app,
    logs,
    openDocument,
    secretStore,
    ...service,
    grantFounder: (options) => hall.grantFounder(options),
  });
  account.onSignIn((signedIn) => {
    if (!signedIn) service.clearCache();
  });
  const clientStatus = createClientStatus({ compat, callService: service.callService, system, build });
  const report = createCrashReporter({ build, settings, callService: service.callService });
  const allowHangReport = () =>
    prepareHangReport({ hangWatch: launch.hangWatch, build, settings, apiBase: service.apiBase });
  const telemetry = createTelemetry({ app, build, callService: service.callService });
  const deviceId = createDeviceId(app);
  const focusLock = createFocusLock({ ...service, deviceId });

  const patience = qa.watchdogMs ?? (build.packaged || qa.on ? WATCHDOG_MS : WATCHDOG_DEVELOPING_MS);
  const recovery = createRecovery({
    shell,
    windows,
    handshakes,
    main,
    settings,
    language,
    log,
    guard,
    ending,
    report,
    patience,
    recovered: flags.recovered,
  });

  const cap = createFocusCap(app);
  const moments = createMoments({ openDocument });
  const progression = createProgression({ openDocument, settings, scope, cap });
  logGrowth(progression, moments);
  const hall = createHall(progression);
  const celebrations = createCelebrations({ windows, main, scope });
  progression.onAchievementsUnlocked(celebrations.lane.unlocked);
  progression.onStreakExtended(celebrations.lane.streakExtended);
  const sky = createSky({
    ...service,
    openDocument,
    scope,
    settings,
    moments,
    hall,
    installId: telemetry.installId,
    // Seam: there is no word list yet.
    isClean: () => true,
  });
  sky.onDayDiscovered(celebrations.lane.discovered);
  const noteDayRollover = () => {
    progression.noteDayRollover();
    sky.noteDayRollover();
  };
  const day = createDay({
    openDocument,
    scope,
    store,
    settings,
    progression: { ...progression, noteDayRollover },
    deviceId,
  });

  const sync = createSync({ ...service, account, scope, ledger: day.ledger, deviceId, progression, cap });

  const timer = createTimerWiring({
    engine,
    windows,
    notifications,
    mt,
    settings,
    scope,
    openDocument,
    logs,
    cap,
    progression,
    moments,
    focusLock,
    focusStartRefused: compat.focusStartRefused,
  });
  const preferences = createPreferences({ settings, engine, system });
  preferences.onPreferences((patch) => {
    if ('crashReports' in patch) allowHangReport();
  });
  const desktop = composeDesktop({
    shell,
    windows,
    handshakes,
    main,
    recovery,
    ending,
    settings,
    preferences,
    language,
    engine,
    timer,
    scope,
    pages,
  });

  return {
    report,
    allowHangReport,
    scope,
    settings,
    language,
    secretStore,
    service,
    account,
    compat,
    clientStatus,
    telemetry,
    ending,
    updater,
    windows,
    handshakes,
    main,
    recovery,
    moments,
    celebrations,
    sky,
    day,
    sync,
    progression: { ...progression, handlers: progressionHandlers({ progression, moments, deviceId }) },
    timeOff: timeOffHandlers({ progression, templates: day.templates, scope }),
    engine,
    focusLock,
    timer,
    preferences,
    desktop,
    village: createVillage(),
  };
}
