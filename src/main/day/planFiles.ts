import { existsSync, readFileSync, realpathSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import type { plan as area, PlanOpened, PlanSaved } from '../../bridge/plan';
import { today } from '../../shared/days';
import type { Dialogs, FileChoice, ShellWindow } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Language } from '../language';
import type { Settings } from '../settings';
import { attempt, writeAtomic } from '../storage/files';

const PLAN_FILE_MAX_BYTES = 1_048_576;

export function readPlanPath(path: string): PlanOpened {
  const name = basename(path);
  try {
    const file = statSync(path);
    if (!file.isFile()) return { kind: 'unreadable', name };
    if (file.size > PLAN_FILE_MAX_BYTES) {
      return { kind: 'too-large', name, size: file.size, limit: PLAN_FILE_MAX_BYTES };
    }
    return { kind: 'file', raw: readFileSync(path, 'utf8'), name };
  } catch {
    return { kind: 'unreadable', name };
  }
}

/** Leaves the old file whole or replaces it, wherever a second one may lie beside it for a moment. */
function replaceFile(file: string, text: string): void {
  const beside = `${file}.tmp`;
  // A sandbox may allow the chosen file alone; and what lies there already is not ours.
  if (!attempt(() => writeFileSync(beside, '', { flag: 'wx' }))) {
    writeFileSync(file, text, { flush: true });
    return;
  }
  try {
    writeAtomic(file, text);
  } finally {
    rmSync(beside, { force: true });
  }
}

export function writePlanPath(path: string, text: string): PlanSaved {
  const name = basename(path);
  // A link goes on leading to its file.
  const isSaved = attempt(() => replaceFile(existsSync(path) ? realpathSync(path) : path, text));
  return isSaved ? { kind: 'saved', path, name } : { kind: 'unwritable', name };
}

interface Parts {
  dialogs: Pick<Dialogs, 'openFile' | 'saveFile'>;
  /** Owns the dialogs. */
  window(): ShellWindow | undefined;
  mt: Language['mt'];
  settings: Pick<Settings, 'readTz'>;
}

/** Asks the user for the file of a plan, which pages then read or have written. */
export function createPlanFiles({ dialogs, window, mt, settings }: Parts): HandlersOf<typeof area> {
  const choice = (what: 'open' | 'save'): FileChoice => ({
    title: mt(`plan.${what}.dialogTitle`),
    button: mt(`plan.${what}.dialogButton`),
    filters: [{ name: mt('plan.open.dialogFilter'), extensions: ['json'] }],
  });
  /** A dialog that cannot be shown was not answered. */
  const ask = (dialog: Promise<string | null>) => dialog.catch(() => null);

  return {
    async open() {
      const path = await ask(dialogs.openFile(choice('open'), window()));
      return path ? readPlanPath(path) : { kind: 'cancelled' };
    },
    async save([contents]) {
      if (typeof contents !== 'string') return { kind: 'cancelled' };
      const name = `tovrin-plan-${today(settings.readTz())}.json`;
      const path = await ask(dialogs.saveFile({ ...choice('save'), path: name }, window()));
      return path ? writePlanPath(path, contents) : { kind: 'cancelled' };
    },
  };
}
