import type { ReactNode } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Told } from './Told';

/** Why this computer was signed out, until somebody signs in. */
export function SignedOutNotice({ action }: { action?: ReactNode }) {
  const t = useT();
  const reason = useTovrin((state) => state.signedOutReason);
  return reason && <Told action={action}>{t(`account.signedOut.${reason}`)}</Told>;
}
