import { useState } from 'react';
import type { Providers, SignInResult } from '../../../../../shared/account';
import { useTovrin } from '../../../store/index';
import { enter, type SignedIn } from '../enter';
import { useRequest } from '../request';

/** Shared by all ways to sign in: one request at a time, and a line for faults that belong to no field. */
export function useAttempt(onSignedIn?: (account: SignedIn) => void) {
  const request = useRequest<'signIn' | keyof Providers>();
  const [status, setStatus] = useState<{ tone: 'good' | 'wrong'; text: string } | null>(null);
  return {
    ...request,
    status,
    clearStatus: () => setStatus(null),
    fail: (text: string) => setStatus({ tone: 'wrong', text }),
    succeed({ account }: Pick<SignInResult, 'account'>): void {
      setStatus({ tone: 'good', text: useTovrin.getState().t('account.signedIn') });
      enter(account, onSignedIn);
    },
  };
}
export type Attempt = ReturnType<typeof useAttempt>;

/** Why it did not succeed. A provider's page has said so in its own words. */
export function errorText(result: SignInResult | null): string {
  const { code = 'unknown', message = '' } = result ?? {};
  if (code === 'collision' && message) return message;
  return useTovrin.getState().t(`account.error.${code === 'collision' ? 'unknown' : code}`);
}
