/*
 * Takes the chatbot's answer, pasted or as a file, and shows what became of it. The flow holds all
 * state, so the pasted text doesn't depend on this page staying mounted. The kind of view decides
 * the rest: a note or the errors appear under the form, which stays usable for another try, while
 * a finished import takes the form's place. The text field and the file button are locked while
 * the flow is busy.
 */
import type { PlanDone } from '../../../../shared/plan/commit';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Arrived } from '../plan/Arrived';
import { importSummary } from '../plan/counts';
import { Issues } from '../plan/Issues';
import { Heading } from './Heading';
import type { OnboardPlanFlow } from './useOnboardPlan';

/** The step in which the user brings back what the chatbot has written. The button that imports it is the welcome's. */
export function PlanBackPage({ flow }: { flow: OnboardPlanFlow }) {
  const t = useT();
  const { view, busy, pasted } = flow;
  // Comes after the hook, so that the order of hooks is the same in both cases. The check also
  // narrows view to the finished kind, which PlanIsIn takes.
  if (view.kind === 'done') return <PlanIsIn done={view} />;
  return (
    <div className="plan-step">
      <Heading>{t('onboard.plan.back.title')}</Heading>
      <p className="plan-lead">{t('onboard.plan.back.body')}</p>
      <textarea
        className="field plan-paste"
        rows={5}
        // biome-ignore lint/a11y/noAutofocus: it is what this step is about.
        autoFocus
        spellCheck={false}
        autoComplete="off"
        aria-label={t('plan.paste.placeholder')}
        placeholder={t('plan.paste.placeholder')}
        value={pasted}
        disabled={busy}
        onChange={({ target }) => flow.onPasteChange(target.value)}
      />
      <div className="plan-line">
        <p className="plan-small">{t('plan.import.orFile')}</p>
        <Button disabled={busy} onClick={flow.chooseFile}>
          <Icon name="upload" size={16} />
          {t('onboard.plan.back.upload')}
        </Button>
      </div>
      {view.kind === 'note' && (
        <p className="plan-said" role="status">
          {view.text}
        </p>
      )}
      {view.kind === 'errors' && (
        <div className="plan-faults" role="status">
          <p className="plan-said">{t('plan.errors.intro', { n: view.errors.length })}</p>
          <Issues issues={view.errors} />
          <div className="plan-line">
            <p className="plan-small">{t('plan.errors.hint')}</p>
            <Button onClick={() => flow.copyReport(view.errors, view.warnings)}>
              {t(flow.reportCopied ? 'plan.copied' : 'plan.copy')}
            </Button>
          </div>
        </div>
      )}
    </div>
  );
}

/**
 * Its Heading is mounted anew in place of the form's, so the new title is announced too. The
 * summary is worked out from the preview that the finished import carries.
 */
function PlanIsIn({ done }: { done: PlanDone }) {
  const t = useT();
  return (
    <div className="plan-step" role="status">
      <span className="plan-check">
        <Icon name="check" size={28} strokeWidth={2.2} />
      </span>
      <Heading>{t('plan.done.title')}</Heading>
      <p className="plan-lead">{t('plan.done.body')}</p>
      <Arrived done={done} kinds={importSummary(done.preview)} />
    </div>
  );
}
