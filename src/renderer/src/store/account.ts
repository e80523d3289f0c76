import type { AccountView, ActiveDevice } from '../../../shared/account';
import type { Slice } from './slice';

export interface Account {
  /** Null before the first answer. */
  account: AccountView | null;
  activeDevice: ActiveDevice;
  /** Whether this device exchanges its documents with the service. Seam: nothing does yet. */
  syncOn: boolean;
}

export const account: Slice<Account> = () => ({
  account: null,
  activeDevice: { currentTokenId: null, activeTokenId: null },
  syncOn: false,
});
