import { useState } from 'react';
import type { Providers, SignInResult } from '../../../../../shared/account';
import { useTovrin } from '../../../store/index';
import { enter, type SignedIn } from '../enter';

/** What all ways to sign in share: one request at a time, and a line for what no field is to blame for. */
export function useAttempt(onSignedIn?: (account: SignedIn) => void) {
  const [pending, setPending] = useState<'signingIn' | keyof Providers | null>(null);
  const [status, setStatus] = useState<{ tone: 'good' | 'wrong'; text: string } | null>(null);
  return {
    pending,
    setPending,
    status,
    clearStatus: () => setStatus(null),
    fail: (text: string) => setStatus({ tone: 'wrong', text }),
    /** Null when the question did not even reach the core. */
    async ask<Answer>(request: Promise<Answer>): Promise<Answer | null> {
      setPending('signingIn');
      const answer = await request.catch(() => null);
      setPending(null);
      return answer;
    },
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
