import type { ReactNode } from 'react';
import type { PlanIssue } from '../../../../shared/plan/read';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';
import { Issues } from './Issues';

interface ErrorsDialogProps {
  errors: readonly PlanIssue[];
  warnings: readonly PlanIssue[];
  /** Copies all of it for the chatbot. */
  copySlot: ReactNode;
  onClose: () => void;
}

export function ErrorsDialog({ errors, warnings, copySlot, onClose }: ErrorsDialogProps) {
  const t = useT();
  return (
    <OriginDialog onClose={onClose} title={t('plan.errors.title')} className="max-w-[30rem]">
      {(close) => (
        <>
          <p>{t('plan.errors.intro', { n: errors.length })}</p>
          <Issues issues={errors} />
          {warnings.length > 0 && (
            <>
              <h3 className="plan-also">{t('plan.warnings.title')}</h3>
              <Issues issues={warnings} />
            </>
          )}
          <p className="mt-3.5">{t('plan.errors.hint')}</p>
          <footer>
            <Button look="bare" onClick={close}>
              {t('common.close')}
            </Button>
            {copySlot}
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
