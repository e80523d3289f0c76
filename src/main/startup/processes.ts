import { execFile } from 'node:child_process';
import { basename } from 'node:path';
import { promisify } from 'node:util';
import { isNumber, list, record, text } from '../../shared/read';

export interface ProcessEntry {
  pid: number;
  /** Path of the executable; empty when the system does not tell. */
  exe: string;
  /** The command line. */
  cmd: string;
}

const run = promisify(execFile);

/** By itself PowerShell answers in the console's code page, which lacks most letters. */
const IN_UTF8 = '[Console]::OutputEncoding = [Text.UTF8Encoding]::new()';

/** Every process, on Windows only those of this executable. Empty when the system does not tell. */
export async function listProcesses(executable: string): Promise<ProcessEntry[]> {
  try {
    if (process.platform !== 'win32') {
      const { stdout } = await run('ps', ['-A', '-o', 'pid=,command='], { timeout: 5_000, maxBuffer: 2 ** 26 });
      return parsePs(stdout, executable);
    }
    const name = basename(executable).replaceAll("'", "''");
    const query = `${IN_UTF8}; Get-CimInstance Win32_Process -Filter "Name='${name}'"`;
    const command = `${query} | Select-Object ProcessId,ExecutablePath,CommandLine | ConvertTo-Json -Compress`;
    const options = { timeout: 10_000, windowsHide: true };
    const { stdout } = await run('powershell.exe', ['-NoProfile', '-NonInteractive', '-Command', command], options);
    return parseWindowsList(stdout);
  } catch {
    return [];
  }
}

export const parsePs = (output: string, executable: string): ProcessEntry[] =>
  list(output.split('\n'), (line) => {
    const [, pid, cmd] = /^\s*(\d+)\s+(.*)$/.exec(text(line)) ?? [];
    if (!pid || !cmd) return undefined;
    // A path may hold blanks; only the own one is known.
    const exe = `${cmd} `.startsWith(`${executable} `) ? executable : (cmd.split(/\s/, 1)[0] ?? '');
    return { pid: Number(pid), cmd, exe };
  });

/** A single process comes without a list around it. */
export function parseWindowsList(output: string): ProcessEntry[] {
  return list([JSON.parse(output)].flat(), (entry) => {
    const { ProcessId: pid, ExecutablePath, CommandLine } = record(entry);
    return isNumber(pid) ? { pid, exe: text(ExecutablePath), cmd: text(CommandLine) } : undefined;
  });
}

/** How long a process may take to end by itself, and to be gone once it was forced to. */
const PATIENCE_MS = 4_000;
const FORCED_MS = 2_000;

/** Asks a process to end and forces one that does not. True when it is gone. */
export async function endProcess(pid: number): Promise<boolean> {
  for (const [signal, patience] of [['SIGTERM', PATIENCE_MS] as const, ['SIGKILL', FORCED_MS] as const]) {
    try {
      process.kill(pid, signal);
    } catch {
      return isGone(pid);
    }
    for (const deadline = Date.now() + patience; Date.now() < deadline; ) {
      if (isGone(pid)) return true;
      await new Promise((resolve) => setTimeout(resolve, 200));
    }
  }
  return isGone(pid);
}

function isGone(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return false;
  } catch (error) {
    // Another user's process is there too.
    return (error as NodeJS.ErrnoException).code === 'ESRCH';
  }
}
