import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

/** Tells who has ended their focus from another device, once they look at this one again. */
export function CancelledToast() {
  const tells = useTovrin((state) => state.attended && state.cancelledElsewhere);
  useEffect(() => {
    if (!tells) return;
    useToasts.getState().push(useTovrin.getState().t('timer.remoteCancelled'), 'info');
    useTovrin.setState({ cancelledElsewhere: false });
  }, [tells]);
  return null;
}
