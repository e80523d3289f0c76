import type { PageFacts } from '../../src/bridge/index';
import { createLanguage } from '../../src/main/language';
import type { SettingsDocument } from '../../src/main/settings';
import { createQuestions } from '../../src/main/windows/ask';
import { createHandshakes } from '../../src/main/windows/handshake';
import { createMainWindow } from '../../src/main/windows/mainWindow';
import { createWindows } from '../../src/main/windows/register';
import type { BuildFacts, Sender } from '../../src/shell/contract';
import { type FakePage, type FakeWindow, fakeShell } from './shell';

/** The parts around the main window on a desktop without anything to see; nothing is open yet. */
export function windowParts(stored: Partial<SettingsDocument> = {}, build: Partial<BuildFacts> = {}) {
  const shell = fakeShell(build);
  const windows = createWindows();
  const handshakes = createHandshakes({ windows, questions: createQuestions() });

  let document: SettingsDocument = {
    mode: 'panel',
    companionBounds: null,
    panelBounds: null,
    config: { focus: 25 },
    prefs: {},
    kept: { at: 0, texts: {} },
    ...stored,
  };
  const settings = {
    getSettings: () => document,
    saveSettings: (patch: Partial<SettingsDocument>) => {
      document = { ...document, ...patch };
    },
    readTz: () => '',
    isFound: () => true,
    onFound: () => () => {},
  };

  /** Stages, notes and errors of the start-up log, without their times. */
  const lines: string[] = [];
  const log = {
    begin: () => {},
    stage: (name: string, detail = '') => lines.push(`${name} ${detail}`.trim()),
    note: (level: string, message: string) => lines.push(`${level}: ${message}`),
    error: (where: string, error: unknown) => lines.push(`${where}: ${error}`),
    lastStage: () => lines.at(-1) ?? '',
    onStage: () => {},
  };
  const language = createLanguage({ settings, locale: () => 'en' });
  const facts = (): PageFacts => ({
    platform: 'linux',
    macAppStore: false,
    safe: false,
    qa: false,
    theme: null,
    keptAt: 0,
    lang: 'en',
  });
  const parts = {
    shell,
    windows,
    handshakes,
    settings,
    log,
    language,
    mt: language.mt,
    pages: { facts, inspector: false },
  };
  const main = createMainWindow(parts);

  return {
    ...parts,
    main,
    lines,
    /** The newest window that was opened. */
    newest: () => shell.opened.at(-1) as FakeWindow,
    /** Opens the main window and lets its page load. */
    start(mode = document.mode) {
      main.open(mode);
      const window = shell.opened.at(-1) as FakeWindow;
      window.page.finishLoading();
      return window;
    },
  };
}

/** As if the message came from this page. */
export const from = (window: { page: FakePage }): Sender => ({ page: window.page, document: 'one' });
