import { finite, isRecord, type Json } from '../../shared/read';
import type { StartFlags } from './flags';

/** How one run went, told to the next: kept in `startup-guard.json`. */
export interface StartupGuardState {
  v: 1;
  startedAt: number;
  readyAt: number | null;
  cleanExit: boolean;
  gpuDeaths: number;
  noGpu: boolean;
  safe: boolean;
  relaunchedAt: number | null;
  pid: number | null;
  /** How the next run is to start, where the program cannot hand itself flags. */
  next?: Remedies;
}

type Remedies = Pick<StartFlags, 'safe' | 'noGpu'>;

export interface StartupGuard {
  /** Reads how the run before went, decides on this one and begins its record. */
  begin(flags: Remedies & { pid: number }): {
    prev: StartupGuardState | null;
    gpuOff: boolean;
    autoGpuOff: boolean;
    safe: boolean;
    autoSafe: boolean;
  };
  /** The main page is ready: the start was good. */
  noteReady(): void;
  noteGpuDeath(): void;
  noteCleanExit(): void;
  markRelaunch(next?: Remedies): void;
  /** False within ten minutes of the last relaunch, in this run or the one before. */
  mayRelaunch(): boolean;
  gpuDeaths(): number;
  state(): StartupGuardState;
}

interface GuardFile {
  /** The file's text; null or a failure when there is none. */
  read(): string | null;
  write(text: string): void;
  now(): number;
}

const RELAUNCH_COOLDOWN_MS = 600_000;

export function createStartupGuard({ read, write, now }: GuardFile): StartupGuard {
  let state: StartupGuardState = {
    v: 1,
    startedAt: now(),
    readyAt: null,
    cleanExit: false,
    gpuDeaths: 0,
    noGpu: false,
    safe: false,
    relaunchedAt: null,
    pid: null,
  };

  const change = (changes: Partial<StartupGuardState>): void => {
    state = { ...state, ...changes };
    try {
      write(JSON.stringify(state));
    } catch {
      // in force for this run; the next one starts as usual
    }
  };

  const readBefore = (): StartupGuardState | null => {
    try {
      return parseGuard(read());
    } catch {
      return null;
    }
  };

  return {
    begin(flags) {
      const prev = readBefore();
      // Neither is decided twice in a row: a remedy that did not help is not tried again at once.
      const autoGpuOff = prev !== null && !prev.cleanExit && prev.gpuDeaths > 0 && !prev.noGpu;
      const autoSafe = prev !== null && prev.startedAt > 0 && !prev.cleanExit && prev.readyAt === null && !prev.safe;
      const gpuOff = flags.noGpu || prev?.next?.noGpu || autoGpuOff;
      const safe = flags.safe || prev?.next?.safe || autoSafe;
      change({
        startedAt: now(),
        readyAt: null,
        cleanExit: false,
        gpuDeaths: 0,
        noGpu: gpuOff,
        safe,
        relaunchedAt: prev?.relaunchedAt ?? null,
        pid: flags.pid,
      });
      return { prev, gpuOff, autoGpuOff, safe, autoSafe };
    },
    noteReady() {
      if (state.readyAt === null) change({ readyAt: now() });
    },
    noteGpuDeath: () => change({ gpuDeaths: state.gpuDeaths + 1 }),
    noteCleanExit: () => change({ cleanExit: true }),
    markRelaunch: (next) => change({ relaunchedAt: now(), cleanExit: true, next }),
    mayRelaunch: () => canRelaunch(state.relaunchedAt, now()),
    gpuDeaths: () => state.gpuDeaths,
    state: () => state,
  };
}

/** A relaunch that lies in the future was noted before the clock was set back: it does not count. */
const canRelaunch = (relaunchedAt: number | null, now: number): boolean =>
  relaunchedAt === null || now - relaunchedAt >= RELAUNCH_COOLDOWN_MS || now < relaunchedAt;

export function parseGuard(text: string | null): StartupGuardState | null {
  const stored = parse(text);
  if (!stored) return null;
  const pid = Math.floor(finite(stored.pid, 0));
  return {
    v: 1,
    startedAt: finite(stored.startedAt, 0),
    readyAt: finite(stored.readyAt, null),
    // A file that does not say counts as a clean exit, so that it never makes a start safe by itself.
    cleanExit: stored.cleanExit !== false,
    gpuDeaths: Math.max(0, Math.floor(finite(stored.gpuDeaths, 0))),
    noGpu: stored.noGpu === true,
    safe: stored.safe === true,
    relaunchedAt: finite(stored.relaunchedAt, null),
    pid: pid > 0 ? pid : null,
    ...(isRecord(stored.next) && { next: { safe: stored.next.safe === true, noGpu: stored.next.noGpu === true } }),
  };
}

function parse(text: string | null): Json | null {
  try {
    const value: unknown = JSON.parse(text ?? '');
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}
