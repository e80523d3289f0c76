import { useEffect, useRef, useState } from 'react';
import { pollCofocus } from '../../../store/cofocus';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';

export type Answering = ReturnType<typeof useAnswer>;

/**
 * One answer at a time. What could not be done says why, and the card is read anew: it may be out of date. `about` names what
 * is answered: what went wrong with one thing says nothing about the next.
 */
export function useAnswer(about: string) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [failed, setFailed] = useState({ about, text: '' });
  const running = useRef(false);
  const here = useRef(true);
  useEffect(() => {
    here.current = true;
    return () => {
      here.current = false;
    };
  }, []);
  const answer = async (how: () => Promise<void>): Promise<void> => {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    setFailed({ about, text: '' });
    try {
      await how();
    } catch (failure) {
      const said = apiErrorText(t, failure);
      if (here.current) setFailed({ about, text: said === t('error.generic') ? t('cofocus.invalid') : said });
      void pollCofocus();
    }
    running.current = false;
    if (here.current) setBusy(false);
  };
  return { busy, error: failed.about === about ? failed.text : '', answer };
}
