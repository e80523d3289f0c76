/*
 * Runs the deletion from the first explanation to the planned date. Each request goes through
 * `heard`, which looks up the account after a failure, and then through `ask`, which keeps `busy`
 * set until that is done too. The hook works on its own copy of the account, so the dialog can
 * still name the address when the store has already been signed out.
 */
import { useState } from 'react';
import type { DeletionCode, DeletionRefusal, DeletionResult } from '../../../../../shared/account';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { isFullCode } from '../CodeField';
import { showAccount, useRequest } from '../request';
import { useSentCode } from '../sentCode';

/**
 * Deleting the account, which is planned first and can be taken back for some weeks
 *
 *   explained ── send ──▶ code ── confirm ──▶ planned, and signed out here
 *
 * A user who has planned it before, perhaps by a request whose answer was lost, is only told so.
 */
export function useDeletion() {
  const t = useT();
  /** As it was before: the deletion signs this computer out. */
  const [account, setCopy] = useState(() => useTovrin.getState().account);
  // "planned" is missing here because it is derived below from the copy of the account, where it
  // overrides whatever step this holds.
  const [step, setStep] = useState<'explain' | 'code' | 'done'>('explain');
  const { busy, ask } = useRequest<'send' | 'delete'>();
  // A first guess, until the answer to `send` names the channel that was used.
  const [channel, setChannel] = useState<'email' | 'phone'>(account?.email ? 'email' : 'phone');
  const [minutes, setMinutes] = useState(0);
  const [code, setCode] = useState('');
  // The code that was refused last. It cannot be sent again until a digit changes or a new code
  // has been sent.
  const [lastRefused, setLastRefused] = useState('');
  const [error, setError] = useState('');
  const [websiteUrl, setWebsiteUrl] = useState('');
  const [scheduledFor, setScheduledFor] = useState('');
  const sent = useSentCode(channel);
  const { setAccount } = useTovrin.getState();

  function refuse({ reason, message, websiteUrl = '' }: Omit<DeletionRefusal, 'ok'>): void {
    if (reason === 'unavailable') setWebsiteUrl(websiteUrl);
    else if (reason === 'throttled' || reason === 'noContact') setError(message || t(`account.delete.error.${reason}`));
    else if (reason === 'network' || reason === 'timeout' || reason === 'server')
      setError(t(`account.error.${reason}`));
    else if (reason === 'signedOut') setError(t('account.delete.error.signedOut'));
    else setError(t('account.delete.error.unknown'));
  }

  /** After a failure the page learns how the account stands. */
  async function heard<Answer extends DeletionCode | DeletionResult>(request: Promise<Answer>): Promise<Answer | null> {
    // A request that fails outright becomes null and is treated like a refusal without a reason.
    const answer = await request.catch(() => null);
    const now = answer?.ok ? null : await showAccount();
    // The copy is replaced only if a deletion is planned. Any other account, a signed-out one for
    // instance, would take away the address that the steps show.
    if (now?.scheduledForDeletionAt) setCopy(now);
    return answer;
  }

  // After 111111 was refused, 111111 stays blocked and 111112 can be sent.
  const canConfirm = !busy && !sent.usedUp && isFullCode(code) && code !== lastRefused;
  return {
    account,
    step: account?.scheduledForDeletionAt ? ('planned' as const) : step,
    busy,
    channel,
    minutes,
    code,
    error,
    websiteUrl,
    scheduledFor,
    sent,
    canConfirm,
    changeCode(code: string) {
      setCode(code);
      setError('');
    },
    send() {
      if (busy) return;
      setError('');
      void ask('send', heard(window.api.account.deleteAccountCode()), (answer) => {
        if (!answer?.ok) return refuse(answer ?? { reason: 'unknown' });
        setChannel(answer.channel);
        setMinutes(answer.expiresInMinutes);
        // The digits typed so far belonged to the code before, and so did the refusal.
        setCode('');
        setLastRefused('');
        sent.noteSent();
        setStep('code');
      });
    },
    confirm() {
      if (!canConfirm) return;
      setError('');
      void ask('delete', heard(window.api.account.deleteAccount(code)), (answer) => {
        if (answer?.ok) {
          // Changes the store but not the copy, so the step becomes "done" and not "planned".
          setAccount(answer.account);
          setScheduledFor(answer.scheduledFor);
          setStep('done');
        } else if (answer?.reason === 'codeWrong' || answer?.reason === 'codeUsedUp') {
          const spent = answer.reason === 'codeUsedUp';
          // `spent` is what the service says of the code, `locked` is whether the page takes no
          // more tries for it.
          const locked = sent.noteRefused(spent);
          // A merely wrong code stays in the boxes to be corrected; one that is used up is
          // cleared.
          if (locked || spent) setCode('');
          else setLastRefused(code);
          // For a locked code the dialog draws a remark of its own.
          if (!locked) setError(t(spent ? 'account.error.codeSpent' : 'account.error.otp'));
        } else refuse(answer ?? { reason: 'unknown' });
      });
    },
  };
}
