import type { Level } from '../logs';

/** What the program did while opening, and whenever a window or page needed rescuing. */
export interface StartupLog {
  begin(header: string): void;
  stage(name: string, detail?: string): void;
  note(level: Level, message: string): void;
  error(where: string, error: unknown): void;
  lastStage(): string;
  /** One listener; a later call replaces it. */
  onStage(listener: (name: string) => void): void;
}
