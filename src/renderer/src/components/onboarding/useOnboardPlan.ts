import { useMemo, useState } from 'react';
import { today } from '../../../../shared/days';
import { commitPlanDocument, type PlanDone } from '../../../../shared/plan/commit';
import { buildPlanReport } from '../../../../shared/plan/extract';
import { buildPlanPrompt } from '../../../../shared/plan/prompts';
import type { PlanIssue } from '../../../../shared/plan/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useCopied } from '../plan/useCopied';
import { type RunStage, type SoundPlan, useImportRun } from '../plan/useImportRun';

/** `done` is final: there is one import in a welcome. */
type OnboardPlanView = RunStage | PlanDone;
export type OnboardPlanFlow = ReturnType<typeof useOnboardPlan>;

/** A plan without faults is written at once: there is nothing yet that it could change. */
async function commit({ parsed, library }: SoundPlan): Promise<OnboardPlanView> {
  const { t, tz, spawnDueTemplates } = useTovrin.getState();
  const result = await commitPlanDocument(parsed, {
    library: library.read,
    today: today(tz),
    t,
    write: library.write,
    spawn: spawnDueTemplates,
  });
  return result.kind === 'failed' ? { kind: 'note', text: t('plan.import.failed') } : result;
}

/** The state that the two steps of a plan share. The welcome holds it, so that nothing is lost between them. */
export function useOnboardPlan() {
  const t = useT();
  const promptText = useMemo(() => buildPlanPrompt('import', t), [t]);
  const [hasCopied, setHasCopied] = useState(false);
  const [copyBlocked, setCopyBlocked] = useState(false);
  const prompt = useCopied<'prompt'>();
  const report = useCopied<'report'>();
  const run = useImportRun<PlanDone>(async (plan) => {
    const view = await commit(plan);
    if (view.kind === 'done') run.paste('');
    return view;
  });
  const { stage: view, put } = run;
  return {
    promptText,
    /** The user has the prompt, or says so. */
    copied: hasCopied,
    justCopied: prompt.copied !== undefined,
    /** The clipboard has refused it: the user has to copy it by hand. */
    copyBlocked,
    reportCopied: report.copied !== undefined,
    markCopied: () => setHasCopied(true),
    async copyPrompt(): Promise<void> {
      const isCopied = await prompt.copy(promptText, 'prompt');
      setCopyBlocked(!isCopied);
      if (isCopied) setHasCopied(true);
    },
    copyReport: (errors: readonly PlanIssue[], warnings: readonly PlanIssue[]) =>
      report.copy(buildPlanReport(errors, warnings, t), 'report'),
    pasted: run.pasted,
    onPasteChange(text: string): void {
      if (run.paste(text) && (view.kind === 'note' || view.kind === 'errors')) put({ kind: 'idle' });
    },
    view,
    busy: view.kind === 'busy',
    importPasted: run.importPasted,
    chooseFile: run.chooseFile,
  };
}
