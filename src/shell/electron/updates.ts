import { app, autoUpdater as system } from 'electron';
import type { ProgressInfo } from 'electron-updater';
import { type Listeners, listeners } from '../../lib/listeners';
import type { Updates } from '../contract';

const mac = process.platform === 'darwin';

/** Null where the program is not installed, or where a store keeps it up to date. */
export async function createUpdates(): Promise<Updates | null> {
  if (!app.isPackaged || process.mas) return null;
  const { autoUpdater: client, BaseUpdater } = await import('electron-updater');
  let installOnQuit = false;
  let downloaded = false;

  const beforeQuit = listeners();
  system.on('before-quit-for-update', beforeQuit.call);

  const log: Listeners<['info' | 'warn' | 'error', string]> = listeners();
  client.logger = {
    info: (message) => log.call('info', String(message)),
    warn: (message) => log.call('warn', String(message)),
    error: (message) => log.call('error', String(message)),
  };

  client.autoDownload = false;
  // The client would only do so when asked before the download.
  client.autoInstallOnAppQuit = false;
  app.on('will-quit', () =>
    app.on('quit', (_event, exitCode) => {
      if (installOnQuit && downloaded && exitCode === 0 && client instanceof BaseUpdater) client.install(true);
    }),
  );

  return {
    async check() {
      const found = await client.checkForUpdates();
      return found?.isUpdateAvailable ? { version: found.updateInfo.version } : null;
    },
    async download(onProgress) {
      const tell = ({ percent }: ProgressInfo) => onProgress(percent);
      client.on('download-progress', tell);
      try {
        await client.downloadUpdate();
        downloaded = true;
      } finally {
        client.off('download-progress', tell);
      }
    },
    installAndRestart: () => client.quitAndInstall(),
    setInstallOnQuit(on) {
      installOnQuit = on;
      if (!mac) return;
      // macOS installs at the next quit whatever it was handed, and what it has it keeps.
      const handedOver = downloaded && client.autoInstallOnAppQuit;
      if (on && downloaded && !handedOver) system.checkForUpdates();
      client.autoInstallOnAppQuit = on || handedOver;
    },
    onBeforeQuitForUpdate: beforeQuit.add,
    onLog: log.add,
  };
}
