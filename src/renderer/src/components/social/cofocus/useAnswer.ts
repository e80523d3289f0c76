import { useEffect, useRef, useState } from 'react';
import { pollCofocus } from '../../../store/cofocus';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';

/** One answer at a time. What could not be done says why, and the card is read anew: it may be out of date. */
export function useAnswer() {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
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
    setError('');
    try {
      await how();
    } catch (failure) {
      const said = apiErrorText(t, failure);
      if (here.current) setError(said === t('error.generic') ? t('cofocus.invalid') : said);
      await pollCofocus();
    }
    running.current = false;
    if (here.current) setBusy(false);
  };
  return { busy, error, answer };
}
