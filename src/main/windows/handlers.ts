import { nav } from '../../bridge/nav';
import type { window as area } from '../../bridge/window';
import type { ShellPage } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import { px } from './geometry';
import { isShown, type MainWindow } from './mainWindow';
import type { Windows } from './register';

export interface WindowHandlerParts {
  windows: Windows;
  main: MainWindow;
  showWindow(): void;
}

export function windowHandlers({ windows, main, showWindow }: WindowHandlerParts): HandlersOf<typeof area> {
  /** The next panel opens its soundscapes. */
  let soundscapesWanted = false;
  /** A page that is being replaced no longer steers the window. */
  const steered = (page: ShellPage) => (windows.isMain(page) ? windows.get('main') : undefined);

  return {
    getMode: () => main.mode,
    setMode([mode]) {
      if (mode === 'panel' || mode === 'companion') main.switchMode(mode);
    },
    getBounds: () => windows.get('main')?.bounds ?? { x: 0, y: 0, width: 0, height: 0 },
    move([left, top], { page }) {
      const [x, y] = [px(left), px(top)];
      if (x !== undefined && y !== undefined) steered(page)?.setBounds({ x, y });
    },
    resize([height], { page }) {
      if (steered(page)) main.popout?.resize(height);
    },
    setPopoutView([view], { page }) {
      if (steered(page)) main.popout?.setView(view);
    },
    resetSize: () => main.resetBounds(),
    openSoundscapes() {
      if (main.mode === 'panel') {
        windows.tellMain(nav.onOpenSoundscapes);
      } else {
        soundscapesWanted = true;
        main.switchMode('panel');
      }
      showWindow();
    },
    consumePendingSoundscapes() {
      const wanted = soundscapesWanted;
      soundscapesWanted = false;
      return wanted;
    },
    minimize: (_, { page }) => windows.of(page)?.minimize(),
    maximizeToggle(_, { page }) {
      const window = windows.of(page);
      if (window?.maximized) window.unmaximize();
      else window?.maximize();
    },
    close: (_, { page }) => windows.of(page)?.close(),
    isMaximized: (_, { page }) => windows.of(page)?.maximized ?? false,
    isShown(_, { page }) {
      const window = windows.of(page);
      return window ? isShown(window) : true;
    },
  };
}
