import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { app, autoUpdater as system } from 'electron';
import type { ProgressInfo } from 'electron-updater';
import { type Listeners, listeners } from '../../lib/listeners';
import type { Power, Updates } from '../contract';

const mac = process.platform === 'darwin';

/** Names the feed; a build that was made without one has no such file. */
const feedFile = () => join(process.resourcesPath, 'app-update.yml');

/** Null where the program is not installed, has no feed, or is kept up to date by a store. */
export async function createUpdates(power: Pick<Power, 'onShutdown'>): Promise<Updates | null> {
  if (!app.isPackaged || process.mas || !existsSync(feedFile())) return null;
  const { autoUpdater: client, BaseUpdater } = await import('electron-updater');
  let installOnQuit = false;
  let downloaded = false;
  let shuttingDown = false;
  // Windows could cut the installer off while it replaces the program.
  power.onShutdown(() => {
    shuttingDown = true;
  });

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
      const wanted = installOnQuit && downloaded && exitCode === 0 && !shuttingDown;
      if (wanted && client instanceof BaseUpdater) client.install(true);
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
    installAndRestart() {
      if (!shuttingDown) client.quitAndInstall();
    },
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
