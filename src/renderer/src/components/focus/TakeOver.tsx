import { useState } from 'react';
import type { CofocusSession } from '../../store/company';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Question } from '../kit/Question';
import { useToast } from '../kit/toasts';
import { startTimer } from './timerActions';
import type { Draft } from './useDraft';

/** The other device may sleep, and never tell them that its focus is over. */
async function tellFriends(session: CofocusSession | null): Promise<void> {
  const { tellFocus } = await import('../../store/cofocus');
  await tellFocus(session?.elsewhere ? session.invite_id : undefined).catch(() => undefined);
}

/** Ends what runs on the user's other device, and starts here instead. */
export function TakeOver({ draft }: { draft: Draft }) {
  const canTakeOver = useTovrin(
    ({ timer, lockedByOther, lockedSessionId }) => !timer?.kind && lockedByOther && lockedSessionId !== null,
  );
  const t = useT();
  const toast = useToast();
  const [asks, ask] = useState(false);
  const doTakeOver = async () => {
    const { takeOver, cofocus } = useTovrin.getState();
    const ended = await takeOver();
    if (ended) {
      void startTimer(draft.kind, draft.minutes);
      void tellFriends(cofocus.session);
    } else toast(t('timer.takeOver.failed'), 'error');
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
          holds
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
