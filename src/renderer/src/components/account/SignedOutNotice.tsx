import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Told } from './Told';

/** Why this computer was signed out, until somebody signs in. */
export function SignedOutNotice() {
  const t = useT();
  const reason = useTovrin((state) => state.signedOutReason);
  return reason && <Told>{t(`account.signedOut.${reason}`)}</Told>;
}
