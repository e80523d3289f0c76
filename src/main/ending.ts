import type { ShellApp } from '../shell/contract';
import { NO_GPU, relaunchArgs, SAFE_START } from './startup/flags';
import type { StartupGuard } from './startup/guard';
import type { StartupLog } from './startup/log';

/** How the program ends. Once `quitting` is true it stays so: whoever would hide, ask, recover or rebuild asks first. */
export interface Ending {
  readonly quitting: boolean;
  markQuitting(): void;
  /** Ends this process at once and starts the program again with these of its own flags. */
  relaunchWith(flags: readonly string[], reason: string): void;
  /** Starts again without backgrounds, music and stories, and without graphics acceleration after graphics trouble. */
  startSafely(): void;
}

interface EndingParts {
  app: Pick<ShellApp, 'args' | 'relaunch' | 'exit' | 'onBeforeQuit'>;
  guard: Pick<StartupGuard, 'markRelaunch' | 'gpuDeaths'>;
  log: Pick<StartupLog, 'note'>;
  /** How often the graphics process died in the run before. */
  earlierGpuDeaths: number;
}

export function createEnding({ app, guard, log, earlierGpuDeaths }: EndingParts): Ending {
  let quitting = false;
  const markQuitting = () => {
    quitting = true;
  };
  const relaunchWith = (flags: readonly string[], reason: string) => {
    log.note('warn', `restarting Tovrin (${reason})`);
    guard.markRelaunch();
    markQuitting();
    app.relaunch(relaunchArgs(app.args, flags));
    app.exit(0);
  };
  app.onBeforeQuit(markQuitting);
  return {
    get quitting() {
      return quitting;
    },
    markQuitting,
    relaunchWith,
    startSafely() {
      if (guard.gpuDeaths() > 0 || earlierGpuDeaths > 0) {
        relaunchWith([SAFE_START, NO_GPU], 'start safely, graphics acceleration off');
      } else {
        relaunchWith([SAFE_START], 'start safely');
      }
    },
  };
}
