/*
 * Offers to file a stretch of absence as time off. The offer comes from the store, but a copy is
 * kept here, because the sheet must still show it after the store has let go of it. `step` holds
 * the drawer open while the filing runs and the thanks are read.
 */
import { useState } from 'react';
import { fmtDays, fmtStretch } from '../../../../shared/months';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Remark } from '../kit/Remark';
import { SurveyDrawer } from './SurveyDrawer';

/** The user was away without a word, and can still say that it was time off. */
export function TimeOffReturnPrompt() {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const waiting = useTovrin((state) => state.timeOffReturn);
  const { dismissTimeOffReturn, backfillTimeOffReturn } = useTovrin.getState();
  const [step, setStep] = useState<'asking' | 'filing' | 'filed' | 'failed'>('asking');
  // A failure belongs to the offer it happened to, so the next one starts without the error.
  if (!waiting && step === 'failed') setStep('asking');
  /** As it was made: a stretch that is filed leaves the one in the store, and it is still read while the sheet goes. */
  const [offer, setOffer] = useState(waiting);
  // Set while rendering, which ends after one more pass because both are then the same. Outside
  // 'asking' the copy stays as it is.
  if (waiting && waiting !== offer && step === 'asking') setOffer(waiting);
  // Before the first offer there is nothing to show. It has to stay below the hooks, which must
  // run in every render.
  if (!offer) return null;
  const { from, to, awayDays, restDaysInside } = offer;

  // Resetting the step matters after a filing: 'filed' alone would keep the drawer open.
  const close = () => {
    dismissTimeOffReturn();
    setStep('asking');
  };
  const file = async (finish: (thanks: string) => void) => {
    setStep('filing');
    try {
      await backfillTimeOffReturn();
      // Must come before `finish`, which calls `close` at once if the sheet is out of sight. Set
      // afterwards, 'filed' would undo that reset.
      setStep('filed');
      finish(t('timeoff.return.done'));
    } catch {
      setStep('failed');
    }
  };
  return (
    <SurveyDrawer
      open={waiting !== null || step === 'filing' || step === 'filed'}
      title={t('timeoff.return.title')}
      onDismiss={close}
      onDone={close}
    >
      {(finish) => (
        <>
          <p>{t('timeoff.return.q', { days: awayDays })}</p>
          {restDaysInside.length > 0 && (
            <p>{t('timeoff.return.restNote', { count: restDaysInside.length, days: fmtDays(restDaysInside, lang) })}</p>
          )}
          <p className="days-away">
            <Icon name="coffee" size={14} />
            {fmtStretch(from, to, lang)}
          </p>
          {step === 'failed' && <Remark tone="wrong">{t('error.generic')}</Remark>}
          <footer>
            <Button look="bare" onClick={close}>
              {t('timeoff.return.no')}
            </Button>
            <Button look="main" busy={step === 'filing'} onClick={() => file(finish)}>
              {t('timeoff.return.yes')}
            </Button>
          </footer>
        </>
      )}
    </SurveyDrawer>
  );
}
