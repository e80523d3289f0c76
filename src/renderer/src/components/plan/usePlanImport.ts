import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { today } from '../../../../shared/days';
import { anchorIssues, arrivedKeys } from '../../../../shared/plan/anchor';
import { validatePlan } from '../../../../shared/plan/check';
import { commitPlanDocument, type PlanCommitResult, type PlanDone } from '../../../../shared/plan/commit';
import { buildDraft, draftProblems, type PlanDraft, sparedTasks, step } from '../../../../shared/plan/draft';
import { applyEdit, emitDocument, emittedKeys, type PlanEdit, rebuildDraft } from '../../../../shared/plan/emit';
import { rowsMoved } from '../../../../shared/plan/format';
import { issue, type PlanIssue } from '../../../../shared/plan/read';
import { useTovrin } from '../../store/index';
import { onScopeChange } from '../../sync/scope';
import { planRefusalText, type RunStage, type SoundPlan, useImportRun } from './useImportRun';

/** A sound plan, which the user looks through before anything is written. */
export interface PreviewStage extends Omit<SoundPlan, 'live'> {
  kind: 'preview';
  draft: PlanDraft;
  /** The reasons for which the last import was refused, as far as they belong to no row. */
  confirmIssues: readonly PlanIssue[];
  /** Why the last import could not be written. It can be tried again. */
  failure?: string;
  /** The library is not any more what the draft was made for. */
  libraryMoved: boolean;
  /** How many edits were lost when the plan was checked again. */
  recheckDropped?: number;
}

export type ImportStage = RunStage | PreviewStage | PlanDone;

const now = () => {
  const { t, tz } = useTovrin.getState();
  return { t, today: today(tz) };
};

function preview({ live, ...plan }: SoundPlan): PreviewStage {
  const draft = step(buildDraft(live, plan.result.plan, plan.parsed), live, now().t);
  return { ...plan, kind: 'preview', draft, confirmIssues: [], libraryMoved: false };
}

/** An import with a preview: edits there are written as a document again, checked again, and only then kept. */
export function usePlanImport() {
  const run = useImportRun<PreviewStage | PlanDone>(preview);
  const { stage, put } = run;
  const latest = run.now;
  const [applying, setApplying] = useState(false);
  const busy = useRef(false);

  const open = useCallback(() => (latest.current.kind === 'preview' ? latest.current : undefined), [latest]);
  /** Does nothing once the preview is closed. */
  const change = useCallback(
    (changes: Partial<PreviewStage>) => {
      const stage = open();
      if (stage) put({ ...stage, ...changes });
    },
    [open, put],
  );
  const isOpen = stage.kind === 'preview';
  useLibraryWatch(isOpen, applying, () => change({ libraryMoved: true }));
  /** The next user sees nothing of what the one before has brought. */
  const forget = useRef(() => {});
  forget.current = () => {
    run.paste('');
    // A run that is still at it will say so itself.
    if (latest.current.kind === 'busy') return;
    put(open() ? { kind: 'note', text: now().t('plan.import.otherUser') } : { kind: 'idle' });
  };
  useEffect(() => onScopeChange(() => forget.current()), []);

  const onEdit = useCallback(
    (edit: PlanEdit) => {
      const stage = open();
      if (!stage) return;
      const draft = step(applyEdit(stage.draft, edit), stage.library.read(), now().t);
      change({ draft, confirmIssues: [], failure: undefined });
    },
    [open, change],
  );

  async function recheck(): Promise<void> {
    const { library, parsed } = open() ?? {};
    if (!library) return;
    try {
      await library.load();
      const live = library.read();
      const { t, today } = now();
      const stage = open();
      if (!stage) return;
      const result = validatePlan(parsed, live, today, { t });
      if (!result.ok) {
        const { draft, loose } = anchorIssues(stage.draft, result.errors, arrivedKeys(stage.draft));
        change({ draft, confirmIssues: loose, libraryMoved: false });
        return;
      }
      const { draft, dropped } = rebuildDraft(stage.draft, { live, plan: result.plan, doc: parsed, t });
      change({
        ...{ result, draft, libraryMoved: false, confirmIssues: [], failure: undefined },
        recheckDropped: dropped || undefined,
      });
    } catch (error) {
      change({ failure: planRefusalText(error, 'plan.import.failed') });
    }
  }

  function settle(doc: object, result: PlanCommitResult): void {
    const stage = open();
    if (!stage) return;
    const { t } = now();
    switch (result.kind) {
      case 'done':
        run.paste('');
        put(result);
        break;
      case 'failed': {
        const text = t('plan.import.failed');
        if (result.refused) put({ kind: 'note', text });
        else change({ failure: text });
        break;
      }
      default: {
        const { draft, loose } = anchorIssues(stage.draft, result.errors, emittedKeys(doc));
        const confirmIssues = result.errors.length > 0 ? loose : [issue(t, '', 'plan.import.failed')];
        change({ draft, confirmIssues });
      }
    }
  }

  async function onImport(): Promise<void> {
    const stage = open();
    if (!stage || busy.current) return;
    const { library, parsed } = stage;
    busy.current = true;
    setApplying(true);
    change({ failure: undefined });
    try {
      await library.load();
      const { t, today } = now();
      const live = library.read();
      // The news may have come from another device meanwhile.
      const draft = step(stage.draft, live, t);
      change({ draft });
      if (draftProblems(draft).length > 0) return;
      const doc = emitDocument(draft, parsed, live, today);
      const result = await commitPlanDocument(doc, {
        ...{ t, today },
        library: library.read,
        spared: sparedTasks(draft),
        write: library.write,
        spawn: useTovrin.getState().spawnDueTemplates,
      });
      settle(doc, result);
    } catch (error) {
      change({ failure: planRefusalText(error, 'plan.import.failed') });
    } finally {
      busy.current = false;
      setApplying(false);
    }
  }

  return { ...run, applying, onEdit, recheck, onImport, close: () => put({ kind: 'idle' }) };
}

/**
 * Tells when others change the library while it is watched. An import's own writing is no such change, unless it fails.
 */
function useLibraryWatch(isOpen: boolean, applying: boolean, onMoved: () => void): void {
  const seen = useRef(useTovrin.getState());
  const tell = useEffectEvent(onMoved);
  useEffect(() => {
    if (isOpen) seen.current = useTovrin.getState();
  }, [isOpen]);
  useEffect(() => {
    if (!isOpen || applying) return;
    const check = () => {
      const was = seen.current;
      const is = useTovrin.getState();
      // The store changes every second while a timer runs.
      if (was.projects === is.projects && was.tags === is.tags && was.templates === is.templates) return;
      seen.current = is;
      const moved = (['projects', 'tags', 'templates'] as const).some((list) => rowsMoved(was[list], is[list]));
      if (moved) tell();
    };
    check();
    return useTovrin.subscribe(check);
  }, [isOpen, applying]);
}
