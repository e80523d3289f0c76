import { APP_ID } from '../../shared/appId';
import type { Shell } from '../../shell/contract';
import type { Core } from '../compose/compose';
import { reportEndedProcesses } from '../crash/ended';
import { claimLinks } from '../links/claim';
import { followTimeZone } from '../timeZone';
import { surviveErrors } from './escaped';
import type { Launch } from './launch';
import { followPower } from './power';
import { createStartupStep } from './step';

/** Brings the program up, once the desktop is ready: whose data, then the day, then the timer, then the window. */
export function openProgram(shell: Shell, { log, hangWatch, safe }: Launch, core: Core): void {
  const { scope, settings, language, engine, timer, windows, main, recovery, ending, report } = core;
  const step = createStartupStep({ watch: hangWatch, log, report });

  log.stage('ready');
  surviveErrors({ log, report });
  followTimeZone();
  step('scope', scope.bootScope);
  log.stage('launch');
  log.stage('scope', scope.currentScope() === 'guest' ? 'guest' : 'account');
  // The last run may have ended while somebody signed in.
  step('ai', core.connection.reconcileAiForAuth);
  reportEndedProcesses({ app: shell.app, windows, report });
  step('hang report', core.allowHangReport);
  claimLinks(shell);
  core.desktop.links.takeFrom(shell.app.args);
  shell.system.setUserModelId(shell.build.packaged ? APP_ID : `${APP_ID}.dev`);
  language.setLang(language.resolveMainLang());

  step('config', () => engine.setConfig(settings.getSettings().config));
  step('bond day', core.progression.registerDay);
  step('sky', () => void core.sky.registerDay());
  step('finished skies', core.sky.noteFinished);
  step('task rollover', core.day.rollOver);
  const recovered = step('focus recovery', timer.recoverFocusCheckpoint) ?? 0;
  step('day rollover', core.progression.noteDayRollover);
  log.stage('data', recovered > 0 ? `recovered focus ${recovered} min` : '');
  step('timer', timer.wireEngine);
  step('stream', core.stream.open);

  step('window', () => main.open(settings.getSettings().mode));
  if (!windows.get('main')) {
    log.note('error', 'no window could be made: closing so the next launch starts clean');
    ending.markQuitting();
    shell.app.exit(1);
    return;
  }

  // Calls to the service come after the window: the first question alone takes a while to put.
  void core.focusLock.releaseThisDevice();
  step('telemetry', core.telemetry.startTelemetry);
  step('music', core.media.refreshMusic);
  core.clientStatus.startChecks();
  // A safe start is silent. In any other the player comes after the window, for which the user waits.
  if (!safe) {
    const end = windows.onMainReady(() => {
      end();
      step('player', core.desktop.openPlayer);
    });
  }
  followPower({ power: shell.power, windows, timer: engine });
  core.updater.start();
  shell.app.onActivate(recovery.showWindow);
  // A Mac starts no second time for a link.
  shell.app.onOpenLink(recovery.showWindow);
  shell.app.onSecondLaunch(() => void recovery.bringBackChecked('second launch'));
}
