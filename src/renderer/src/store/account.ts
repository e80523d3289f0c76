import type { AccountView, ActiveDevice } from '../../../shared/account';
import type { Slice } from './slice';

export interface Account {
  /** Null before the first answer. */
  account: AccountView | null;
  activeDevice: ActiveDevice;
  /** Why the service signed this device out; null once somebody signs in. Seam: nobody hears of it yet. */
  signedOutReason: 'expired' | 'device' | null;
}

export const account: Slice<Account> = () => ({
  account: null,
  activeDevice: { currentTokenId: null, activeTokenId: null },
  signedOutReason: null,
});
