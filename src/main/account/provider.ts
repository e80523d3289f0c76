import type { Providers, SignInResult } from '../../shared/account';
import { record } from '../../shared/read';
import type { System } from '../../shell/contract';
import type { Language } from '../language';
import type { CallService } from '../service/contract';
import { readRefusal } from '../service/refusal';
import { openInBrowser } from '../windows/webAddress';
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
  cancel(): void;
}

interface Parts {
  attempts: Attempts;
  callService: CallService;
  apiBase(): string;
  system: System;
  language: Pick<Language, 'getLang' | 'mt'>;
}

export function createProviderSignIn({ attempts, callService, apiBase, system, language }: Parts): ProviderSignIn {
  const { post, device, failed, unanswered, finish } = attempts;
  let cancel = () => {};

  return {
    async providers() {
      const outcome = await callService({ path: '/api/auth/providers', as: 'nobody', timeoutMs: ACCOUNT_TIMEOUT_MS });
      const { google, apple } = record(outcome.kind === 'answer' && outcome.ok ? outcome.body : null);
      return { google: Boolean(google), apple: Boolean(apple) };
    },
    async signInWith(provider) {
      cancel();
      const trip = startTrip({
        open(callback, state) {
          const query = new URLSearchParams({ callback, state, accepted: '1' });
          openInBrowser(system, `${apiBase()}/desktop/auth/${provider}/start?${query}`);
        },
        page: (succeeded) => doneHtml(language, succeeded),
      });
      cancel = trip.cancel;
      const back = await trip.back;
      if ('failure' in back) return failed(back.failure, back.message);

      const outcome = await post('desktop/exchange', { code: back.code, ...device() });
      if (outcome.kind !== 'answer') return unanswered(outcome);
      if (!outcome.ok) return failed('server', readRefusal(outcome.body).message || INCOMPLETE);
      return finish(outcome.body, '', INCOMPLETE);
    },
    cancel: () => cancel(),
  };
}
