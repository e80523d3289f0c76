/*
 * Keeps in memory what the test service knows of a person beyond the entries in `people`, and
 * answers lookups by email or phone. A record is made at the first question about a person and
 * then shared: whoever gets it through `of` may change it, and `describe` shows the change in its
 * next answer.
 */
import type { Json } from '../../src/shared/read';
import type { People, Person } from './people';

/** The record that the service keeps of a person besides their name and sign-ins. */
export interface Account {
  phone: string | null;
  provider: string | null;
  /** Where the code after the password goes. */
  secondStep: 'email' | 'phone' | null;
  onboarded: boolean;
  keepsake: string | null;
  locale: string | null;
  tz: string | null;
  termsAccepted: boolean;
  /**
   * Null as long as no deletion is scheduled.
   */
  deletionAt: string | null;
  openToPeeks: boolean;
  look: Json | null;
  /** Laid over what is said of the person. */
  said: Json;
}

export type Accounts = ReturnType<typeof createAccounts>;

export function createAccounts(people: People) {
  const accounts = new Map<Person, Account>();

  // Returns the stored object itself, not a copy, so writes to it last.
  function of(person: Person): Account {
    const known = accounts.get(person);
    if (known) return known;
    const account: Account = {
      phone: null,
      provider: null,
      secondStep: null,
      onboarded: false,
      keepsake: null,
      locale: person.locale ?? null,
      tz: null,
      termsAccepted: true,
      deletionAt: null,
      openToPeeks: false,
      look: null,
      said: {},
    };
    accounts.set(person, account);
    return account;
  }

  // Email comes before phone. Someone with both gets `['email', 'phone']`, someone with neither an
  // empty list.
  const channelsOf = (person: Person) => [...(person.email ? ['email'] : []), ...(of(person).phone ? ['phone'] : [])];

  return {
    of,
    /** Where codes can go. */
    channelsOf,
    // Whatever is not 'phone' counts as email; a missing phone gives an empty string.
    addressOf: (person: Person, channel: unknown) => (channel === 'phone' ? (of(person).phone ?? '') : person.email),
    // People without an email have '' there, so an empty question must not find one of them.
    byEmail: (email: unknown) => people.all.find((person) => person.email !== '' && person.email === email),
    // Without the check for a string, a null would match the first person who has no phone.
    byPhone: (phone: unknown) => people.all.find((person) => typeof phone === 'string' && of(person).phone === phone),
    // `said` is spread last, so a test can overrule any field above it.
    describe(person: Person): Json {
      const { id, email, password, firstName, lastName } = person;
      const account = of(person);
      return {
        id,
        email: email || null,
        name: `${firstName} ${lastName}`.trim(),
        firstName,
        lastName,
        onboarded: account.onboarded,
        onboarding_token: account.keepsake,
        petBirthday: null,
        founder: person === people.fay,
        locale: account.locale,
        tz: account.tz,
        security: {
          hasUsablePassword: password !== '',
          emailVerified: email !== '',
          phone: account.phone,
          phoneVerified: account.phone !== null,
          provider: account.provider,
          twoFactorEnabled: account.secondStep !== null,
          twoFactorChannel: account.secondStep,
          twoFactorChannels: channelsOf(person),
        },
        scheduledForDeletionAt: account.deletionAt,
        termsAccepted: account.termsAccepted,
        publicProfilePeek: account.openToPeeks,
        ...account.said,
      };
    },
  };
}
