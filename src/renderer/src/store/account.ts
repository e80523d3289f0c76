import type { AccountView, ActiveDevice } from '../../../shared/account';
import type { Slice } from './slice';

export interface Account {
  /** Null before the first answer. */
  account: AccountView | null;
  activeDevice: ActiveDevice;
  /** Why the service signed this device out; null once somebody signs in. Seam: nobody hears of it yet. */
  signedOutReason: 'expired' | 'device' | null;
  /**
   * Call with every account that the core answers: to a sign-in or a sign-out, or to a change of the profile. When it is
   * another user's, their documents take the place of those on the page. Seam, as what follows: they do not yet.
   */
  setAccount(account: AccountView & { usedDesktopBefore?: boolean }): void;
  /** Reads the account anew from the service. */
  refreshAccount(): Promise<void>;
  /** Tells the account which language its user has chosen here. */
  sendLocale(lang: string): void;
}

export const account: Slice<Account> = (set) => ({
  account: null,
  activeDevice: { currentTokenId: null, activeTokenId: null },
  signedOutReason: null,
  setAccount: (account) => set({ account }),
  async refreshAccount() {},
  sendLocale: (lang) => void window.api.account.setLocale(lang).catch(() => undefined),
});
