import type { AccountSecurity, AccountView } from '../../shared/account';
import { isNumber, isRecord, type Json, record, text, texts } from '../../shared/read';

/** No call about the account takes longer. */
export const ACCOUNT_TIMEOUT_MS = 10_000;

/** The part of the signed-in account that is kept between two reads of its profile. */
export interface AccountRecord extends Omit<AccountView, 'signedIn' | 'offline' | 'emailConfirmed' | 'termsAccepted'> {
  /** `locale` was chosen on this device, and the service has not taken it yet. */
  localeUnsent?: boolean;
}

export const NO_ACCOUNT: AccountRecord = {
  email: '',
  name: '',
  firstName: '',
  lastName: '',
  checkedAt: '',
  onboarded: false,
  onboardingToken: null,
  petBirthday: null,
  founder: false,
  security: readSecurity({}),
  scheduledForDeletionAt: null,
};

export const readRecord = (stored: unknown): AccountRecord => ({
  ...record(stored),
  ...withSaid(NO_ACCOUNT, record(stored)),
  checkedAt: text(record(stored).checkedAt),
  localeUnsent: record(stored).localeUnsent === true,
});

/** The record with the service's answer laid over it. Fields that the answer leaves out stay as they are known. */
export function withSaid(known: AccountRecord, said: Json): AccountRecord {
  const given = <T>(value: unknown, read: (value: unknown) => T, otherwise: T): T =>
    value === undefined ? otherwise : read(value);
  const textOrNull = (value: unknown) => text(value) || null;
  return {
    ...known,
    id: isNumber(said.id) ? said.id : known.id,
    email: given(said.email, text, known.email),
    name: given(said.name, text, known.name),
    firstName: text(said.firstName, known.firstName),
    lastName: text(said.lastName, known.lastName),
    onboarded: given(said.onboarded, Boolean, known.onboarded),
    onboardingToken: text(said.onboardingToken) || known.onboardingToken,
    petBirthday: text(said.petBirthday) || known.petBirthday,
    founder: given(said.founder, Boolean, known.founder),
    locale: given(said.locale, (value) => text(value) || undefined, known.locale),
    tz: given(said.tz, textOrNull, known.tz),
    security: isRecord(said.security) ? readSecurity(said.security) : known.security,
    scheduledForDeletionAt: given(said.scheduledForDeletionAt, textOrNull, known.scheduledForDeletionAt),
  };
}

function readSecurity(said: Json): AccountSecurity {
  return {
    hasUsablePassword: Boolean(said.hasUsablePassword ?? true),
    emailVerified: Boolean(said.emailVerified),
    phone: text(said.phone) || null,
    phoneVerified: Boolean(said.phoneVerified),
    provider: text(said.provider) || null,
    twoFactorEnabled: Boolean(said.twoFactorEnabled),
    twoFactorChannel: text(said.twoFactorChannel) || null,
    twoFactorChannels: texts(said.twoFactorChannels),
  };
}
