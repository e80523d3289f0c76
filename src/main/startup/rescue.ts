import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isNumber, record, text } from '../../shared/read';
import type { ShellApp } from '../../shell/contract';
import { NO_GPU, relaunchArgs, SAFE_START } from './flags';
import { parseGuard, type StartupGuardState } from './guard';
import { SILENCE_MS, STUCK_FILE } from './hangWatch';
import type { StartupLog } from './log';
import { endProcess, listProcesses, type ProcessEntry } from './processes';

/** A lock that is answered so late has a holder that hangs, or is busier than it should ever be. */
const HUNG_LOCK_MS = 12_000;
/** A younger holder may still be starting. */
const MIN_AGE_MS = 30_000;

/** The mark that the watch of a hanging instance has left. */
export interface StuckMark {
  pid: number;
  /** When the silence began. */
  since: number;
  stage: string;
}

interface Rescue {
  app: Pick<ShellApp, 'args' | 'command' | 'dataFolder' | 'exit' | 'relaunch'>;
  log: Pick<StartupLog, 'note'>;
  lockWaitMs: number;
}

/**
 * For a launch that did not get the lock: when the instance that holds it is stuck, ends that one and starts the program
 * again, safely. False when this launch is to hand over as usual.
 */
export async function rescueStuckInstance({ app, log, lockWaitMs }: Rescue): Promise<boolean> {
  const read = (file: string) => {
    try {
      return readFileSync(join(app.dataFolder, file), 'utf8');
    } catch {
      return null;
    }
  };
  const guard = parseGuard(read('startup-guard.json'));
  const stuck = markOf(guard, parseStuck(read(STUCK_FILE)));
  const now = Date.now();
  if (!stuck && !isHung(guard, lockWaitMs, now)) return false;

  const reason = stuck
    ? `has not answered for ${Math.round((now - stuck.since) / 1000)}s (stuck at "${stuck.stage}")`
    : `did not answer the lock for ${lockWaitMs}ms`;
  const [executable = ''] = app.command;
  const targets = rescueTargets(stuck?.pid ?? guard?.pid ?? null, await listProcesses(executable), app.command);
  if (targets.length === 0) {
    log.note('warn', `lock: the running Tovrin ${reason}, and it could not be found to end it`);
    return false;
  }
  let ended = 0;
  for (const pid of targets) if (await endProcess(pid)) ended += 1;
  const outcome = `ended it (${ended} of ${targets.length}) and starting again safely`;
  log.note('warn', `lock: the running Tovrin ${reason}; ${outcome}`);
  if (ended < targets.length) return false;

  app.relaunch(relaunchArgs(app.args, guard && guard.gpuDeaths > 0 ? [SAFE_START, NO_GPU] : [SAFE_START]));
  app.exit(0);
  return true;
}

export function parseStuck(stored: string | null): StuckMark | null {
  try {
    const { pid, since, stage } = record(JSON.parse(stored ?? ''));
    if (!isNumber(pid) || pid < 1 || !isNumber(since)) return null;
    return { pid: Math.floor(pid), since, stage: text(stage, '?').slice(0, 80) };
  } catch {
    return null;
  }
}

/** The mark, when the running instance has left it. An earlier one's process may long be another program's. */
export function markOf(guard: StartupGuardState | null, mark: StuckMark | null): StuckMark | null {
  // It is written only when the silence has lasted a while.
  return guard && mark?.pid === guard.pid && mark.since + SILENCE_MS >= guard.startedAt ? mark : null;
}

export const isHung = (guard: StartupGuardState | null, lockWaitMs: number, now: number): boolean =>
  lockWaitMs >= HUNG_LOCK_MS && (!guard || now - guard.startedAt >= MIN_AGE_MS);

/**
 * The processes to end: the recorded one, if it is this program's. Without a record, all main processes of an
 * executable that runs nothing but this program; one that also runs other scripts proves nothing.
 */
export function rescueTargets(
  recorded: number | null,
  processes: readonly ProcessEntry[],
  [executable = '', script]: readonly string[],
  { own, windows } = { own: process.pid, windows: process.platform === 'win32' },
): number[] {
  const plain = (path: string) => (windows ? path.toLowerCase() : path);
  const mains = processes
    .filter(({ pid, exe }) => pid > 0 && pid !== own && plain(exe) === plain(executable))
    // The others are the page engine's.
    .filter(({ cmd }) => !/(^|\s)--type=/.test(cmd) && (!script || cmd.includes(script)))
    .map(({ pid }) => pid);
  if (recorded !== null && mains.includes(recorded)) return [recorded];
  return script ? [] : mains;
}
