import { useState } from 'react';
import type { DeletionRefusal } from '../../../../../shared/account';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { isFullCode } from '../CodeField';
import { useRequest } from '../request';
import { useSentCode } from '../sentCode';

/**
 * Deleting the account, which is planned first and can be taken back for some weeks
 *
 *   explained ── send ──▶ code ── confirm ──▶ planned, and signed out here
 */
export function useDeletion() {
  const t = useT();
  /** As it was before: the deletion signs this computer out. */
  const [account] = useState(() => useTovrin.getState().account);
  const [step, setStep] = useState<'explain' | 'code' | 'done'>('explain');
  const { busy, ask } = useRequest<'send' | 'delete'>();
  const [channel, setChannel] = useState<'email' | 'phone'>(account?.email ? 'email' : 'phone');
  const [minutes, setMinutes] = useState(0);
  const [code, setCode] = useState('');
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
    else if (reason === 'signedOut') {
      setError(t('account.delete.error.signedOut'));
      // The rest of the page learns of it too.
      window.api.account.refresh().then(setAccount, () => undefined);
    } else setError(t('account.delete.error.unknown'));
  }

  const canConfirm = !busy && !sent.usedUp && isFullCode(code) && code !== lastRefused;
  return {
    account,
    step,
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
      void ask('send', window.api.account.deleteAccountCode(), (answer) => {
        if (!answer?.ok) return refuse(answer ?? { reason: 'unknown' });
        setChannel(answer.channel);
        setMinutes(answer.expiresInMinutes);
        setCode('');
        setLastRefused('');
        sent.noteSent();
        setStep('code');
      });
    },
    confirm() {
      if (!canConfirm) return;
      setError('');
      void ask('delete', window.api.account.deleteAccount(code), (answer) => {
        if (answer?.ok) {
          setAccount(answer.account);
          setScheduledFor(answer.scheduledFor);
          setStep('done');
        } else if (answer?.reason === 'codeWrong' || answer?.reason === 'codeUsedUp') {
          const spent = answer.reason === 'codeUsedUp';
          const locked = sent.noteRefused(spent);
          if (locked || spent) setCode('');
          else setLastRefused(code);
          if (!locked) setError(t(spent ? 'account.error.codeSpent' : 'account.error.otp'));
        } else refuse(answer ?? { reason: 'unknown' });
      });
    },
  };
}
