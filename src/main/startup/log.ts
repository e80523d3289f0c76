import { readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Level, type Logs, STARTUP_LOG } from '../logs';
import { problemOf } from '../problems';
import { scrubText } from '../scrub';

/** Logs the steps of the program's opening, and every rescue of a window or page. Never fails a caller. */
export interface StartupLog {
  begin(header: string): void;
  stage(name: string, detail?: string): void;
  note(level: Level, message: string): void;
  error(where: string, error: unknown): void;
  lastStage(): string;
  /** One listener; a later call replaces it. */
  onStage(listener: (name: string) => void): void;
}

const TRIM_ABOVE_BYTES = 32_000;
const KEEP_CHARACTERS = 16_000;

export function createStartupLog({ logs, dataFolder }: { logs: Logs; dataFolder: string }): StartupLog {
  let lastStage = 'launch';
  let listener: (name: string) => void = () => {};

  const note = (level: Level, message: string, detail = ''): void =>
    logs.to(STARTUP_LOG, level, `${message} +${Math.round(performance.now())}ms${detail && ` ${detail}`}`);

  return {
    begin(header) {
      trimFile(join(dataFolder, STARTUP_LOG));
      lastStage = 'launch';
      logs.to(STARTUP_LOG, 'info', `--- launch ${header}`);
    },
    stage(name, detail) {
      lastStage = name;
      try {
        listener(name);
      } catch {
        // a listener must not stop the start
      }
      note('info', name, detail);
    },
    note: (level, message) => note(level, message),
    error: (where, error) => note('error', `${where} failed: ${describeError(error)}`),
    lastStage: () => lastStage,
    onStage(next) {
      listener = next;
    },
  };
}

function trimFile(path: string): void {
  try {
    if (statSync(path).size > TRIM_ABOVE_BYTES) writeFileSync(path, endOf(readFileSync(path, 'utf8')));
  } catch {
    // there is no log yet, or it stays as long as it is
  }
}

/** The end of a long text, beginning with a whole line. */
function endOf(text: string): string {
  if (text.length <= KEEP_CHARACTERS) return text;
  const tail = text.slice(-KEEP_CHARACTERS);
  return tail.slice(tail.indexOf('\n') + 1);
}

/** One short line without anything that names a person or opens an account. */
export function describeError(error: unknown): string {
  const { name, message } = problemOf(error, false);
  const line = `${name || 'Error'}: ${message}`.replace(/\s+/g, ' ').trim();
  return scrubText(line).trim().slice(0, 240);
}
