import type { Shell } from '../shell/contract';
import type { Ending } from './ending';
import type { Language } from './language';
import { createLinks } from './links/links';
import type { UserPreferences } from './preferences';
import type { Recovery } from './recovery/recovery';
import type { Settings } from './settings';
import type { DataScope } from './storage/scope';
import type { PomodoroEngine } from './timer/engine';
import type { TimerWiring } from './timer/wiring';
import { installApplicationMenu } from './tray/applicationMenu';
import { createTray } from './tray/tray';
import { decideCloses } from './windows/closing';
import type { Handshakes } from './windows/handshake';
import type { MainWindow, PageOptions } from './windows/mainWindow';
import { createPetIcon } from './windows/petIcon';
import { openPlayer } from './windows/player';
import type { Windows } from './windows/register';

interface DesktopParts {
  shell: Shell;
  windows: Windows;
  handshakes: Handshakes;
  main: MainWindow;
  recovery: Recovery;
  ending: Ending;
  settings: Settings;
  preferences: UserPreferences;
  language: Language;
  engine: PomodoroEngine;
  timer: TimerWiring;
  scope: DataScope;
  pages: PageOptions;
}

/** Joins what the program is on the desktop besides its main window. */
export function composeDesktop(parts: DesktopParts) {
  const { shell, main, preferences, language } = parts;
  const { mt } = language;
  const tray = createTray({ ...parts, mt, showWindow: parts.recovery.showWindow });

  const links = createLinks(parts);
  shell.app.onSecondLaunch(links.takeFrom);
  shell.app.onOpenLink(links.take);

  decideCloses({ ...parts, hasTray: () => tray.exists });

  /** After a change of the language, or of what the pet is called. */
  function relabel() {
    main.refreshTitle();
    tray.refresh();
    installApplicationMenu(shell, mt);
  }
  preferences.onPreferences((patch) => {
    if ('petName' in patch || 'streamerMode' in patch) relabel();
  });
  preferences.onStartup(tray.refresh);

  return { tray, links, petIcon: createPetIcon(parts), openPlayer: () => openPlayer(parts), relabel };
}
