import { join } from 'node:path';
import { app as toPages } from '../../bridge/app';
import type { PageFacts } from '../../bridge/index';
import { text } from '../../shared/read';
import type { Shell } from '../../shell/contract';
import { createEnding, type LastWords } from '../ending';
import { createLanguage } from '../language';
import { createNotify } from '../notify';
import { createSettings, SETTINGS_FILE } from '../settings';
import type { Launch } from '../startup/launch';
import { createDocuments } from '../storage/document';
import { createDataScope } from '../storage/scope';
import { createStore } from '../storage/store';
import { PomodoroEngine } from '../timer/engine';
import { createQuestions } from '../windows/ask';
import { createHandshakes } from '../windows/handshake';
import { createMainWindow } from '../windows/mainWindow';
import { createWindows } from '../windows/register';

export type Ground = ReturnType<typeof composeGround>;

/** Whose documents are in use. */
type Owner = Pick<Parameters<typeof createDataScope>[0], 'bootIdentity' | 'getAccount'>;

/** Joins what everything else stands on: the user's documents, the language, the main window, the timer and the end. */
export function composeGround(shell: Shell, launch: Launch, owner: Owner, lastWords: LastWords) {
  const { app, build, power, secrets } = shell;
  const { logs, log, qa, safe } = launch;

  const store = createStore({ app, secrets, logs });
  const scope = createDataScope({ app, store, logs, ...owner });
  const { openDocument, unsaved } = createDocuments({ app, scope, store });
  const settings = createSettings({ open: openDocument });
  const language = createLanguage({ settings, locale: app.locale, texts: join(app.built(), 'core', 'texts') });
  const { mt } = language;

  const windows = createWindows();
  unsaved.onUnsaved((isUnsaved) => windows.tellAll(toPages.onUnsaved, isUnsaved));
  // The windows' last changes may have come while the disk refused them.
  app.onQuit(unsaved.saveNow);
  power.onShutdown(unsaved.saveNow);
  const handshakes = createHandshakes({ windows, questions: createQuestions() });
  const facts = (): PageFacts => ({
    platform: qa.platform ?? build.platform,
    macAppStore: build.appStore,
    safe,
    qa: qa.on,
    theme: text(settings.getSettings().prefs.theme) || null,
    lang: language.getLang(),
    keptAt: settings.getSettings().kept.at,
    isForeign: store.isForeign(join(app.dataFolder, SETTINGS_FILE)),
  });
  const pages = { facts, inspector: !build.packaged || process.env.TOVRIN_DEVTOOLS === '1' };
  const main = createMainWindow({ shell, windows, handshakes, settings, log, mt, pages });

  const engine = new PomodoroEngine();
  const ending = createEnding({
    ...launch,
    shell,
    windows,
    main,
    engine,
    unsaved,
    mt,
    lastWords,
  });

  return {
    store,
    scope,
    openDocument,
    unsaved,
    settings,
    language,
    notify: createNotify(shell.notifications),
    windows,
    handshakes,
    pages,
    main,
    engine,
    ending,
  };
}
