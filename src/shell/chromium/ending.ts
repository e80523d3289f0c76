import { spawn } from 'node:child_process';
import { setTimeout as wait } from 'node:timers/promises';
import { listeners } from '../../lib/listeners';
import type { ShellApp } from '../contract';
import type { PageWindow } from './pageWindow';

/** Longer than a page takes to say its last words; one that hangs does not stop the end. */
const LAST_WORDS_MS = 2000;

export interface Ending extends Pick<ShellApp, 'quit' | 'exit' | 'relaunch' | 'onBeforeQuit' | 'onQuit'> {
  /** The end is decided: nobody can hold it any more. */
  readonly decided: boolean;
}

interface EndingParts {
  windows(): PageWindow[];
  /** Resolves when nothing more can come from pages that have closed. */
  quiet(): Promise<void>;
  closeBrowser(): Promise<void>;
}

export function createEnding({ windows, quiet, closeBrowser }: EndingParts): Ending {
  const beforeQuit = listeners<[{ hold(): void }]>();
  const last = listeners();
  let decided = false;

  async function quit() {
    if (decided) return;
    let held = false;
    beforeQuit.call({
      hold() {
        held = true;
      },
    });
    if (held) return;
    const open = windows();
    for (const window of open) window.close();
    if (open.some((window) => !window.destroyed)) return;
    decided = true;
    await Promise.race([Promise.all(open.map((window) => window.ended)).then(quiet), wait(LAST_WORDS_MS)]);
    last.call();
    await closeBrowser();
    process.exit();
  }

  return {
    get decided() {
      return decided;
    },
    // The caller may still be in the middle of closing a window.
    quit: () => void setImmediate(quit),
    exit: (code) => process.exit(code),
    relaunch(args) {
      const [node, script] = process.argv as [string, string];
      process.once('exit', () =>
        spawn(node, [...process.execArgv, script, ...args], { detached: true, stdio: 'inherit' }),
      );
    },
    onBeforeQuit: beforeQuit.add,
    onQuit: last.add,
  };
}
