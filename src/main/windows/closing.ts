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
  ending: Pick<Ending, 'quitting' | 'markQuitting' | 'takeConfirmed' | 'asksFirst'>;
  hasTray(): boolean;
}

/** Decides what closing the main window does: hiding it, asking first, or ending the program. */
export function decideCloses(parts: ClosingParts): void {
  const { shell, windows, main, handshakes, settings, ending } = parts;
  main.onOpen((window) =>
    window.onClose((close) => {
      if (!windows.isMain(window.page)) return;
      const decided = ending.takeConfirmed() || ending.quitting;
      if (!decided && parts.hasTray() && settings.getSettings().prefs.closeToTray) {
        close.keep();
        if (main.popout) handshakes.hideBlanked(window);
        else window.hide();
      } else if (!decided && ending.asksFirst()) {
        close.keep();
      } else if (shell.build.platform !== 'darwin' && !ending.quitting) {
        // The hidden windows would keep the program running. All has been asked.
        window.onClosed(() => {
          ending.markQuitting();
          shell.app.quit();
        });
      }
    }),
  );
}
