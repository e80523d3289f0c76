import type {
  AccountCallResult,
  AccountLook,
  AccountView,
  ActiveDevice,
  CodeRequest,
  DeletionCode,
  DeletionResult,
  DeviceList,
  DeviceSignOut,
  NewAccount,
  Providers,
  SignInResult,
  SignupResult,
  SignupStep,
} from '../shared/account';
import type { PetCosmetics } from '../shared/pet/look';
import { notice, request } from './operation';

/** A refusal of the service, or its silence, is part of the results: none of these requests fails for it. */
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

  signupRequestEmail: request<(email: string) => SignupStep>('account:signup-request-email'),
  signupVerifyEmail: request<(email: string, code: string) => SignupStep>('account:signup-verify-email'),
  signupComplete: request<(newcomer: NewAccount) => SignupResult>('account:signup-complete'),

  requestSetPasswordCode: request<() => AccountCallResult>('account:request-set-password-code'),
  setPassword: request<(code: string, password: string) => AccountCallResult>('account:set-password'),
  requestTwoFactorCode: request<(channel: string) => AccountCallResult>('account:request-2fa-code'),
  enableTwoFactor: request<(channel: string, code: string) => AccountCallResult>('account:enable-2fa'),
  disableTwoFactor: request<(password: string) => AccountCallResult>('account:disable-2fa'),

  devices: request<() => DeviceList>('account:devices'),
  signOutDevice: request<(id: number) => DeviceSignOut>('account:device-sign-out'),

  deleteAccountCode: request<() => DeletionCode>('account:delete-code'),
  /** A success signs this device out. */
  deleteAccount: request<(code: string) => DeletionResult>('account:delete'),
  /** Whether it was taken back shows in `scheduledForDeletionAt`. */
  cancelDeletion: request<() => AccountView>('account:cancel-deletion'),

  acceptTerms: request<() => SignInResult>('account:accept-terms'),
  markOnboarded: request<() => void>('account:mark-onboarded'),
  /** The first keepsake stays. */
  setOnboardingToken: request<(key: string) => AccountView>('account:set-onboarding-token'),
  setName: request<(firstName: string, lastName: string) => AccountCallResult>('account:set-name'),
  setLocale: request<(locale: string) => void>('account:set-locale'),
  setTz: request<(tz: string) => void>('account:set-tz'),
  /** The values with which this device starts a new account; the service keeps those it has. */
  seedPreferences: request<(preferences: { locale?: string; tz?: string }) => void>('account:seed-preferences'),
  getPublicProfilePeek: request<() => boolean>('account:get-public-profile-peek'),
  /** Answers whether it was saved. */
  setPublicProfilePeek: request<(open: boolean) => boolean>('account:set-public-profile-peek'),
  getCustomization: request<() => AccountLook>('account:get-customization'),
  /** Goes with the pet's name; answers whether it was saved. */
  saveCustomization: request<(look: PetCosmetics) => boolean>('account:save-customization'),

  openAccount: notice<() => void>('account:open-account'),
  openRegister: notice<() => void>('account:open-register'),
  openForgotPassword: notice<() => void>('account:open-forgot-password'),
  openGuidelines: notice<() => void>('account:open-guidelines'),
  openContact: notice<() => void>('account:open-contact'),

  setActiveTokenId: notice<(id: number | null) => void>('account:set-active-token-id'),
  activeDevice: request<() => ActiveDevice>('account:active-device'),
};
