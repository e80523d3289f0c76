import { EventEmitter } from 'node:events';
import { app } from './app';
import { acts, note, openWindows } from './moment';

let feed: { url: string; headers?: Record<string, string> } | undefined;
let hasUpdate = false;
let isBusy = false;
let refuses = false;
/** Such as a program that runs from the image it came in. */
acts.refuseUpdates = (on: boolean) => {
  refuses = on;
};
app.on('quit', () => {
  // The system's updater installs its download at the next quit, whoever asked for it.
  if (hasUpdate) console.log('installs the update');
});

/** The updater of macOS, to which the update client hands what it has downloaded. */
export const autoUpdater = Object.assign(new EventEmitter(), {
  setFeedURL(options: typeof feed) {
    feed = options;
  },
  async checkForUpdates() {
    if (!feed) throw new Error('Update URL is not set');
    if (isBusy) return void autoUpdater.emit('error', new Error('The command is disabled and cannot be executed'));
    isBusy = true;
    autoUpdater.emit('checking-for-update');
    const { url } = await (await fetch(feed.url, { headers: feed.headers })).json();
    isBusy = false;
    if (refuses) return void autoUpdater.emit('error', new Error('Cannot update while running on a read-only volume'));
    await (await fetch(url)).arrayBuffer();
    hasUpdate = true;
    autoUpdater.emit('update-downloaded');
  },
  quitAndInstall() {
    note('quitAndInstall')();
    autoUpdater.emit('before-quit-for-update');
    for (const window of [...openWindows]) window.close();
    if (openWindows.size === 0) app.quit();
  },
});
