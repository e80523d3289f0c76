import { join } from 'node:path';
import {
  clampBlockSeconds,
  DEFAULT_MAX_BLOCK_MINUTES,
  sanitizeMaxBlockMinutes,
} from '../../shared/progression/blockCap';
import { record } from '../../shared/read';
import type { ShellApp } from '../../shell/contract';
import { plainFile } from '../storage/plainFile';

/** How long a focus block can count, as the service last told this installation. */
export interface FocusCap {
  /** Whole minutes. */
  maxBlockMinutes(): number;
  /** False while the service has named no length; then the usual one is in force. */
  maxBlockKnown(): boolean;
  clampFocusBlock(seconds: number): number;
  noteServerFocusCap(minutes: unknown): void;
}

export function createFocusCap(app: Pick<ShellApp, 'dataFolder'>): FocusCap {
  const file = plainFile(join(app.dataFolder, 'focus-cap.json'), (stored) => ({
    maxBlockMinutes: sanitizeMaxBlockMinutes(record(stored).maxBlockMinutes),
  }));
  let read: number | null | undefined;
  const known = (): number | null => {
    if (read === undefined) read = file.read().maxBlockMinutes;
    return read;
  };
  return {
    maxBlockMinutes: () => known() ?? DEFAULT_MAX_BLOCK_MINUTES,
    maxBlockKnown: () => known() !== null,
    clampFocusBlock: (seconds) => clampBlockSeconds(seconds, known()),
    noteServerFocusCap(minutes) {
      const maxBlockMinutes = sanitizeMaxBlockMinutes(minutes);
      if (maxBlockMinutes === null || maxBlockMinutes === known()) return;
      read = maxBlockMinutes;
      file.write({ maxBlockMinutes });
    },
  };
}
