import type { Providers, SignInResult } from '../../shared/account';
import { record, text } from '../../shared/read';
import type { System } from '../../shell/contract';
import type { Language } from '../language';
import type { CallService } from '../service/contract';
import { readRefusal } from '../service/refusal';
import { openInBrowser } from '../windows/webAddress';
import type { Account } from './account';
import { type Attempts, INCOMPLETE } from './attempt';
import { doneHtml } from './donePage';
import { CANCELLED, startTrip } from './loopback';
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
      const trip = startTrip({
        open(callback, state) {
          const query = new URLSearchParams({ callback, state, accepted: '1' });
          openInBrowser(system, `${apiBase()}/desktop/auth/${provider}/start?${query}`);
        },
        page: (succeeded) => doneHtml(language, succeeded),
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
