import { useEffect, useRef } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useToast } from '../kit/toasts';

/** Tells a user who was signed out by the service, once they look at the window. */
export function SignedOutToast() {
  const reason = useTovrin((state) => state.signedOutReason);
  const attended = useTovrin((state) => state.attended);
  const t = useT();
  const toast = useToast();
  const told = useRef(reason);
  useEffect(() => {
    if (!attended || t.isPartial || reason === told.current) return;
    told.current = reason;
    if (reason) toast(t(`account.signedOut.${reason}`), 'info');
  }, [attended, reason, t, toast]);
  return null;
}
