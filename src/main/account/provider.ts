import type { Providers, SignInFailure, SignInResult } from '../../shared/account';
import { record, text } from '../../shared/read';
import type { System } from '../../shell/contract';
import type { Language } from '../language';
import type { CallService } from '../service/contract';
import { readRefusal } from '../service/refusal';
import { openInBrowser } from '../windows/webAddress';
import type { Account } from './account';
import { type Attempts, INCOMPLETE } from './attempt';
import { doneHtml } from './donePage';
import { startTrip } from './loopback';
import { ACCOUNT_TIMEOUT_MS } from './record';

/** Signing in at Google or Apple, which happens in the user's browser. */
export interface ProviderSignIn {
  /** Which of them the service offers. */
  providers(): Promise<Providers>;
  /** Answers when the browser has come back, or nobody waits for it any more. */
  signInWith(provider: keyof Providers): Promise<SignInResult>;
  /** Nobody is signed in by the last one, also when the browser is back already and the page has yet to hear of it. */
  cancel(): void;
}

interface Parts {
  attempts: Attempts;
  account: Pick<Account, 'takeBack'>;
  callService: CallService;
  apiBase(): string;
  system: System;
  language: Pick<Language, 'getLang' | 'mt'>;
}

/** The result with which the browser came back. */
type Return = { code: string } | { failure: SignInFailure; message: string };

const CANCELLED = 'OAUTH_CANCELLED';
const WHY: Readonly<Record<string, string>> = { timeout: 'Sign-in timed out.', cancelled: CANCELLED };
const REASON_MAX = 300;

export function createProviderSignIn(parts: Parts): ProviderSignIn {
  const { attempts, account, callService, apiBase, system, language } = parts;
  const { post, device, failed, unanswered, finish } = attempts;
  let last = { isOver: true, cancel() {} };

  return {
    async providers() {
      const outcome = await callService({ path: '/api/auth/providers', as: 'nobody', timeoutMs: ACCOUNT_TIMEOUT_MS });
      const { google, apple } = record(outcome.kind === 'answer' && outcome.ok ? outcome.body : null);
      return { google: Boolean(google), apple: Boolean(apple) };
    },
    async signInWith(provider) {
      if (!last.isOver) last.cancel();
      const trip = startTrip<Return>({
        open(callback, state) {
          const query = new URLSearchParams({ callback, state, accepted: '1' });
          openInBrowser(system, `${apiBase()}/desktop/auth/${provider}/start?${query}`);
        },
        read: readReturn,
        ended: (why, message) => ({ failure: 'unknown', message: WHY[why] ?? message }),
        page: (back) => doneHtml(language, { title: 'code' in back && 'oauth.done.title', body: 'oauth.done.body' }),
      });
      let token = '';
      let isCancelled = false;
      const own = {
        isOver: false,
        cancel() {
          isCancelled = true;
          trip.cancel();
          if (token) account.takeBack(token);
        },
      };
      last = own;

      async function arrive(): Promise<SignInResult> {
        const back = await trip.back;
        if ('failure' in back) return failed(back.failure, back.message);
        const outcome = await post('desktop/exchange', { code: back.code, ...device() });
        if (outcome.kind !== 'answer') return unanswered(outcome);
        if (!outcome.ok) return failed('server', readRefusal(outcome.body).message || INCOMPLETE);
        token = text(record(outcome.body).token);
        if (!isCancelled) return finish(outcome.body, '', INCOMPLETE);
        if (token) account.takeBack(token);
        return failed('unknown', CANCELLED);
      }
      const result = await arrive();
      own.isOver = true;
      return result;
    },
    cancel: () => last.cancel(),
  };
}

/** Anything on this machine can call the listener: only who knows the state of this trip has come from it. */
function readReturn(query: URLSearchParams, state: string): Return {
  const code = query.get('code');
  const given = query.get('state');
  const reason = query.get('error') === 'oauth_failed' && plain(query.get('error_description') ?? '');
  // A trip that failed early may have lost its state; a reason signs nobody in.
  if (reason && (given === null || given === state)) return { failure: 'collision', message: reason };
  if (code && given === state) return { code };
  return { failure: 'unknown', message: 'Sign-in was cancelled or could not be verified.' };
}

/** Anybody may have written it: one line of text, and not a long one. */
const plain = (words: string): string =>
  words
    .replace(/[\p{C}\s]+/gu, ' ')
    .trim()
    .slice(0, REASON_MAX);
