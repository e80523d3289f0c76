import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';
import { useT } from '../../useT';
import { useToast } from '../kit/toasts';

/** Another page may be the one that the user sees first. */
const TOLD = 'tovrin.signedOutTold';

/** Tells a user who was signed out by the service, once they are at the window. */
export function SignedOutToast() {
  const reason = useTovrin((state) => state.signedOutReason);
  const attended = useTovrin((state) => state.attended);
  const t = useT();
  const toast = useToast();
  useEffect(() => {
    if (!reason) keep(TOLD, null);
    if (!reason || !attended || t.isPartial || readKept(TOLD)) return;
    const heard = new AbortController();
    const tell = () => {
      heard.abort();
      keep(TOLD, reason);
      toast(t(`account.signedOut.${reason}`), 'info');
    };
    // A window that was left in front has nobody before it until something moves there.
    for (const sign of ['pointermove', 'keydown', 'wheel']) addEventListener(sign, tell, { signal: heard.signal });
    return () => heard.abort();
  }, [attended, reason, t, toast]);
  return null;
}
