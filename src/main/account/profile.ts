/*
 * Sends the user's name, time zone, terms and other choices to the service and copies what comes
 * of them into the account record. Methods that write to the record take a mark of the session
 * before the request and pass it along with the result. Name, time zone and peek each have a queue
 * of their own, so a slow change of one does not hold up the others.
 */
import { createTurns } from '../../lib/turns';
import type { AccountCallResult, AccountView, SignInResult } from '../../shared/account';
import { type Json, text } from '../../shared/read';
import { SOCIAL } from '../service/forward';
import type { MarkSession } from '../service/since';
import type { Account } from './account';
import { type Ask, NOBODY, refused } from './calls';

/**
 * Tells the service the user's name and choices. A success changes the record here only while the same
 * user is signed in.
 */
export interface Profile {
  acceptTerms(): Promise<SignInResult>;
  markOnboarded(): Promise<void>;
  setKeepsake(key: string): Promise<AccountView>;
  setName(firstName: string, lastName: string): Promise<AccountCallResult>;
  setTz(tz: string): Promise<void>;
  seedPreferences(preferences: Json): Promise<void>;
  /** Whether everybody may look at the user's public profile; false also when nobody can tell. */
  isPeekOpen(): Promise<boolean>;
  /** Answers whether it was saved. */
  setPeekOpen(open: boolean): Promise<boolean>;
}

interface Parts {
  ask: Ask;
  account: Pick<Account, 'getAccount' | 'learn' | 'noteTermsAccepted'>;
  markSession: MarkSession;
}

export function createProfile({ ask, account, markSession }: Parts): Profile {
  // Taken off the object, so both must work without `this`.
  const { getAccount, learn } = account;
  /** One after the other, so that the service keeps the last choice; none is sent for somebody else. */
  const oneAfterAnother = (): Ask => {
    const inTurn = createTurns();
    return (call) => {
      // The mark dates from the call, not from its turn: a change that was still waiting when the
      // user changed gets `NOBODY` instead of being sent.
      const since = markSession();
      return inTurn(async () => (since.sameToken() ? ask(call) : NOBODY));
    };
  };
  const askName = oneAfterAnother();
  const askTz = oneAfterAnother();
  const askPeek = oneAfterAnother();
  return {
    async acceptTerms() {
      const since = markSession();
      const { silence, body } = await ask({ path: '/api/account/legal/accept', body: { platform: 'desktop' } });
      // The flag decides, not the status: a 200 with just `ok: true` ends up below with the code
      // `server`.
      if (body.termsAccepted === true) {
        account.noteTermsAccepted(since);
        return { ok: true, message: 'Confirmed.', account: getAccount() };
      }
      const message = silence === 'signedOut' ? 'Not signed in.' : 'Could not save the confirmation.';
      const code = silence === 'signedOut' ? 'unknown' : (silence ?? 'server');
      return { ok: false, code, message, account: getAccount() };
    },
    async markOnboarded() {
      // Noted before the request, so it holds here even when the request fails.
      learn(markSession(), { onboarded: true });
      await ask({ method: 'POST', path: '/api/me/onboarded' });
    },
    async setKeepsake(key) {
      if (!key) return getAccount();
      const since = markSession();
      // Noted at once, but not over an older one: with `leaf` on record, `stone` leaves it as it
      // is. The reply below may still replace either.
      learn(since, { onboardingToken: getAccount().onboardingToken ?? key });
      const { body } = await ask({ path: '/api/me/onboarding-token', body: { token: key } });
      // A token that another device chose first is the account's.
      const kept = text(body.onboarding_token);
      if (kept) learn(since, { onboardingToken: kept });
      return getAccount();
    },
    async setName(firstName, lastName) {
      const since = markSession();
      const reply = await askName({
        method: 'PATCH',
        path: '/api/me/name',
        body: { first_name: firstName, last_name: lastName },
      });
      if (!reply.ok) return refused(reply, { unanswered: 'account.error.offline' });
      const { body } = reply;
      // The service's spelling goes first and the typed one stands in for what it leaves out. The
      // trim matters for an empty last name, which would otherwise give 'Ada '.
      learn(since, {
        firstName: text(body.firstName, firstName),
        lastName: text(body.lastName, lastName),
        name: text(body.name, `${firstName} ${lastName}`.trim()),
      });
      return { ok: true, account: getAccount() };
    },
    async setTz(tz) {
      const since = markSession();
      // Unlike the keepsake, a zone is recorded only after a success, since the service may refuse
      // it. An empty one is not sent.
      if (tz && (await askTz({ path: '/api/me/tz', body: { tz } })).ok) learn(since, { tz });
    },
    async seedPreferences(preferences) {
      if (preferences.locale || preferences.tz) await ask({ path: '/api/me/preferences/seed', body: preferences });
    },
    // A reply without the field, such as an error, reads as false.
    isPeekOpen: async () => Boolean((await ask({ path: '/api/me', ...SOCIAL })).body.publicProfilePeek),
    setPeekOpen: async (open) =>
      (await askPeek({ path: '/api/me/public-profile-peek', body: { publicProfilePeek: open }, ...SOCIAL })).ok,
  };
}
