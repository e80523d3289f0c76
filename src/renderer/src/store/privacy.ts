import { type AccountView, accountIdentity } from '../../../shared/account';
import {
  PRIVACY_ATTRS,
  PRIVACY_CONTEXTS,
  PRIVACY_DEFAULTS,
  type PrivacyMatrix,
  readPrivacy,
  readPrivacyOf,
} from '../../../shared/privacy';
import { own } from '../../../shared/read';
import type { Slice } from './slice';

/**
 * Decides which people see which facts of the user. The preference `privacy` is in force now; `privacyOf` keeps the
 * choice of each user of this computer, so that nobody is shown to others as somebody else chose.
 */
export interface Privacy {
  setPrivacy(matrix: PrivacyMatrix): void;
  /** Reads it, if that failed at the start: an unknown choice is not changed. */
  loadPrivacy(): Promise<void>;
  /** Puts the choice of the present user into force. */
  adoptPrivacy(): void;
}

const GUEST = 'guest';

/** The names of a user. An address may change, and the number may not be known yet. */
const namesOf = ({ signedIn, id, email }: AccountView): string[] =>
  signedIn ? [accountIdentity('', id), accountIdentity(email, id)].filter(Boolean) : [GUEST];

const isSame = (a: PrivacyMatrix, b: PrivacyMatrix): boolean =>
  PRIVACY_ATTRS.every((attr) => PRIVACY_CONTEXTS.every((context) => a[attr][context] === b[attr][context]));

export const privacy: Slice<Privacy> = (set, get) => {
  function keep(account: AccountView | null, privacy: PrivacyMatrix, others = get().privacyOf): void {
    const names = account ? namesOf(account) : [];
    const own = Object.fromEntries(names.map((name) => [name, privacy]));
    get().setPreferences({ privacy, privacyOf: { ...others, ...own } });
  }
  return {
    setPrivacy(matrix) {
      if (get().privacy) keep(get().account, matrix);
    },
    async loadPrivacy() {
      if (get().privacy) return;
      const stored = await window.api.prefs.get();
      set({ privacy: readPrivacy(stored.privacy), privacyOf: readPrivacyOf(stored.privacyOf) });
    },
    adoptPrivacy() {
      const { account, privacy, privacyOf } = get();
      if (!account || !privacy) return;
      const chosen = namesOf(account)
        .map((name) => own(privacyOf, name))
        .find(Boolean);
      if (chosen) {
        if (!isSame(chosen, privacy)) get().setPreferences({ privacy: chosen });
        return;
      }
      // A user who signs in for the first time takes along the choice they made as a guest.
      const { [GUEST]: asGuest = PRIVACY_DEFAULTS, ...others } = privacyOf;
      const next = Object.keys(privacyOf).length === 0 ? privacy : asGuest;
      if (!isSame(next, privacy) || !isSame(next, PRIVACY_DEFAULTS)) keep(account, next, others);
    },
  };
};
