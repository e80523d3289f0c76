import { app as toPages } from '../../bridge/app';
import type { Shell } from '../../shell/contract';
import { createMedia } from '../media/media';
import { createPreferences } from '../preferences';
import { createRecovery } from '../recovery/recovery';
import type { Launch } from '../startup/launch';
import { createTimerWiring } from '../timer/wiring';
import { createVillage } from '../village';
import { composeAi } from './ai';
import { composeDays } from './days';
import { composeDesktop } from './desktop';
import { composeGround } from './ground';
import { composeOnline } from './online';
import { composePeople } from './people';
import { composeStream } from './stream';

/** The modules of the core, joined. */
export type Core = ReturnType<typeof compose>;

const WATCHDOG_MS = 25_000;
/** Pages that are built anew at each change take their time. */
const WATCHDOG_DEVELOPING_MS = 120_000;

/** Joins the modules, area by area. None of them reads anything of the user's before the start asks it to. */
export function compose(shell: Shell, launch: Launch) {
  const { build, system } = shell;
  const { logs, qa, flags } = launch;

  const owner = {
    bootIdentity: (hasData: (identity: string) => boolean) => online.account.bootIdentity(hasData),
    getAccount: () => online.account.getAccount(),
  };
  const ground = composeGround(shell, launch, owner, {
    pending: () => online.told.some(({ isHeld }) => isHeld()) || online.account.isLeaving(),
    async say() {
      const { told, account, focusLock } = online;
      const window = ground.windows.get('main');
      // What cannot be said now is kept by the page for the next start.
      const noted = window && ground.handshakes.hears(window);
      // The user may have gone on at another device, and what others read of that one stays.
      await focusLock.makeSure();
      await Promise.all([...told.map((each) => each.releaseOnQuit()), account.hasLeft(), noted]);
    },
  });
  const online = composeOnline(shell, launch, ground, (options) => days.hall.grantFounder(options));
  const days = composeDays(shell, ground, online);
  const people = composePeople({ ...ground, ...online, ...days });
  const media = createMedia({ ...ground, ...online, ...online.service });
  const ai = composeAi(shell, launch, { ...ground, ...online, ...days });

  const recovery = createRecovery({
    ...launch,
    ...ground,
    shell,
    report: online.report,
    patience: qa.watchdogMs ?? (build.packaged || qa.on ? WATCHDOG_MS : WATCHDOG_DEVELOPING_MS),
    recovered: flags.recovered,
  });
  const timer = createTimerWiring({
    ...ground,
    ...days,
    mt: ground.language.mt,
    logs,
    focusLock: online.focusLock,
    focusStartRefused: online.compat.focusStartRefused,
  });
  const preferences = createPreferences({ ...ground, system });
  preferences.onPreferences((patch) => {
    if ('crashReports' in patch) online.allowHangReport();
    if ('petName' in patch) void online.petLook.rename();
  });
  let telling: NodeJS.Immediate | undefined;
  function tellFound(): void {
    const { windows } = ground;
    if (windows.mainListens()) windows.tellMain(toPages.onFound);
    // A page that still opens holds nothing of the user's.
    else windows.get('main')?.page.reload();
  }
  for (const { onFound } of [ground.settings, online.account, online.secretStore, days.progression])
    onFound(() => {
      clearImmediate(telling);
      telling = setImmediate(tellFound);
    });
  const stream = composeStream(shell, launch, { ...ground, ...online, preferences });
  const desktop = composeDesktop({ ...ground, shell, recovery, preferences, timer });

  return {
    ...ground,
    ...online,
    ...days,
    people,
    media,
    ai,
    recovery,
    timer,
    preferences,
    desktop,
    stream,
    village: createVillage(),
  };
}
