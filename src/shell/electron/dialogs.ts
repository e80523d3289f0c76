import { type BrowserWindow, dialog } from 'electron';
import type { Dialogs, ShellWindow } from '../contract';
import { headless } from './run';

/** Nobody is there to be asked. */
const unanswered: Dialogs = {
  ask: async ({ cancel }) => cancel,
  openFile: async () => null,
  saveFile: async () => null,
};

/** `nativeOf` finds the window that owns a dialog, while it is there. */
export function createDialogs(nativeOf: (window?: ShellWindow) => BrowserWindow | undefined): Dialogs {
  if (headless) return unanswered;
  return {
    async ask({ kind, title, message, detail, buttons, default: defaultId, cancel: cancelId }, owner) {
      const options = { type: kind, title, message, detail, buttons, defaultId, cancelId, noLink: true };
      const window = nativeOf(owner);
      const { response } = await (window ? dialog.showMessageBox(window, options) : dialog.showMessageBox(options));
      return response;
    },
    async openFile({ title, path, filters }, owner) {
      const options = { title, defaultPath: path, filters, properties: ['openFile' as const] };
      const window = nativeOf(owner);
      const { filePaths } = await (window ? dialog.showOpenDialog(window, options) : dialog.showOpenDialog(options));
      return filePaths[0] ?? null;
    },
    async saveFile({ title, path, filters }, owner) {
      const options = { title, defaultPath: path, filters };
      const window = nativeOf(owner);
      const { filePath } = await (window ? dialog.showSaveDialog(window, options) : dialog.showSaveDialog(options));
      return filePath || null;
    },
  };
}
