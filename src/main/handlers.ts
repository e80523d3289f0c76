/*
 * Gathers the handlers of all areas into the one table that answers the pages. Most come ready
 * from `core`; a few are built here from several of its parts, and small ones are written out in
 * place. Some control flow lives here too: a page reports its user through `dataScope`, and
 * `settled` then starts what had to wait for that user's documents.
 */
import type { Shell } from '../shell/contract';
import { accountHandlers } from './account/handlers';
import { aiHandlers } from './ai/handlers';
import type { Handlers } from './bridge/serve';
import { bugReportHandlers } from './bugReports';
import type { Core } from './compose/compose';
import { createPlanFiles } from './day/planFiles';
import { momentHandlers } from './moments/handlers';
import { pageProblem } from './problems';
import { createKeptStories } from './stories';
import { windowHandlers } from './windows/handlers';
import { openInBrowser } from './windows/webAddress';

/** Answers the pages, area by area. */
export function handlers({ app, build, system, dialogs }: Shell, core: Core): Handlers {
  const { scope, language, recovery, preferences, desktop } = core;
  /** The page has read the documents of the user who is here now. */
  function settled(): void {
    // Stands before the other steps because, as the remark below says, what came earlier could not
    // be saved.
    scope.markScopeReady();
    core.celebrations.lane.flush();
    core.media.refresh();
    core.sky.noteFinished();
    // A shape that came before could not be saved.
    core.sky.noteDayRollover();
    core.stream.followUser();
  }
  // Built once ahead of the table, because the `ai` handlers need the same object. In these
  // spreads the later source wins where names meet, so `core.service` goes before `core`.
  const account = accountHandlers({ ...core, ...core.service, build, system, language });
  return {
    timer: core.timer.handlers,
    focusLock: core.focusLock.handlers,
    progression: core.progression.handlers,
    ...core.day.handlers,
    sync: core.sync,
    moments: momentHandlers({ ...core, takeBack: core.sky.removeMoment }),
    ...core.sky.handlers,
    celebrations: core.celebrations.handlers,
    system: {},
    nav: {},
    scheduledNotifier: desktop.alarms,
    alarms: {},
    plan: createPlanFiles({ ...core, dialogs, window: () => core.windows.get('main'), mt: language.mt }),
    timeOff: { ...core.timeOff, notifyResting: ([resting]) => desktop.tray.setResting(Boolean(resting)) },
    tray: desktop.tray.handlers,
    deepLink: desktop.links.handlers,
    petIcon: desktop.petIcon,
    updater: core.updater.handlers,
    window: windowHandlers({ ...core, showWindow: recovery.showWindow }),
    config: preferences.config,
    prefs: preferences.prefs,
    kept: preferences.kept,
    startup: preferences.startup,
    village: core.village,
    storiesKept: createKeptStories(app),
    app: {
      ...core.ending.handlers,
      getVersion: () => build.version,
      // A missing title or body becomes an empty text, not the word "undefined". The cuts at 120
      // and 240 characters bound what a page can put into a notification.
      notify: ([title, body]) =>
        core.notify({ title: String(title ?? '').slice(0, 120), body: String(body ?? '').slice(0, 240) }),
      // Tries to save first and answers with the opposite of the outcome: true means that
      // something is still unsaved.
      unsaved: () => !core.unsaved.saveNow(),
      openExternal: ([address]) => openInBrowser(system, address),
      setLang: ([lang]) => language.setLang(lang),
    },
    dataScope: {
      switch([identity, signedIn]) {
        // Only a string counts as an identity and only a literal true as signed in; a 1 or 'true'
        // counts as signed out.
        const hasChanged = scope.switchScope(typeof identity === 'string' ? identity : null, signedIn === true);
        // The page that had it changed is gone. This one has read nothing of the user before.
        if (!hasChanged && scope.writesSuspended()) settled();
        // After a change, `settled` does not run here; it waits for the page to call `ready`.
        return hasChanged;
      },
      ready: settled,
    },
    account,
    bugReports: bugReportHandlers(core.service),
    ...core.people,
    ...core.stream.handlers,
    ...core.media.handlers,
    net: core.service.net,
    social: core.service.social,
    clientCompat: core.clientStatus.handlers,
    ai: aiHandlers({ ...core, ...core.ai, ...core.service, account }),
    fun: core.ai.fun,
    pageStart: recovery.handlers,
    crashReporter: {
      report([report], { page }) {
        const problem = pageProblem(report);
        // A fatal problem counts as a failure of the main window only when that window's page sent
        // it. The report itself is passed on in either case.
        if (problem.isFatal && core.windows.isMain(page)) core.windows.mainHasFailed();
        return core.report(problem);
      },
    },
    handshake: core.handshakes.handlers,
  };
}
