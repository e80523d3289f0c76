/** How the account can be signed in to, as the service knows it. */
export interface AccountSecurity {
  /** True until the service says otherwise, so that nobody is asked for a password too early. */
  hasUsablePassword: boolean;
  emailVerified: boolean;
  phone: string | null;
  phoneVerified: boolean;
  /** Whose sign-in the account came from: "google", "apple". */
  provider: string | null;
  twoFactorEnabled: boolean;
  /** Where the codes go: "email" or "phone". */
  twoFactorChannel: string | null;
  twoFactorChannels: string[];
}

/** What pages know of the user's account; empty texts and nulls while nobody is signed in. */
export interface AccountView {
  /** A token is stored; whether the service still takes it shows at the next refresh. */
  signedIn: boolean;
  id?: number;
  email: string;
  name: string;
  firstName: string;
  lastName: string;
  /** When the profile was last read, as an ISO time. */
  checkedAt: string;
  onboarded: boolean;
  /** The keepsake chosen when the account was new. */
  onboardingToken: string | null;
  petBirthday: string | null;
  /** A founding tester. */
  founder: boolean;
  locale?: string;
  tz?: string | null;
  security: AccountSecurity;
  /** When a deletion that was asked for takes effect. */
  scheduledForDeletionAt: string | null;
  /** The last read of the profile got no answer. */
  offline: boolean;
  /** This run knows for sure whose account it is. */
  emailConfirmed: boolean;
  /** Null while the service has not said it. */
  termsAccepted: boolean | null;
}

/** Names the user's documents: the e-mail address, `id:<n>` for an account without one, or an empty text. */
export function accountIdentity(email: string | null | undefined, id: number | null | undefined): string {
  const address = (email ?? '').trim().toLowerCase();
  return address || (Number.isInteger(id) && Number(id) > 0 ? `id:${id}` : '');
}

export type SignInFailure = 'credentials' | 'server' | 'collision' | 'otp' | 'network' | 'timeout' | 'unknown';

export interface SignInResult {
  ok: boolean;
  message: string;
  code?: SignInFailure;
  /** After the attempt. A sign-in also tells whether the account has used a desktop program before. */
  account: AccountView & { usedDesktopBefore?: boolean };
  /** The password was right, and a code is on its way through `channel`. */
  twoFactorRequired?: boolean;
  channel?: string;
  /** Where else the code could go. */
  channels?: string[];
}

/** Whether a one-time code was asked for; `message` is the service's reason to wait. */
export interface CodeRequest {
  ok: boolean;
  message?: string;
}

/** This device and the one that holds the focus, by the ids of their sign-ins. */
export interface ActiveDevice {
  currentTokenId: number | null;
  activeTokenId: number | null;
}

/** Whose sign-in the service takes. */
export interface Providers {
  google: boolean;
  apple: boolean;
}
