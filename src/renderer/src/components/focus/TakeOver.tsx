import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Question } from '../kit/Question';
import { useToast } from '../kit/toasts';
import { startTimer } from './timerActions';
import type { Draft } from './useDraft';

/** Ends what runs on the user's other device, and starts here instead. */
export function TakeOver({ draft }: { draft: Draft }) {
  const canTakeOver = useTovrin(
    ({ timer, lockedByOther, lockedSessionId }) => !timer?.kind && lockedByOther && lockedSessionId !== null,
  );
  const t = useT();
  const toast = useToast();
  const [asks, ask] = useState(false);
  const doTakeOver = async () => {
    const ended = await useTovrin.getState().takeOver();
    if (ended) void startTimer(draft.kind, draft.minutes);
    else toast(t('timer.takeOver.failed'), 'error');
    return ended;
  };
  return (
    <>
      {canTakeOver && (
        <Button look="bare" className="island text-link" onClick={() => ask(true)}>
          {t('timer.takeOver')}
        </Button>
      )}
      {asks && (
        <Question
          title={t('timer.takeOver.confirm.title')}
          yes={t('timer.takeOver.confirm.ok')}
          no={t('timer.takeOver.confirm.cancel')}
          danger
          onYes={doTakeOver}
          onClose={() => ask(false)}
        >
          {t('timer.takeOver.confirm.body')}
        </Question>
      )}
    </>
  );
}
