export type Level = 'info' | 'warn' | 'error';

/** Plain text files in the data folder that survive a crash and can be read by hand. Logging never fails a caller. */
export interface Logs {
  /** Appends one line to the file of that name. */
  to(file: string, level: Level, message: string): void;
}

export const STARTUP_LOG = 'startup.log';

export const logLine = (level: Level, message: string): string => `${new Date().toISOString()} [${level}] ${message}\n`;
