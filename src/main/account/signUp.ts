import type { SignupFailure, SignupResult, SignupStep } from '../../shared/account';
import { type Json, text } from '../../shared/read';
import type { Attempts } from './attempt';
import type { Ask, Reply } from './calls';

/**
 * Makes an account in three steps: a code goes to the address, the code brings a ticket, and the ticket with a name signs
 * in. Nothing of it is kept here.
 */
export interface SignUp {
  requestCode(email: string): Promise<SignupStep>;
  checkCode(email: string, code: string): Promise<SignupStep>;
  complete(newcomer: Newcomer): Promise<SignupResult>;
}

interface Newcomer {
  signupToken: string;
  email: string;
  firstName: string;
  lastName: string;
  accepted: boolean;
}

interface Parts {
  ask: Ask;
  attempts: Pick<Attempts, 'device' | 'failed' | 'finish'>;
  getLang(): string;
}

const NOT_CREATED = 'Could not create the account.';
const NOT_ACCEPTED = 'Confirm that you are 18 or older and accept the Terms and Privacy Policy.';

export function createSignUp({ ask, attempts, getLang }: Parts): SignUp {
  const post = (step: string, body: Json) => ask({ path: `/api/auth/register/email/${step}`, body, as: 'nobody' });

  function notCreated(why: SignupFailure, message = ''): SignupResult {
    const code = why === 'server' || why === 'network' || why === 'timeout' ? why : 'unknown';
    return { ...attempts.failed(code, message || NOT_CREATED), signupCode: why };
  }

  return {
    async requestCode(email) {
      const reply = await post('request', { email, locale: getLang() });
      const { status, refusal } = reply;
      if (status === 200) return { ok: true };
      if (status === 409 && refusal.error === 'account_exists') return refused('exists', refusal.message);
      if (status === 422) return refused('invalid', refusal.fields.email || refusal.message);
      return refused(whyRefused(reply), status === 429 ? refusal.message : '');
    },

    async checkCode(email, code) {
      const reply = await post('verify', { email, code });
      const signupToken = text(reply.body.signup_token);
      if (reply.status === 200) return signupToken.trim() ? { ok: true, signupToken } : refused('server');
      if (reply.status !== 422) return refused(whyRefused(reply));
      return refused(reply.refusal.error === 'too_many_attempts' ? 'usedUp' : 'otp');
    },

    async complete({ signupToken, email, firstName, lastName, accepted }) {
      if (!accepted) return notCreated('invalid', NOT_ACCEPTED);
      const names = { first_name: firstName, last_name: lastName };
      const body = { signup_token: signupToken, ...names, accepted, ...attempts.device() };
      const reply = await post('complete', body);
      const { status, refusal } = reply;
      if (status === 200) {
        const result = await attempts.finish(reply.body, email, NOT_CREATED);
        return result.ok ? result : { ...result, signupCode: result.code === 'server' ? 'server' : 'unknown' };
      }
      if (status !== 422) return notCreated(whyRefused(reply), reply.silence && refusal.message);
      // Another name would not help a ticket that is no longer good.
      if (refusal.fields.signup_token) return notCreated('expired');
      if (refusal.fields.first_name) return notCreated('name', refusal.fields.first_name);
      return notCreated('invalid', refusal.message);
    },
  };
}

const refused = (code: SignupFailure, message = ''): SignupStep => ({
  ok: false,
  code,
  message: message || undefined,
});

/** The meaning of a refusal, the same at every step. */
function whyRefused({ status, silence }: Reply): SignupFailure {
  if (silence) return silence === 'signedOut' ? 'unknown' : silence;
  if (status === 404 || status === 405) return 'unavailable';
  if (status === 429) return 'throttled';
  return status >= 500 ? 'server' : 'unknown';
}
