import { type BrowserWindow, dialog } from 'electron';
import type { Dialogs, FileChoice, ShellWindow } from '../contract';
import { headless } from './run';

/** Nobody is there to be asked. */
const unanswered: Dialogs = {
  ask: async ({ cancel }) => cancel,
  openFile: async () => null,
  saveFile: async () => null,
};

const fileOptions = ({ title, path, button, filters }: FileChoice) => ({
  title,
  defaultPath: path,
  buttonLabel: button,
  filters,
});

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
    async openFile(choice, owner) {
      const options = { ...fileOptions(choice), properties: ['openFile' as const] };
      const window = nativeOf(owner);
      const { filePaths } = await (window ? dialog.showOpenDialog(window, options) : dialog.showOpenDialog(options));
      return filePaths[0] ?? null;
    },
    async saveFile(choice, owner) {
      const properties = ['createDirectory' as const, 'showOverwriteConfirmation' as const];
      const options = { ...fileOptions(choice), properties };
      const window = nativeOf(owner);
      const { filePath } = await (window ? dialog.showSaveDialog(window, options) : dialog.showSaveDialog(options));
      return filePath || null;
    },
  };
}
