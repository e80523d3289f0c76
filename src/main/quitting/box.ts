import type { Shell, ShellWindow } from '../../shell/contract';
import type { HangWatch } from '../startup/hangWatch';
import type { MainWindow } from '../windows/mainWindow';

export interface BoxParts {
  shell: Pick<Shell, 'dialogs'>;
  main: Pick<MainWindow, 'bringForward'>;
  hangWatch: Pick<HangWatch, 'hold'>;
}

interface Warning {
  title: string;
  detail: string;
  buttons: string[];
  /** The button that changes nothing. */
  safe: number;
}

/** The system's own box before the end of the program. Answers the button. */
export async function warn(
  { shell, main, hangWatch }: BoxParts,
  { title, detail, buttons, safe }: Warning,
  window?: ShellWindow,
): Promise<number> {
  main.bringForward();
  hangWatch.hold(true);
  return shell.dialogs
    .ask({ kind: 'warning', title, message: title, detail, buttons, default: safe, cancel: safe }, window)
    .catch(() => safe)
    .finally(() => hangWatch.hold(false));
}
