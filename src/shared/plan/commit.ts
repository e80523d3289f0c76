import type { Translate } from '../../i18n/translate';
import type { Day } from '../days';
import type { SavedLibrary } from '../tags';
import { dropsLibraryRows, type PlanPreview, validatePlan } from './check';
import type { PlanLibrary } from './format';
import type { PlanIssue } from './read';

export type PlanCommitResult =
  | { kind: 'errors'; errors: PlanIssue[]; warnings: PlanIssue[] }
  /** `refused`: nothing was written, as something would have been lost. */
  | { kind: 'failed'; refused: boolean }
  | PlanDone;

export interface PlanDone {
  kind: 'done';
  preview: PlanPreview;
  /** Projects that the library could not keep; normally none. */
  droppedProjects: number;
  droppedTags: number;
}

interface CommitParts {
  /** As it is now. */
  library: () => PlanLibrary;
  today: Day;
  t: Translate;
  /** Recurring tasks that stay when their project is archived. */
  spared?: ReadonlySet<string>;
  write: (plan: PlanLibrary) => Promise<{ projects?: SavedLibrary; tags?: SavedLibrary }>;
  /** Makes the tasks that are due today. */
  spawn: () => Promise<unknown>;
}

/** Checks a document once more and writes it, without letting anybody change the library in between. */
export async function commitPlanDocument(
  doc: unknown,
  { library, today, t, spared, write, spawn }: CommitParts,
): Promise<PlanCommitResult> {
  try {
    const live = library();
    const result = validatePlan(doc, live, today, { t, spared });
    if (!result.ok) return { kind: 'errors', errors: result.errors, warnings: result.warnings };
    if (dropsLibraryRows(live, result.plan)) return { kind: 'failed', refused: true };
    const { projects, tags } = await write(result.plan);
    // The plan is there, whatever becomes of today's tasks.
    await spawn().catch(() => undefined);
    return {
      kind: 'done',
      preview: result.preview,
      droppedProjects: projects?.dropped ?? 0,
      droppedTags: tags?.dropped ?? 0,
    };
  } catch {
    return { kind: 'failed', refused: false };
  }
}
