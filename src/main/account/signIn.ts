import type { CodeRequest, SignInResult } from '../../shared/account';
import { type Json, record, text, texts } from '../../shared/read';
import { readRefusal } from '../service/refusal';
import type { Account } from './account';
import { type Attempts, INCOMPLETE } from './attempt';

/** Signing in with a password, perhaps with a code after it, or with a code alone. Nothing of it fails or is kept here. */
export interface SignIn {
  /** With a password, and the code that the service may have asked for. */
  withPassword(email: string, password: string, code?: string): Promise<SignInResult>;
  /** Never signs in: the answer says where the new code went. */
  resendSecondStep(email: string, password: string, channel?: string): Promise<SignInResult>;
  requestCode(to: Recipient): Promise<CodeRequest>;
  withCode(to: Recipient, code: string): Promise<SignInResult>;
}

/** Where a one-time code goes; `country` is that of a phone number that does not name it. */
export type Recipient = { email: string } | { phone: string; country?: string };

const NO_MATCH = 'Those credentials did not match.';
const WRONG_CODE = 'That code is incorrect or expired.';

export function createSignIn({ attempts, account }: { attempts: Attempts; account: Account }): SignIn {
  const { post, device, failed, unanswered, finish } = attempts;

  function secondStep(body: unknown): SignInResult {
    const { two_factor_required, channel, channels } = record(body);
    return {
      ok: false,
      message: '',
      twoFactorRequired: two_factor_required === true,
      channel: text(channel) || undefined,
      channels: texts(channels),
      account: account.getAccount(),
    };
  }

  return {
    async withPassword(email, password, code = '') {
      const step = code ? { path: 'token/2fa', more: { code } } : { path: 'token', more: {} };
      const outcome = await post(step.path, { email, password, ...device(), ...step.more });
      if (outcome.kind !== 'answer') return unanswered(outcome);
      const { ok, status, body } = outcome;
      if (status === 409) return failed('server', INCOMPLETE);
      if (status === 401 || status === 422) {
        return code ? failed('otp', readRefusal(body).fields.code || WRONG_CODE) : failed('credentials', NO_MATCH);
      }
      if (!ok) return failed('server', `Sign-in failed (${status}).`);
      if (record(body).two_factor_required === true) return secondStep(body);
      return finish(body, email, 'No token returned.');
    },

    async resendSecondStep(email, password, channel) {
      const outcome = await post('token/2fa/resend', { email, password, ...(channel && { channel }) });
      if (outcome.kind !== 'answer') return unanswered(outcome);
      const { ok, status, body } = outcome;
      if (status === 401 || status === 422) return failed('credentials', NO_MATCH);
      return ok ? secondStep(body) : failed('server', `Could not send a new code (${status}).`);
    },

    async requestCode(to) {
      const outcome = await post(`otp/${kindOf(to)}/request`, bodyOf(to));
      if (outcome.kind === 'no-answer') return { ok: false, code: outcome.why === 'timeout' ? 'timeout' : 'network' };
      if (outcome.kind !== 'answer') return { ok: false };
      if (outcome.status === 429) return { ok: false, message: readRefusal(outcome.body).message || undefined };
      // Any other refusal would tell strangers who has an account; 426 says that this version is served no more.
      return { ok: outcome.status < 500 && outcome.status !== 426 };
    },

    async withCode(to, code) {
      const outcome = await post(`otp/${kindOf(to)}/verify`, { ...bodyOf(to), ...device(), code });
      if (outcome.kind !== 'answer') return unanswered(outcome);
      const { ok, status, body } = outcome;
      const { message } = readRefusal(body);
      if (status === 409) return failed('server', INCOMPLETE);
      if (status === 422) return failed('otp', message || WRONG_CODE);
      if (!ok) return failed('server', message || INCOMPLETE);
      return finish(body, 'email' in to ? to.email : '', INCOMPLETE);
    },
  };
}

const kindOf = (to: Recipient) => ('email' in to ? 'email' : 'phone');

const bodyOf = (to: Recipient): Json =>
  'email' in to ? { email: to.email } : { phone: to.phone, ...(to.country && { phone_country: to.country }) };
