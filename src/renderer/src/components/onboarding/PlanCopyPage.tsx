/*
 * Offers the prompt for copying and follows how that went, as the flow reports it. Until something
 * is copied the button is the main one and a way past it is offered. If copying is blocked, the
 * prompt appears in a read-only field that selects itself on focus, to be copied by hand.
 */
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Heading } from './Heading';
import type { OnboardPlanFlow } from './useOnboardPlan';

interface PlanCopyPageProps {
  flow: OnboardPlanFlow;
  onAlreadyCopied: () => void;
}

/** The step in which the user takes the prompt to a chatbot. */
export function PlanCopyPage({ flow, onAlreadyCopied }: PlanCopyPageProps) {
  const t = useT();
  const { copied, justCopied, copyBlocked, promptText } = flow;
  // The newest state wins: "button" before the first copy, "copied" while justCopied holds, then
  // "again" for as long as copied stays true.
  const label = justCopied ? 'plan.copied' : copied ? 'onboard.plan.copy.again' : 'onboard.plan.copy.button';
  return (
    <div className="plan-step">
      <Heading>{t('onboard.plan.copy.title')}</Heading>
      <p className="plan-lead">{t('onboard.plan.copy.body')}</p>
      <Button look={copied ? undefined : 'main'} size="lg" onClick={flow.copyPrompt}>
        <Icon name={justCopied ? 'check' : 'duplicate'} size={16} />
        <span aria-live="polite">{t(label)}</span>
      </Button>
      <p className="plan-small">{t('onboard.plan.copy.hint')}</p>
      {copyBlocked && (
        <>
          <p role="status">{t('onboard.plan.copy.blocked')}</p>
          <textarea
            className="field plan-paste"
            rows={4}
            readOnly
            aria-label={t('plan.prompt.title')}
            value={promptText}
            onFocus={({ currentTarget }) => currentTarget.select()}
          />
        </>
      )}
      {!copied && (
        <Button look="bare" size="sm" onClick={onAlreadyCopied}>
          {t('onboard.plan.copy.already')}
        </Button>
      )}
    </div>
  );
}
