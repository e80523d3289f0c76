/*
 * Watches each main window from its opening and decides what to do when its page stays away, dies
 * or hangs. The events hooked up in main.onOpen feed the watchdog, the death policy and the
 * unresponsive mark, and these lead to a reload, a new window, a relaunch or the recovery page.
 * When the user asks for the window, whatItNeeds reads the same state and bringBack acts on it. A
 * ready message from the page stops the watchdog and takes the explanation for a slow page away.
 * While ending.quitting is set, deaths, timeouts and requests for the window are left alone.
 */
import { join } from 'node:path';
import { pageStart } from '../../bridge/app';
import { system } from '../../bridge/system';
import type { ProcessEnd, ShellWindow } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Ending } from '../ending';
import { STARTUP_LOG } from '../logs';
import type { ReportProblem } from '../problems';
import { NO_GPU, RECOVERED } from '../startup/flags';
import type { StartupGuard } from '../startup/guard';
import { ANSWER_MS, type Handshakes } from '../windows/handshake';
import type { MainWindow } from '../windows/mainWindow';
import { createDeathPolicy } from './deaths';
import type { RecoveryAction, RecoveryKind } from './page';
import { createRecoveryWindow, type RecoveryWindowParts } from './recoveryWindow';
import { createWatchdog } from './watchdog';

/**
 * A relaunch ends this process, so the report gets this long to go out, and no longer.
 */
const REPORT_PATIENCE_MS = 2500;

/**
 * Brings the main window back when its page does not get ready, dies or hangs:
 *
 *     not ready in time ─> the recovery page covers for it
 *     dies ─> reload ─> reload ─> new window ─> start the program again ─> the recovery page, to end the circle
 *     hangs ─> new window, as soon as the user wants to see it
 */
export interface Recovery {
  /** The user wants to see the window, in whatever state it is. */
  showWindow(): void;
  /** As `showWindow`, for a caller whose reason belongs in the log. */
  bringBack(reason: string): void;
  /** As `bringBack`, after a look whether the page of a healthy window works: nobody may have noticed that it hangs. */
  bringBackChecked(reason: string): Promise<void>;
  handlers: HandlersOf<typeof pageStart>;
}

export interface RecoveryParts extends Omit<RecoveryWindowParts, 'onAction' | 'onDismissed'> {
  main: MainWindow;
  handshakes: Pick<Handshakes, 'hangs'>;
  guard: Pick<StartupGuard, 'noteReady' | 'mayRelaunch' | 'gpuDeaths' | 'state'>;
  ending: Pick<Ending, 'quitting' | 'markQuitting' | 'relaunchWith' | 'startSafely'>;
  report: ReportProblem;
  /** How long a page may take to get ready. */
  patience: number;
  /** This run was started because the page kept closing in the one before. */
  recovered: boolean;
}

export function createRecovery(parts: RecoveryParts): Recovery {
  const { shell, windows, main, settings, log, guard, ending } = parts;
  const watchdog = createWatchdog(parts.patience, onStuck);
  // In the store's build the program would only be gone.
  const deaths = createDeathPolicy(() => !shell.build.appStore && guard.mayRelaunch());
  const recoveryWindow = createRecoveryWindow({ ...parts, onAction, onDismissed });
  // Belongs to the current page: a new window, a new load or an answer from the page clears it.
  let unresponsive = false;
  /** The next page that gets ready tells the user that the program came back. */
  let sayRecovered = parts.recovered;

  main.onOpen((window) => {
    unresponsive = false;
    // Armed at the opening, before any event of the page, so a page that does not even begin to
    // load is noticed too.
    watchdog.arm('window');
    const { page } = window;
    /** Events of a window that was replaced are no news. */
    const whileMain =
      <A extends unknown[]>(listener: (...args: A) => void) =>
      (...args: A) => {
        // Asked when the event comes, not when it is hooked up, as the window may have been
        // replaced since.
        if (windows.isMain(page)) listener(...args);
      };
    const reach = (stage: string) => whileMain(() => reached(stage));

    page.onLoading(
      whileMain(() => {
        unresponsive = false;
        // A reload gets the full patience again.
        watchdog.arm('page loading');
        log.stage('page loading');
      }),
    );
    page.onDocumentReady(reach('page dom'));
    page.onLoaded(reach('page loaded'));
    window.onReadyToShow(reach('page shown'));
    page.onLoadFailed(
      whileMain((code, description) => log.note('error', `page failed to load: ${code} ${description}`)),
    );
    page.onGone(whileMain((end) => onDeath(window, end)));
    page.onUnresponsive(
      whileMain(() => {
        if (unresponsive) return;
        // The hang is noted and reported once, but nothing is replaced yet: the page may answer
        // again. whatItNeeds acts on the mark when the user wants the window.
        unresponsive = true;
        log.note('warn', 'window not responding');
        void report('WindowUnresponsive', 'The window stopped responding', { kind: 'unresponsive' });
      }),
    );
    page.onResponsive(
      whileMain(() => {
        if (unresponsive) log.note('info', 'window responding again');
        unresponsive = false;
      }),
    );
  });

  function reached(stage: string) {
    // The watchdog is given the name too, so that a timeout can say where the page stopped.
    watchdog.stage(stage);
    log.stage(stage);
  }

  // context is spread last, so its kind replaces 'startup': a timeout is reported as 'watchdog', a
  // series of deaths as 'page-deaths'.
  const report = (name: string, message: string, context: Record<string, unknown>, isFatal = false) =>
    parts.report({
      name,
      message,
      stack: null,
      isFatal,
      context: { kind: 'startup', stage: log.lastStage(), everReady: guard.state().readyAt !== null, ...context },
    });

  function onStuck(stage: string, waitedMs: number) {
    if (ending.quitting || !windows.get('main')) return;
    const hanging = unresponsive ? ', not responding' : '';
    log.note('error', `page not ready after ${waitedMs}ms, stopped at "${stage}"${hanging}`);
    const seconds = Math.round(waitedMs / 1000);
    const context = { kind: 'watchdog', waitedMs, unresponsive };
    void report('PageNotReady', `The window's page was not ready after ${seconds} s`, context);
    recoveryWindow.show('slow');
    // Hidden, not destroyed: the page may still get ready, and the ready handler then shows it
    // again.
    windows.get('main')?.hide();
  }

  async function onDeath(window: ShellWindow, { reason, exitCode }: ProcessEnd) {
    if (ending.quitting) return;
    // Outlives a reload and a new window, until a page gets ready. A relaunch passes the news on
    // as the RECOVERED flag.
    sayRecovered = true;
    // A dead page cannot get ready. The reload or the new window arms the watchdog again.
    watchdog.disarm();
    const { action, count } = deaths.onDeath(Date.now());
    log.note('warn', `page gone: ${reason} exit=${exitCode} (${count} in a minute) -> ${action}`);
    // The first two deaths within a minute end here, without a report.
    if (action === 'reload') return window.page.reload();

    const message = `The window's page closed ${count} times in a minute (${reason})`;
    const reported = report(
      'PageKeepsClosing',
      message,
      { kind: 'page-deaths', count, reason, exitCode, action },
      true,
    );
    if (action === 'recreate') {
      rebuild('the page kept closing');
    } else if (action === 'relaunch') {
      // Goes on with the report's answer or after 2.5 s, whichever comes first. The program may
      // begin to quit during this wait, hence the second look at ending.quitting.
      await Promise.race([reported, new Promise((resolve) => setTimeout(resolve, REPORT_PATIENCE_MS))]);
      const flags = guard.gpuDeaths() > 0 ? [RECOVERED, NO_GPU] : [RECOVERED];
      if (!ending.quitting) ending.relaunchWith(flags, 'the page kept closing');
    } else {
      // With no main window in the register, closing the explanation ends the program, except on
      // macOS.
      windows.set('main', undefined);
      window.destroy();
      recoveryWindow.show('closed');
    }
  }

  // Opens the new window in the mode set now, which may differ from the old one's. It works
  // without an old window too, as after a retry from the 'closed' page.
  function rebuild(reason: string) {
    const old = windows.get('main');
    // Taken out of the register before it is destroyed, so that whileMain drops whatever events
    // the destroying sets off.
    windows.set('main', undefined);
    old?.destroy();
    log.note('warn', `window rebuilt (${reason})`);
    main.open(settings.getSettings().mode);
  }

  // The order decides. An explanation goes before the window it covers, and a hang before a crash,
  // because a hung page needs a new window where a crashed one can be reloaded in place.
  function whatItNeeds(): 'recovery' | 'create' | 'recreate' | 'reload' | 'show' {
    const window = windows.get('main');
    if (recoveryWindow.kind) return 'recovery';
    if (!window) return 'create';
    if (unresponsive) return 'recreate';
    return window.page.crashed || window.page.destroyed ? 'reload' : 'show';
  }

  function bringBack(reason: string) {
    if (ending.quitting) return;
    // Read once and logged before acting, since the steps below change the state it was read from.
    const need = whatItNeeds();
    if (need === 'show') log.note('info', `${reason}: brought the window forward`);
    else log.note('warn', `${reason}: ${need}`);

    if (need === 'recovery') {
      recoveryWindow.bringForward();
    } else if (need === 'create') {
      main.open(settings.getSettings().mode);
    } else if (need === 'recreate') {
      sayRecovered = true;
      rebuild(`${reason}: the page was not responding`);
    } else {
      // Both remaining cases end with the window in front; a crashed page is reloaded first and
      // gets ready while the window is already visible.
      if (need === 'reload') {
        sayRecovered = true;
        windows.get('main')?.page.reload();
      }
      main.bringForward();
    }
  }

  function onAction(action: RecoveryAction) {
    log.note('info', `recovery page: ${action}`);
    if (action === 'log') {
      shell.system.showInFolder(join(shell.app.dataFolder, STARTUP_LOG));
    } else if (action === 'safe') {
      ending.startSafely();
    } else {
      // The new window opens before the explanation goes, so the program is not without a window
      // in between.
      rebuild(`recovery page: ${action}`);
      recoveryWindow.close();
    }
  }

  // After 'slow' the hidden page is shown again, ready or not. Without a main window nothing would
  // be left to see, so the program quits, except on macOS, where programs commonly run on without
  // windows.
  function onDismissed(kind: RecoveryKind) {
    const window = windows.get('main');
    if (window && kind === 'slow') showHidden(window);
    else if (!window && shell.build.platform !== 'darwin') shell.app.quit();
  }

  return {
    showWindow() {
      if (ending.quitting) return;
      // Just a healthy page is told of the tray; in other states bringBack does the work and logs
      // it under "show".
      if (whatItNeeds() !== 'show') return bringBack('show');
      main.bringForward();
      windows.tellMain(system.onWake, 'tray');
    },
    bringBack,
    async bringBackChecked(reason) {
      const window = windows.get('main');
      // A page that is still loading has its watchdog.
      const looksHealthy = window && windows.mainListens() && whatItNeeds() === 'show';
      // The answer may take up to ANSWER_MS and the window may be replaced meanwhile, so isMain is
      // asked afterwards. The mark set here is what makes bringBack choose 'recreate'.
      if (looksHealthy && (await parts.handshakes.hangs(window)) && windows.isMain(window.page)) {
        unresponsive = true;
        log.note('warn', `${reason}: the page did not answer in ${ANSWER_MS}ms`);
        const context = { kind: 'unresponsive', found: 'second-launch' };
        void report('WindowUnresponsive', 'The window stopped responding', context);
      }
      bringBack(reason);
    },
    handlers: {
      stage([name], { page }) {
        // Of the names a page sends, these two reach the log and the others are dropped.
        if (windows.isMain(page) && (name === 'script' || name === 'mounted')) reached(`page ${name}`);
      },
      ready(_, { page }) {
        if (!windows.isMain(page)) return;
        if (watchdog.disarm()) log.stage('page ready');
        guard.noteReady();
        // The kind has to be read before close clears it.
        if (recoveryWindow.kind === 'slow') {
          recoveryWindow.close();
          showHidden(windows.get('main'));
        }
        if (sayRecovered) windows.tellMain(pageStart.onRecovered);
        // Cleared once told, so a repeated ready does not bring the notice again.
        sayRecovered = false;
        windows.mainIsReady();
      },
    },
  };
}

function showHidden(window: ShellWindow | undefined) {
  if (window && !window.visible) window.show();
}
