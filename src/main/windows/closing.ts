import type { Shell } from '../../shell/contract';
import type { Ending } from '../ending';
import type { Settings } from '../settings';
import type { Handshakes } from './handshake';
import type { MainWindow } from './mainWindow';
import type { Windows } from './register';

export interface ClosingParts {
  shell: Pick<Shell, 'app' | 'build'>;
  windows: Windows;
  main: Pick<MainWindow, 'onOpen' | 'popout'>;
  handshakes: Handshakes;
  settings: Settings;
  ending: Pick<Ending, 'quitting'>;
  hasTray(): boolean;
  /** Whether the user has just agreed to this close; it counts once. */
  takeConfirmed(): boolean;
  /** Asks the user when the close would cut a running focus short; true when the question is out. */
  asksFirst(): boolean;
}

/** What closing the main window means: hiding it, asking first, or ending the program. */
export function decideCloses(parts: ClosingParts): void {
  const { shell, windows, main, handshakes, settings, ending } = parts;
  main.onOpen((window) =>
    window.onClose((close) => {
      if (!windows.isMain(window.page)) return;
      const decided = parts.takeConfirmed() || ending.quitting;
      if (!decided && parts.hasTray() && settings.getSettings().prefs.closeToTray) {
        close.keep();
        if (main.popout) handshakes.hideBlanked(window);
        else window.hide();
      } else if (!decided && parts.asksFirst()) {
        close.keep();
      } else if (shell.build.platform !== 'darwin' && !ending.quitting) {
        // The hidden windows would keep the program running.
        window.onClosed(() => shell.app.quit());
      }
    }),
  );
}
