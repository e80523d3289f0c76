import type { AccountView } from '../../../../shared/account';
import { useTovrin } from '../../store/index';
import { announce } from '../kit/announce';

export type SignedIn = AccountView & { usedDesktopBefore?: boolean };

/** Somebody has signed in. The store hears of it whatever has become of the form that they did it in. */
export function enter(account: SignedIn, onSignedIn?: (account: SignedIn) => void): void {
  const { t, setAccount } = useTovrin.getState();
  setAccount(account);
  announce(t('account.signedIn'));
  onSignedIn?.(account);
}
