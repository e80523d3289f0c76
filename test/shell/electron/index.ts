import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { app } from './app';
import { becomeReady } from './moment';
import { appFolder, dressProcess, manifest } from './setting';

export { app } from './app';
export { ipcMain } from './messages';
export { did } from './moment';
export { net, protocol } from './net';
export { nativeImage } from './picture';
export * from './system';
export { autoUpdater } from './updater';
export { BrowserWindow } from './window';

/** Runs the program: Electron is ready once the entry module has run to its end. */
export async function begin(): Promise<void> {
  dressProcess();
  await import(pathToFileURL(join(appFolder, manifest.main)).href);
  becomeReady();
  app.emit('ready');
}
