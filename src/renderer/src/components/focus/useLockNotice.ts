import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useToast } from '../kit/toasts';

/** Says why nothing starts while another device is busy. */
export function useLockNotice(): void {
  const refusedAt = useTovrin((state) => state.focusLockToast);
  const toast = useToast();
  useEffect(() => {
    if (refusedAt > 0) toast(useTovrin.getState().t('timer.lockedByOther'), 'warning');
  }, [refusedAt, toast]);
}
