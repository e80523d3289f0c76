/*
 * Opens and saves plan files through the bridge and turns the outcomes into sentences for the
 * user. Under a test profile a script can queue an answer beforehand, and the next pick or save
 * takes it instead of calling the bridge. The describing functions only map outcomes to text, so
 * callers decide where to show it.
 */
import type { PlanOpened, PlanSaved } from '../../../../bridge/plan';
import type { Translate } from '../../../../i18n/translate';
import { mb } from '../../../../shared/plan/extract';
import type { ToastType } from '../kit/toasts';

/** Scripts of a test profile answer for the user, so that no dialog opens. Each answer counts once. */
const queued: { open?: QueuedFile; save?: QueuedSave; saved?: string } = {};

interface QueuedFile {
  raw?: string;
  name?: string;
  cancel?: boolean;
}
interface QueuedSave {
  path?: string;
  cancel?: boolean;
  unwritable?: boolean;
}

declare global {
  interface Window {
    __tovrinPlanQa?: {
      supply(file: QueuedFile): void;
      supplySave(result: QueuedSave): void;
      /** The text that the last save answered so would have written. */
      saved(): string | undefined;
    };
  }
}

// Looked at once, when the module loads, so the flag has to be set before then.
if (window.__tovrinQa) {
  window.__tovrinPlanQa = {
    supply: (file) => {
      queued.open = file;
    },
    supplySave: (result) => {
      queued.save = result;
    },
    saved: () => queued.saved,
  };
}

/** A dialog that cannot be shown was not answered. */
export async function pickPlanFile(): Promise<PlanOpened> {
  // Taken and cleared before anything else, so the next pick reaches the real dialog unless
  // another answer is supplied.
  const { open: file } = queued;
  queued.open = undefined;
  if (!file) return window.api.plan.open().catch(() => ({ kind: 'cancelled' }));
  // Only a missing `raw` counts as cancelled; an empty string is still a file with empty text.
  if (file.cancel || typeof file.raw !== 'string') return { kind: 'cancelled' };
  return { kind: 'file', raw: file.raw, name: file.name ?? 'plan.json' };
}

export async function savePlanFile(text: string): Promise<PlanSaved> {
  const { save: answer } = queued;
  queued.save = undefined;
  if (!answer) return window.api.plan.save(text).catch(() => ({ kind: 'cancelled' }));
  // Kept before the outcome is looked at, so `saved()` also returns the text of a save answered
  // with `cancel` or `unwritable`.
  queued.saved = text;
  if (answer.cancel) return { kind: 'cancelled' };
  const { path = 'C:\\qa\\tovrin-plan.json' } = answer;
  // Splits at both kinds of slash: the default path gives "tovrin-plan.json". A path that ends in
  // a slash gives an empty last part, hence the fallback.
  const name = path.split(/[\\/]/).at(-1) || 'tovrin-plan.json';
  return answer.unwritable ? { kind: 'unwritable', name } : { kind: 'saved', path, name };
}

export type PickedFile =
  { kind: 'cancelled' } | { kind: 'note'; text: string } | { kind: 'file'; raw: string; name: string };

export function describePickedFile(opened: PlanOpened, t: Translate): PickedFile {
  switch (opened.kind) {
    case 'too-large': {
      const { name, size, limit } = opened;
      return { kind: 'note', text: t('plan.open.tooLarge', { name, size: mb(size), limit: mb(limit) }) };
    }
    case 'unreadable':
      return { kind: 'note', text: t('plan.open.unreadable', { name: opened.name }) };
    default:
      // Cancelled and read files already have the shape of a `PickedFile` and pass through.
      return opened;
  }
}

/** Undefined when the user has saved nothing. */
export function describeSavedPlan(
  saved: PlanSaved,
  historyFailed: boolean,
  t: Translate,
): { text: string; type: ToastType } | undefined {
  switch (saved.kind) {
    case 'cancelled':
      return undefined;
    case 'unwritable':
      return { type: 'error', text: t('plan.export.failed', { name: saved.name }) };
    default: {
      const { path } = saved;
      // The file is written either way; a failed history only turns the success into a warning.
      return historyFailed
        ? { type: 'warning', text: t('plan.export.savedNoHistory', { path }) }
        : { type: 'success', text: t('plan.export.saved', { path }) };
    }
  }
}
