import type { Shell, Updates } from '../shell/contract';
import { createLossQuestion, type LossParts } from './quitting/loss';
import { createQuitQuestion, type Intent, type QuestionParts, type QuitQuestion } from './quitting/question';
import { NO_GPU, relaunchArgs, SAFE_START, startFlags } from './startup/flags';
import type { StartupGuard } from './startup/guard';
import type { StartupLog } from './startup/log';
import type { PomodoroEngine } from './timer/engine';

/**
 * How the program ends: by closing, quitting, updating, with the system, or to start again. Once `quitting` is true it
 * stays so: code that would hide, ask, recover or rebuild looks there first.
 */
export interface Ending {
  readonly quitting: boolean;
  markQuitting(): void;
  /** Whether the user has just agreed to this close; it counts once. */
  takeConfirmed(): boolean;
  /**
   * Asks the user when closing the window would cut a running focus short, or lose what could not be saved; true when the
   * question is out.
   */
  asksFirst(): boolean;
  /**
   * Quits and installs the downloaded update; asks first when a focus is running. Where that cannot be done all goes on, and
   * `failed` hears why.
   */
  installUpdate(failed: (error: unknown) => void): void;
  /**
   * Ends this process at once and starts the program again with these of its own flags. In the store's build that start is
   * left to the user.
   */
  relaunchWith(flags: readonly string[], reason: string): void;
  /** Starts again without backgrounds, music and stories, and without graphics acceleration after graphics trouble. */
  startSafely(): void;
  handlers: QuitQuestion['handlers'];
}

/**
 * Messages that the service must still get: that others no longer go by what they were told of the user here, and that
 * somebody has signed out.
 */
export interface LastWords {
  pending(): boolean;
  say(): Promise<void>;
}

interface EndingParts extends QuestionParts, LossParts {
  shell: Pick<Shell, 'app' | 'build' | 'dialogs' | 'power' | 'updates'>;
  guard: Pick<StartupGuard, 'markRelaunch' | 'gpuDeaths'>;
  log: Pick<StartupLog, 'note'>;
  engine: Pick<PomodoroEngine, 'snapshot' | 'cancel'>;
  lastWords: LastWords;
  /** How often the graphics process died in the run before. */
  earlierGpuDeaths: number;
}

/** How long after its announcement the system's end is still under way. */
const SHUTDOWN_MS = 60_000;
/** So long quitting waits for what the service must still hear. */
const WORDS_MS = 1_200;

export function createEnding(parts: EndingParts): Ending {
  const { shell, guard, log, engine, lastWords, windows } = parts;
  const { app, build, power, updates } = shell;
  const question = createQuitQuestion(parts);
  const asksToLose = createLossQuestion(parts);
  let quitting = false;
  let closeConfirmed = false;
  let speaking = false;
  let spoken = false;
  let shutdownAt = Number.NEGATIVE_INFINITY;

  const markQuitting = () => {
    quitting = true;
  };

  const focusRuns = () => {
    const { kind, isRunning } = engine.snapshot();
    return kind === 'focus' && isRunning;
  };
  /**
   * True when the question is out; `agreed` then runs when the user agrees. A focus that they were not asked about, as one
   * that is paused, counts at the next start.
   */
  function asks(intent: Intent, agreed: () => void): boolean {
    const givenUp = () => {
      // An update may still fail.
      if (intent !== 'update') engine.cancel();
      agreed();
    };
    return (focusRuns() && question.ask(intent, () => asksToLose(givenUp) || givenUp())) || asksToLose(agreed);
  }

  async function sayLastWords() {
    if (!lastWords.pending()) return;
    speaking = true;
    let late: ReturnType<typeof setTimeout> | undefined;
    const patience = new Promise<void>((resolve) => {
      late = setTimeout(resolve, WORDS_MS);
    });
    await Promise.race([lastWords.say().catch(() => {}), patience]);
    clearTimeout(late);
    speaking = false;
  }

  let updating = false;
  /** One step at a time, however often the user asks for it. */
  async function updateStep(step: () => Promise<void>, failed: (error: unknown) => void) {
    if (updating) return;
    updating = true;
    await step().catch(failed);
    updating = false;
  }

  async function installUpdate(client: Updates, failed: (error: unknown) => void) {
    const install = () =>
      updateStep(async () => {
        await sayLastWords();
        await client.installAndRestart();
      }, failed);
    let free = false;
    await updateStep(async () => {
      await client.prepareInstall();
      // Asked only now: it can be done, and a focus may have begun meanwhile.
      free = !asks('update', install);
    }, failed);
    if (free) await install();
  }

  power.onShutdown(() => {
    shutdownAt = performance.now();
  });
  updates?.onBeforeQuitForUpdate(() => {
    // Only now is it certain that the program ends.
    if (focusRuns()) engine.cancel();
    markQuitting();
    // The installer waits already, and all was said before it began.
    spoken = true;
  });
  app.onBeforeQuit((quit) => {
    // The system does not wait.
    const hurried = performance.now() - shutdownAt < SHUTDOWN_MS;
    const quitNow = () => {
      markQuitting();
      app.quit();
    };
    if (!hurried && !quitting && asks('quit', quitNow)) return quit.hold();
    markQuitting();
    if (hurried) return void sayLastWords();
    if (speaking) {
      quit.hold();
    } else if (!spoken && lastWords.pending()) {
      quit.hold();
      void sayLastWords().then(() => {
        // What the service has not heard by now holds the end up no longer.
        spoken = true;
        app.quit();
      });
    }
  });

  const relaunchWith = (flags: readonly string[], reason: string) => {
    log.note('warn', `restarting Tovrin (${reason})`);
    markQuitting();
    if (build.appStore) {
      // Apple's sandbox lets no program start itself.
      guard.markRelaunch(startFlags(flags));
    } else {
      guard.markRelaunch();
      app.relaunch(relaunchArgs(app.args, flags));
    }
    app.exit(0);
  };

  return {
    get quitting() {
      return quitting;
    },
    markQuitting,
    takeConfirmed() {
      const confirmed = closeConfirmed;
      closeConfirmed = false;
      return confirmed;
    },
    asksFirst: () =>
      asks('close', () => {
        closeConfirmed = true;
        windows.get('main')?.close();
      }),
    installUpdate(failed) {
      if (updates) void installUpdate(updates, failed);
    },
    relaunchWith,
    startSafely() {
      if (guard.gpuDeaths() > 0 || parts.earlierGpuDeaths > 0) {
        relaunchWith([SAFE_START, NO_GPU], 'start safely, graphics acceleration off');
      } else {
        relaunchWith([SAFE_START], 'start safely');
      }
    },
    handlers: question.handlers,
  };
}
