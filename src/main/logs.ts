import { appendFileSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export type Level = 'info' | 'warn' | 'error';

/** Plain text files in the data folder that survive a crash and can be read by hand. Logging never fails a caller. */
export interface Logs {
  /** Appends one line to the file of that name. */
  to(file: string, level: Level, message: string): void;
}

export const STARTUP_LOG = 'startup.log';

const MAX_BYTES = 64_000;

export const logLine = (level: Level, message: string): string => `${new Date().toISOString()} [${level}] ${message}\n`;

export function createLogs({ dataFolder }: { dataFolder: string }): Logs {
  return {
    to(file, level, message) {
      const path = join(dataFolder, file);
      try {
        if (statSync(path).size > MAX_BYTES) writeFileSync(path, '');
      } catch {
        // there is no such log yet
      }
      try {
        mkdirSync(dataFolder, { recursive: true });
        appendFileSync(path, logLine(level, message));
      } catch {
        // the line is lost
      }
    },
  };
}

/** Something of the user's was asked for while the system could not yet open it. */
export const notePreReady = (logs: Logs, what: string): void =>
  logs.to(STARTUP_LOG, 'warn', `read before the app was ready: ${what}`);
