import type { Json } from './read';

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

/** The user's account as pages know it; empty texts and nulls while nobody is signed in. */
export interface AccountView {
  /** A token is stored; whether the service still takes it shows at the next refresh. */
  signedIn: boolean;
  /** The account's file cannot be read now: who was here shows later. */
  unread?: true;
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

/** Whether a one-time code was asked for; `message` is the service's reason to wait, `code` why it was not reached. */
export interface CodeRequest {
  ok: boolean;
  message?: string;
  code?: 'network' | 'timeout';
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

/** How a call ended that the user has waited for. */
export interface AccountCallResult {
  ok: boolean;
  /** Why the service refused, in its own words, if it said so. */
  message?: string;
  /** Why it was not asked, or did not answer. */
  messageKey?: 'account.error.notSignedIn' | 'account.error.networkShort' | 'account.error.offline';
  rateLimited?: boolean;
  /** It was the code that was refused. */
  codeRefused?: boolean;
  /** Where a code went. */
  channel?: string;
  account?: AccountView;
}

export type SignupFailure =
  /** There is an account with this address. */
  | 'exists'
  | 'throttled'
  | 'invalid'
  /** The service signs nobody up from inside the program. */
  | 'unavailable'
  | 'otp'
  /** The code took too many wrong attempts. */
  | 'usedUp'
  /** The ticket that came for the code is no longer good. */
  | 'expired'
  | 'name'
  | 'server'
  | 'network'
  | 'timeout'
  | 'unknown';

/** A step of a sign-up; the one that checks the code brings the ticket for the last. */
export interface SignupStep {
  ok: boolean;
  code?: SignupFailure;
  message?: string;
  signupToken?: string;
}

export interface NewAccount {
  signupToken: string;
  email: string;
  firstName: string;
  lastName: string;
  /** The user is 18 or older and accepts the terms. */
  accepted: boolean;
}

/** The last step of a sign-up, which signs in. */
export interface SignupResult extends SignInResult {
  signupCode?: SignupFailure;
}

export type DeletionReason =
  | 'signedOut'
  /** The service deletes nobody from inside the program; `websiteUrl` does. */
  | 'unavailable'
  | 'throttled'
  /** There is no verified address or number that a code could go to. */
  | 'noContact'
  | 'codeWrong'
  | 'codeUsedUp'
  | 'server'
  | 'unknown'
  | 'network'
  | 'timeout';

export interface DeletionRefusal {
  ok: false;
  reason: DeletionReason;
  message?: string;
  websiteUrl?: string;
}

export type DeletionCode = { ok: true; channel: 'email' | 'phone'; expiresInMinutes: number } | DeletionRefusal;

/** The account is deleted later, and until then the deletion can be taken back. */
export type DeletionResult = ({ ok: true; scheduledFor: string; graceDays: number } | DeletionRefusal) & {
  account: AccountView;
};

export const DEVICE_PLATFORMS = ['win', 'mac', 'ios', 'android', 'web'] as const;

/** A sign-in of the account. Facts that the device did not tell are null, or empty. */
export interface Device {
  id: number;
  name: string;
  platform: (typeof DEVICE_PLATFORMS)[number] | null;
  lastUsedAt: string | null;
  /** The one that asks. */
  current: boolean;
}

export type DeviceList =
  { ok: true; devices: Device[] } | { ok: false; reason: 'signed-out' | 'unavailable' | 'offline' | 'failed' };

/** `current`: this device signs out another way. */
export type DeviceSignOut = { ok: true } | { ok: false; reason: 'current' | 'signed-out' | 'offline' | 'failed' };

/** The pet's look that the account keeps: null is an account without one, which is not one that could not be read. */
export type AccountLook = { ok: true; look: Json | null } | { ok: false };
