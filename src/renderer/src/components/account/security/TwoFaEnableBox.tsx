/*
 * Turns on the second step of signing in by having the user enter a code sent over the channel
 * they picked. TwoFaEnableBox adds the frame, while TwoFaEnableInner does the work and can also
 * stand inside another box. It asks for a code for the chosen channel, then sends channel and code
 * back together, and calls onDone when that succeeds. The channel can be picked only before the
 * first code is sent.
 */
import { useState } from 'react';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { change, useRequest } from '../request';
import { useSentCode } from '../sentCode';
import { SecurityBox } from './Description';
import { callErrorText, SendForm, SentForm } from './SentForm';

interface TwoFaEnableBoxProps {
  /** The second step is on. */
  onDone: () => void;
  onCancel: () => void;
}

export function TwoFaEnableBox({ onDone, onCancel }: TwoFaEnableBoxProps) {
  const t = useT();
  return (
    <SecurityBox title={t('account.2fa.enableTitle')} subtitle={t('account.2fa.desc')} onClose={onCancel}>
      <TwoFaEnableInner onDone={onDone} />
    </SecurityBox>
  );
}

/**
 * One shared array keeps the selector's result the same reference while the account has no
 * channels; a new [] each time would look like a change of state.
 */
const NONE: readonly string[] = [];

/** Turns the second step on, with a code that shows that codes arrive. */
export function TwoFaEnableInner({ onDone }: Pick<TwoFaEnableBoxProps, 'onDone'>) {
  const t = useT();
  const channels = useTovrin((state) => state.account?.security.twoFactorChannels ?? NONE);
  // Read at the first render only: if the list of channels changes later, the choice stays as it
  // was.
  const [channel, setChannel] = useState(channels[0] ?? 'email');
  const [isSent, setSent] = useState(false);
  const [code, setCode] = useState('');
  const { busy, ask } = useRequest<'send' | 'turnOn'>();
  const [error, setError] = useState('');
  const sent = useSentCode(channel);
  const kept = useKeptFocus(`${isSent} ${sent.usedUp}`);
  const { account } = window.api;

  const send = () => {
    setError('');
    void ask('send', account.requestTwoFactorCode(channel), (result) => {
      // Leaving here keeps isSent, so a failed first request stays at SendForm and a failed resend
      // stays at the code field.
      if (!result?.ok) return setError(callErrorText(result, 'account.2fa.fail'));
      sent.noteSent();
      setCode('');
      setSent(true);
    });
  };
  const turnOn = () => {
    setError('');
    const turnedOn = change(account.enableTwoFactor(channel, code), ({ security }) => security.twoFactorEnabled);
    // Only a refused code counts as a try. The one that uses it up empties the field and sets no
    // error, since any error text would hide the note that the code is spent.
    void ask('turnOn', turnedOn, (result) => {
      if (result?.ok) onDone();
      else if (result?.codeRefused && sent.noteRefused()) setCode('');
      else setError(callErrorText(result, 'account.2fa.fail'));
    });
  };

  // This has to stay below the hooks, which React needs to run in the same order at each render.
  if (channels.length === 0) return <p className="text-muted">{t('account.2fa.ineligible')}</p>;
  return (
    <div {...kept}>
      {isSent ? (
        <SentForm
          intro={t(channel === 'phone' ? 'account.2fa.enableSentPhone' : 'account.2fa.enableSentEmail')}
          code={code}
          codeLabel={t('account.2fa.code')}
          onCode={setCode}
          sent={sent}
          error={error}
          busy={busy !== null}
          submitting={busy === 'turnOn'}
          submit={t('account.2fa.turnOn')}
          resend={t('account.2fa.sendNewCode')}
          onSubmit={turnOn}
          onResend={send}
        />
      ) : (
        <SendForm send={t('account.2fa.sendCode')} busy={busy !== null} error={error} onSend={send}>
          {channels.length > 1 && (
            <fieldset className="flex flex-wrap gap-0.5" aria-label={t('account.2fa.channel')}>
              {channels.map((one) => (
                <Button key={one} size="sm" look="bare" aria-pressed={one === channel} onClick={() => setChannel(one)}>
                  {t(one === 'phone' ? 'account.2fa.viaPhone' : 'account.2fa.viaEmail')}
                </Button>
              ))}
            </fieldset>
          )}
        </SendForm>
      )}
    </div>
  );
}
