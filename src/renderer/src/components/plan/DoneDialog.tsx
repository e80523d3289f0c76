import type { PlanDone } from '../../../../shared/plan/commit';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';
import { Arrived } from './Arrived';
import { countedKinds } from './counts';

export function DoneDialog({ done, onClose }: { done: PlanDone; onClose: () => void }) {
  const t = useT();
  return (
    <OriginDialog onClose={onClose} title={t('plan.done.title')} className="plan-done">
      {(close) => (
        <>
          <p>{t('plan.done.body')}</p>
          <Arrived done={done} kinds={countedKinds(done.preview)} />
          <footer>
            <Button look="main" autoFocus onClick={close}>
              {t('common.done')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
