import type { AccountView, ActiveDevice } from '../../../shared/account';
import type { Slice } from './slice';

export interface Account {
  /** Null before the first answer. */
  account: AccountView | null;
  activeDevice: ActiveDevice;
}

export const account: Slice<Account> = () => ({
  account: null,
  activeDevice: { currentTokenId: null, activeTokenId: null },
});
