import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

const tell = (message: string) => useToasts.getState().push(message, 'info');

/** Tells the news of this start and the end before it, in the language of that moment. */
export function useStartNotices(panel: boolean): void {
  useEffect(
    () => window.api.timer.onFocusRecovered((m) => tell(useTovrin.getState().t('focus.stop.recovered', { m }))),
    [],
  );
  useEffect(() => window.startup.onRecovered(() => tell(useTovrin.getState().t('startup.recovered'))), []);
  const hydrated = useTovrin((state) => state.hydrated);
  useEffect(() => {
    if (hydrated && panel && window.startup.safe) tell(useTovrin.getState().t('startup.safe'));
  }, [hydrated, panel]);
}
