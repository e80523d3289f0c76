import { useState } from 'react';
import type { AccountCallResult, AccountView } from '../../../../shared/account';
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

/** Shows how the account stands, as an answer has told or else as the service says now; null when nobody can say. */
export async function showAccount(told?: AccountView): Promise<AccountView | null> {
  const account = told ?? (await window.api.account.refresh().catch(() => null));
  if (account) await useTovrin.getState().setAccount(account);
  return account;
}

/**
 * A change of the account, until the page knows what has become of it. The answer may be lost, and not the request: a
 * change that `isMade` finds in the account is a success, whatever was answered.
 */
export async function change(
  request: Promise<AccountCallResult>,
  isMade: (account: AccountView) => boolean,
): Promise<AccountCallResult | null> {
  const result = await request.catch(() => null);
  const account = await showAccount(result?.account);
  return account?.signedIn && isMade(account) ? { ok: true } : result;
}
