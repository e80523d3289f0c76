import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Question } from '../kit/Question';
import { useToast } from '../kit/toasts';
import type { Draft } from './useDraft';

/** Ends what runs on the user's other device, and starts here instead. */
export function TakeOver({ draft }: { draft: Draft }) {
  const t = useT();
  const toast = useToast();
  const [asks, ask] = useState(false);
  const doTakeOver = async () => {
    const done = await useTovrin.getState().takeOver(draft.minutes, draft.kind);
    if (!done) toast(t('timer.takeOver.failed'), 'error');
    return done;
  };
  return (
    <>
      <Button look="bare" className="text-link" onClick={() => ask(true)}>
        {t('timer.takeOver')}
      </Button>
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
