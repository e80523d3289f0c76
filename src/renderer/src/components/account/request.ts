import { useState } from 'react';
import type { AccountCallResult } from '../../../../shared/account';
import { useTovrin } from '../../store/index';

/**
 * Requests about the account. They may change who is here, after which `useBusy` drops an answer; these count. The page
 * asks nothing else while `busy` names one. `settle` gets the answer, or null when the question did not even reach the
 * core; its changes are drawn together with the end of the wait, so that the keyboard finds the field that needs it.
 */
export function useRequest<What extends string>() {
  const [busy, setBusy] = useState<What | null>(null);
  return {
    busy,
    setBusy,
    async ask<Answer>(what: What, request: Promise<Answer>, settle: (answer: Answer | null) => void): Promise<void> {
      setBusy(what);
      const answer = await request.catch(() => null);
      setBusy(null);
      settle(answer);
    },
  };
}

/** A change of the account, until the page knows what has become of it. */
export async function change(request: Promise<AccountCallResult>): Promise<AccountCallResult> {
  const result = await request;
  if (result.ok) await window.api.account.refresh().then(useTovrin.getState().setAccount, () => undefined);
  return result;
}
