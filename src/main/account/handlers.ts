import type { account as area } from '../../bridge/account';
import { isNumber, text } from '../../shared/read';
import type { BuildFacts, System } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Language } from '../language';
import type { CallService } from '../service/contract';
import type { Account } from './account';
import { createAttempts } from './attempt';
import { createProviderSignIn } from './provider';
import { createSignIn, type Recipient } from './signIn';

interface Parts {
  account: Account;
  build: Pick<BuildFacts, 'platform'>;
  system: System;
  language: Language;
  callService: CallService;
  apiBase(): string;
}

/** What somebody types brings blanks along; a password may mean them. */
const typed = (value: unknown): string => text(value).trim();
const byEmail = (email: unknown): Recipient => ({ email: typed(email) });
const byPhone = (phone: unknown, country: unknown): Recipient => ({ phone: typed(phone), country: typed(country) });

export function accountHandlers(parts: Parts): HandlersOf<typeof area> {
  const { account } = parts;
  const attempts = createAttempts(parts);
  const signIn = createSignIn({ attempts, account });
  const provider = createProviderSignIn({ ...parts, attempts });
  return {
    get: account.getAccount,
    refresh: account.refresh,

    signIn: ([email, password]) => signIn.withPassword(typed(email), text(password)),
    verifyTwoFactor: ([email, password, code]) => signIn.withPassword(typed(email), text(password), typed(code)),
    resendTwoFactor: ([email, password, channel]) =>
      signIn.resendSecondStep(typed(email), text(password), typed(channel)),
    requestEmailOtp: ([email]) => signIn.requestCode(byEmail(email)),
    verifyEmailOtp: ([email, code]) => signIn.withCode(byEmail(email), typed(code)),
    requestPhoneOtp: ([phone, country]) => signIn.requestCode(byPhone(phone, country)),
    verifyPhoneOtp: ([phone, code, country]) => signIn.withCode(byPhone(phone, country), typed(code)),
    signInWithProvider: ([name]) => provider.signInWith(name === 'apple' ? 'apple' : 'google'),
    cancelOauth: provider.cancel,
    providers: provider.providers,
    signOut: account.signOut,

    setLocale: ([locale]) => account.setLocale(text(locale)),
    setActiveTokenId: ([id]) => account.setActiveTokenId(isNumber(id) ? id : null),
    activeDevice: account.activeDevice,
  };
}
