import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { access } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { app, autoUpdater as system } from 'electron';
import type { BaseUpdater, ProgressInfo } from 'electron-updater';
import { type Listeners, listeners } from '../../lib/listeners';
import type { Power, Updates } from '../contract';

const mac = process.platform === 'darwin';

/** Names the feed; a build that was made without one has no such file. */
const feedFile = () => join(process.resourcesPath, 'app-update.yml');

/** So long after its start the system has refused a program, and an installer still waits for this one to end. */
const STARTS_MS = 100;

/** Null where the program is not installed, has no feed, or is kept up to date by a store. */
export async function createUpdates(power: Pick<Power, 'onShutdown'>): Promise<Updates | null> {
  if (!app.isPackaged || process.mas || !existsSync(feedFile())) return null;
  const { autoUpdater: client, BaseUpdater: Installer } = await import('electron-updater');
  let installOnQuit = false;
  let downloaded = false;
  /** Where the installer lies. */
  let files: string[] = [];
  let shuttingDown = false;
  // Windows could cut the installer off while it replaces the program.
  power.onShutdown(() => {
    shuttingDown = true;
  });

  const beforeQuit = listeners();
  system.on('before-quit-for-update', beforeQuit.call);

  /** The system's own updater, on macOS: it is handed each update, and checks it before it takes it. */
  let handOver: 'none' | 'under way' | 'done' = 'none';
  system.on('checking-for-update', () => {
    handOver = 'under way';
  });
  system.on('update-downloaded', () => {
    handOver = 'done';
  });
  system.on('error', () => {
    handOver = 'none';
  });
  async function handedOver() {
    if (handOver === 'done') return;
    // Fails with the updater's next error.
    const taken = once(system, 'update-downloaded');
    if (handOver === 'none') system.checkForUpdates();
    await taken;
  }

  /** The client itself would quit before it knows whether the installer runs: the system says so a moment later. */
  async function startInstaller(installer: BaseUpdater) {
    let failure: Error | undefined;
    const fail = (error: Error) => {
      failure = error;
    };
    installer.on('error', fail);
    const started = installer.install(false, true);
    await wait(STARTS_MS);
    installer.off('error', fail);
    if (started && !failure) return;
    // It would refuse to try again.
    Object.assign(installer, { quitAndInstallCalled: false });
    throw failure ?? new Error('The installer was not started');
  }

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
      if (wanted && client instanceof Installer) client.install(true);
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
        handOver = 'none';
        files = await client.downloadUpdate();
        downloaded = true;
      } finally {
        client.off('download-progress', tell);
      }
    },
    async prepareInstall() {
      if (mac) await handedOver();
      else await Promise.all(files.map((file) => access(file)));
    },
    async installAndRestart() {
      if (shuttingDown) return;
      if (!(client instanceof Installer)) return client.quitAndInstall();
      await startInstaller(client);
      system.emit('before-quit-for-update');
      app.quit();
    },
    setInstallOnQuit(on) {
      installOnQuit = on;
      if (!mac) return;
      // macOS installs at the next quit whatever it was handed, and what it has it keeps.
      client.autoInstallOnAppQuit = on;
      if (on && downloaded && handOver === 'none') system.checkForUpdates();
    },
    onBeforeQuitForUpdate: beforeQuit.add,
    onLog: log.add,
  };
}
