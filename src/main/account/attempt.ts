import { hostname } from 'node:os';
import type { SignInFailure, SignInResult } from '../../shared/account';
import { type Json, record, text } from '../../shared/read';
import type { BuildFacts } from '../../shell/contract';
import type { CallService, Outcome } from '../service/contract';
import type { Account } from './account';
import { ACCOUNT_TIMEOUT_MS } from './record';

type Answer = Extract<Outcome, { kind: 'answer' }>;

/** Shared by every way to sign in: the call before anybody is signed in, and how an attempt ends. */
export interface Attempts {
  /** Posts below `/api/auth/`, in nobody's name. */
  post(path: string, body: Json): Promise<Outcome>;
  /** How this device presents itself when it asks for a token. */
  device(): { device_name: string; platform: string };
  failed(code: SignInFailure, message: string): SignInResult;
  unanswered(outcome: Exclude<Outcome, Answer>): SignInResult;
  /** Signs in with the token of a success; `email` is what the user has typed, `without` what an answer without one says. */
  finish(body: unknown, email: string, without: string): Promise<SignInResult>;
}

interface Parts {
  build: Pick<BuildFacts, 'platform'>;
  callService: CallService;
  account: Pick<Account, 'getAccount' | 'hasDocuments' | 'adoptToken'>;
}

const FAILED = 'Sign-in failed.';
export const INCOMPLETE = 'Could not complete sign-in.';

export function createAttempts({ build, callService, account }: Parts): Attempts {
  const failed = (code: SignInFailure, message: string): SignInResult => ({
    ok: false,
    code,
    message,
    account: account.getAccount(),
  });
  return {
    failed,
    post: (path, body) => callService({ path: `/api/auth/${path}`, body, as: 'nobody', timeoutMs: ACCOUNT_TIMEOUT_MS }),
    device: () => ({ device_name: hostname() || 'Desktop', platform: build.platform === 'darwin' ? 'mac' : 'win' }),
    unanswered(outcome) {
      if (outcome.kind !== 'no-answer') return failed('unknown', FAILED);
      return failed(outcome.why === 'timeout' ? 'timeout' : 'network', text(Object(outcome.error).message) || FAILED);
    },
    async finish(body, email, without) {
      const { token, usedDesktopBefore } = record(body);
      if (!text(token)) return failed('server', without);
      const before = usedDesktopBefore === true;
      if (!(await account.adoptToken(text(token), email, before))) return failed('unknown', FAILED);
      const known = before || account.hasDocuments();
      return { ok: true, message: 'Signed in.', account: { ...account.getAccount(), usedDesktopBefore: known } };
    },
  };
}
