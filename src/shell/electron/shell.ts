import { release } from 'node:os';
import { join } from 'node:path';
import { app, type BrowserWindow, Menu, safeStorage, screen } from 'electron';
import type { BuildFacts, Shell, ShellPage, ShellWindow } from '../contract';
import { createApp } from './app';
import { createDialogs } from './dialogs';
import { buildMenu } from './menu';
import { createMessages } from './messages';
import { createNotifications } from './notifications';
import { createPage } from './page';
import { servePages } from './pages';
import { createPower } from './power';
import { debugPort } from './run';
import { system } from './system';
import { tray } from './tray';
import { createUpdates } from './updates';
import { createNativeWindow, wrapWindow } from './window';

const DISPLAY_CHANGES = ['display-added', 'display-removed', 'display-metrics-changed'];

/** The desktop as Electron gives it; made once, before the system is ready. */
export async function createShell(): Promise<Shell> {
  if (debugPort) app.commandLine.appendSwitch('remote-debugging-port', debugPort);

  const ready = servePages();
  const natives = new Map<ShellWindow, BrowserWindow>();
  const withBridge = new Map<number, ShellPage>();
  const shellApp = createApp(ready);
  const power = createPower();

  return {
    build: {
      packaged: app.isPackaged,
      appStore: process.mas === true,
      version: app.getVersion(),
      platform: process.platform as BuildFacts['platform'],
      release: release(),
    },
    app: shellApp,
    windows: {
      open(options) {
        const native = createNativeWindow(options);
        const page = createPage(native.webContents, options.content);
        const window = wrapWindow(native, page, options);
        natives.set(window, native);
        if ('query' in options.content) withBridge.set(page.id, page);
        window.onClosed(() => natives.delete(window));
        page.onDestroyed(() => withBridge.delete(page.id));
        return window;
      },
    },
    displays: {
      all: () => screen.getAllDisplays().map(({ workArea }) => workArea),
      primary: () => screen.getPrimaryDisplay().workArea,
      onChange(listener) {
        const events: NodeJS.EventEmitter = screen;
        for (const change of DISPLAY_CHANGES) events.on(change, listener);
        return () => {
          for (const change of DISPLAY_CHANGES) events.off(change, listener);
        };
      },
    },
    messages: createMessages(withBridge),
    tray,
    menu: { set: (items) => Menu.setApplicationMenu(items && buildMenu(items)) },
    dialogs: createDialogs((owner) => owner && natives.get(owner)),
    notifications: createNotifications(join(shellApp.resources, 'icon.png')),
    power,
    secrets: {
      available: () => safeStorage.isEncryptionAvailable(),
      encrypt: (text) => safeStorage.encryptString(text),
      decrypt: (bytes) => safeStorage.decryptString(Buffer.from(bytes)),
    },
    system,
    updates: await createUpdates(power),
  };
}
