import type { AccountView, ActiveDevice, CodeRequest, Providers, SignInResult } from '../shared/account';
import { notice, request } from './operation';

/** What the service refuses, or does not answer, is part of the results: none of these requests fails for it. */
export const account = {
  /** From memory, without a call. */
  get: request<() => AccountView>('account:get'),
  /** Reads the profile anew; a device that the service no longer knows is signed out. */
  refresh: request<() => AccountView>('account:refresh'),

  signIn: request<(email: string, password: string) => SignInResult>('account:sign-in'),
  verifyTwoFactor: request<(email: string, password: string, code: string) => SignInResult>('account:verify-2fa'),
  resendTwoFactor: request<(email: string, password: string, channel?: string) => SignInResult>('account:resend-2fa'),
  requestEmailOtp: request<(email: string) => CodeRequest>('account:request-email-otp'),
  verifyEmailOtp: request<(email: string, code: string) => SignInResult>('account:verify-email-otp'),
  requestPhoneOtp: request<(phone: string, country?: string) => CodeRequest>('account:request-phone-otp'),
  verifyPhoneOtp: request<(phone: string, code: string, country?: string) => SignInResult>('account:verify-phone-otp'),
  /** Answers once the browser is back, five minutes have passed, or `cancelOauth` was asked for. */
  signInWithProvider: request<(provider: keyof Providers) => SignInResult>('account:sign-in-provider'),
  cancelOauth: request<() => void>('account:cancel-oauth'),
  providers: request<() => Providers>('account:providers'),
  signOut: request<() => AccountView>('account:sign-out'),

  setLocale: request<(locale: string) => void>('account:set-locale'),
  setActiveTokenId: notice<(id: number | null) => void>('account:set-active-token-id'),
  activeDevice: request<() => ActiveDevice>('account:active-device'),
};
