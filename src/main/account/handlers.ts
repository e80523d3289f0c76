/*
 * Answers the account calls that come over the bridge. It builds the parts for sign-in, sign-up,
 * security, devices, deletion and profile once, then maps each call name to a method of one of
 * them. Arguments arrive as a list of unknown values, so the handlers shape them with `typed`,
 * `text`, `isNumber` or `record` before they hand them on; only the device id goes on as it is.
 */
import type { account as area } from '../../bridge/account';
import { isNumber, record, text } from '../../shared/read';
import { SITE } from '../../shared/site';
import type { BuildFacts, System } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Language } from '../language';
import type { CallService } from '../service/contract';
import type { MarkSession } from '../service/since';
import { openInBrowser } from '../windows/webAddress';
import type { Account } from './account';
import { createAttempts } from './attempt';
import { createAsk } from './calls';
import { createDeletion } from './deletion';
import { createDevices } from './devices';
import type { AccountPet } from './look';
import { createProfile } from './profile';
import { createProviderSignIn } from './provider';
import { createSecurity } from './security';
import { createSignIn, type Recipient } from './signIn';
import { createSignUp } from './signUp';

interface Parts {
  account: Account;
  petLook: AccountPet;
  markSession: MarkSession;
  build: Pick<BuildFacts, 'platform'>;
  system: System;
  language: Language;
  callService: CallService;
  apiBase(): string;
}

/** A typed text brings blanks along; a password may mean them. */
const typed = (value: unknown): string => text(value).trim();
const byEmail = (email: unknown): Recipient => ({ email: typed(email) });
const byPhone = (phone: unknown, country: unknown): Recipient => ({ phone: typed(phone), country: typed(country) });

export function accountHandlers(parts: Parts): HandlersOf<typeof area> {
  const { account, petLook, system, language } = parts;
  // One instance for password, provider and sign-up, so that these ways in share their attempts
  // instead of each keeping its own.
  const attempts = createAttempts(parts);
  const signIn = createSignIn({ attempts, account });
  const provider = createProviderSignIn({ ...parts, attempts });
  const ask = createAsk(parts.callService);
  const signUp = createSignUp({ ask, attempts, getLang: language.getLang });
  const security = createSecurity({ ask, account });
  const devices = createDevices(ask);
  const deletion = createDeletion({ ...parts, ask });
  const profile = createProfile({ ...parts, ask });
  // Gives back a function, so nothing opens while the handlers are being built; the browser is
  // called when the call comes.
  const open = (path: string) => () => openInBrowser(system, SITE + path);
  return {
    get: account.getAccount,
    refresh: account.refresh,

    signIn: ([email, password]) => signIn.withPassword(typed(email), text(password)),
    // The second step sends email and password again along with the code, so nothing here has to
    // remember them between the two calls.
    verifyTwoFactor: ([email, password, code]) => signIn.withPassword(typed(email), text(password), typed(code)),
    resendTwoFactor: ([email, password, channel]) =>
      signIn.resendSecondStep(typed(email), text(password), typed(channel)),
    requestEmailOtp: ([email]) => signIn.requestCode(byEmail(email)),
    verifyEmailOtp: ([email, code]) => signIn.withCode(byEmail(email), typed(code)),
    requestPhoneOtp: ([phone, country]) => signIn.requestCode(byPhone(phone, country)),
    verifyPhoneOtp: ([phone, code, country]) => signIn.withCode(byPhone(phone, country), typed(code)),
    // Any name but `apple` means Google, a missing one included.
    signInWithProvider: ([name]) => provider.signInWith(name === 'apple' ? 'apple' : 'google'),
    cancelOauth: provider.cancel,
    providers: provider.providers,
    signOut: account.signOut,

    signupRequestEmail: ([email]) => signUp.requestCode(typed(email)),
    signupVerifyEmail: ([email, code]) => signUp.checkCode(typed(email), typed(code)),
    signupComplete([newcomer]) {
      const { signupToken, email, firstName, lastName, accepted } = record(newcomer);
      const names = { firstName: typed(firstName), lastName: typed(lastName) };
      // Only a real `true` counts as consent; 'true' or 1 does not. The token, unlike the typed
      // fields, goes on untrimmed.
      return signUp.complete({
        signupToken: text(signupToken),
        email: typed(email),
        ...names,
        accepted: accepted === true,
      });
    },

    requestSetPasswordCode: security.requestPasswordCode,
    // The code loses its outer blanks, the password keeps them: ' a b ' is handed on just as it
    // was typed.
    setPassword: ([code, password]) => security.setPassword(typed(code), text(password)),
    requestTwoFactorCode: ([channel]) => security.requestTwoFactorCode(text(channel)),
    enableTwoFactor: ([channel, code]) => security.enableTwoFactor(text(channel), typed(code)),
    disableTwoFactor: ([password]) => security.disableTwoFactor(text(password)),

    devices: devices.list,
    // `devices.signOut` checks the id itself and answers `failed` for one it cannot use.
    signOutDevice: ([id]) => devices.signOut(id),

    deleteAccountCode: deletion.requestCode,
    deleteAccount: ([code]) => deletion.confirm(typed(code)),
    cancelDeletion: account.cancelDeletion,

    acceptTerms: profile.acceptTerms,
    markOnboarded: profile.markOnboarded,
    // The onboarding token goes by the name of keepsake in `profile`. An empty one changes nothing
    // there.
    setOnboardingToken: ([key]) => profile.setKeepsake(text(key)),
    // Outer blanks stay on here; the name that the service sends back takes precedence over the
    // typed one.
    setName: ([firstName, lastName]) => profile.setName(text(firstName), text(lastName)),
    setLocale: ([locale]) => account.setLocale(text(locale)),
    setTz: ([tz]) => profile.setTz(text(tz)),
    seedPreferences: ([preferences]) => profile.seedPreferences(record(preferences)),
    getPublicProfilePeek: profile.isPeekOpen,
    // Anything but `true` closes the peek, so a malformed call cannot open the profile.
    setPublicProfilePeek: ([peekOpen]) => profile.setPeekOpen(peekOpen === true),
    getCustomization: petLook.get,
    saveCustomization: ([look]) => petLook.save(record(look)),

    openAccount: open('/dashboard/account'),
    openRegister: open('/register'),
    openForgotPassword: open('/forgot-password'),
    openGuidelines: open('/guidelines'),
    openContact: open('/contact'),

    setActiveTokenId: ([id]) => account.setActiveTokenId(isNumber(id) ? id : null),
    activeDevice: account.activeDevice,
  };
}
