/*
 * Joins the two tabs of the plan settings and the dialogs that an import leads to. `usePlanImport`
 * owns the course of an import as a `stage`, and its `kind` decides which dialog is open: faults,
 * preview or result. Pasting, choosing a file, editing and importing are handed back to that hook.
 * One clipboard state serves both the prompt and the reports, so its mark has to be cleared when a
 * new import begins.
 */
import { useEffect, useState } from 'react';
import { isDirty } from '../../../../shared/plan/draft';
import { buildPlanReport } from '../../../../shared/plan/extract';
import type { PlanIssue } from '../../../../shared/plan/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { InfoButton } from '../kit/InfoButton';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { DoneDialog } from './DoneDialog';
import { ErrorsDialog } from './ErrorsDialog';
import { ExportGroup } from './ExportGroup';
import { ImportGroup } from './ImportGroup';
import { PlanPreviewDialog } from './PlanPreviewDialog';
import { PromptsTab } from './PromptsTab';
import { useCopied } from './useCopied';
import { usePlanImport } from './usePlanImport';

/**
 * Gives the order of the switch and of the `TabSwitch` alike, so the two cannot disagree.
 */
const PLAN_TABS = ['transfer', 'prompts'] as const;
/**
 * The paragraphs of the help, in reading order; each name completes a `plan.help.` key.
 */
const HELP = ['what', 'nothingSent', 'preview', 'delete', 'export', 'history'] as const;

/** Where the user's projects, tags and recurring tasks come in from a chatbot, and go out to one. */
export function YourPlanSettings() {
  const t = useT();
  const projects = useTovrin((state) => state.projects);
  const tags = useTovrin((state) => state.tags);
  const [tab, setTab] = useState<(typeof PLAN_TABS)[number]>('transfer');
  // Kept above the tabs, so it outlives `PromptsTab`, which is unmounted while the other tab is
  // shown.
  const clipboard = useCopied<'prompt' | 'report'>();
  const plan = usePlanImport();
  const { stage, close } = plan;
  useEffect(() => {
    // An import that leaves idle while the prompts are open brings its own tab back. While the
    // stage stays idle, the user may switch freely.
    if (stage.kind !== 'idle') setTab('transfer');
  }, [stage]);

  // Shared by the errors dialog and the preview. The preview passes no errors, since a plan that
  // got that far has only warnings to report.
  const copyReport = (errors: readonly PlanIssue[], warnings: readonly PlanIssue[]) => (
    <Button onClick={() => clipboard.copy(buildPlanReport(errors, warnings, t), 'report')}>
      <span aria-live="polite">{t(clipboard.copied === 'report' ? 'plan.copied' : 'plan.copy')}</span>
    </Button>
  );
  // Wraps a start of an import, so that a report copied for the last plan does not make the button
  // of the next one say "Copied".
  const begin = (run: () => void) => () => {
    clipboard.forget();
    run();
  };
  // A stage has one kind, so at most one of the three dialogs below is drawn.
  return (
    <>
      <header className="plan-head">
        <h2>{t('settings.tab.plan')}</h2>
        <InfoButton
          label={t('plan.help.label')}
          title={t('plan.help.title')}
          paragraphs={HELP.map((part) => t(`plan.help.${part}`))}
        />
      </header>
      <Segment
        wide
        label={t('settings.tab.plan')}
        value={tab}
        options={PLAN_TABS.map((value) => ({ value, label: t(`plan.tab.${value}`) }))}
        onChange={setTab}
      />
      <TabSwitch activeKey={tab} order={PLAN_TABS} className="cards">
        {tab === 'transfer' ? (
          <>
            <ImportGroup
              stage={stage}
              pasted={plan.pasted}
              onPaste={plan.paste}
              onCheck={begin(plan.importPasted)}
              onChoose={begin(plan.chooseFile)}
            />
            <ExportGroup />
          </>
        ) : (
          <PromptsTab clipboard={clipboard} />
        )}
      </TabSwitch>
      {stage.kind === 'errors' && (
        <ErrorsDialog {...stage} copySlot={copyReport(stage.errors, stage.warnings)} onClose={close} />
      )}
      {stage.kind === 'preview' && (
        <PlanPreviewDialog
          fileName={stage.source.kind === 'file' ? stage.source.name : undefined}
          draft={stage.draft}
          liveProjects={projects}
          liveTags={tags}
          onEdit={plan.onEdit}
          notes={stage.result.preview.notes}
          warnings={stage.result.warnings}
          confirmIssues={stage.confirmIssues}
          failure={stage.failure}
          copySlot={stage.result.warnings.length > 0 && copyReport([], stage.result.warnings)}
          applying={plan.applying}
          dirty={isDirty(stage.draft)}
          libraryMoved={stage.libraryMoved}
          recheckDropped={stage.recheckDropped}
          onRecheck={plan.recheck}
          onClose={close}
          onImport={plan.onImport}
        />
      )}
      {stage.kind === 'done' && <DoneDialog done={stage} onClose={close} />}
    </>
  );
}
