/*
 * Leads an account without a password through two steps in one box: first it sets a password,
 * confirmed by a code, then it shows the form that turns the second step on. SetPwEnableBox holds
 * only which of the two is shown. SetPassword keeps the code, both password fields and the error,
 * and moves from SendForm to SentForm once a code was sent. Requests go through ask, whose busy
 * value locks the buttons and picks their labels.
 */
import { useState } from 'react';
import type { AccountCallResult } from '../../../../../shared/account';
import { useT } from '../../../useT';
import { TextField } from '../../kit/TextField';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { change, useRequest } from '../request';
import { passwordValid } from '../rules';
import { useSentCode } from '../sentCode';
import { SecurityBox } from './Description';
import { PasswordChecklist, PasswordMatchHint } from './PasswordRules';
import { callErrorText, SendForm, SentForm } from './SentForm';
import { TwoFaEnableInner } from './TwoFaEnableBox';

interface SetPwEnableBoxProps {
  /** The second step is on. */
  onDone: () => void;
  onCancel: () => void;
}

/** Gives an account its first password, which the second step needs, and goes on to turn that on. */
export function SetPwEnableBox({ onDone, onCancel }: SetPwEnableBoxProps) {
  const t = useT();
  const [hasPassword, setHasPassword] = useState(false);
  const kept = useKeptFocus(hasPassword);
  return (
    <SecurityBox
      title={t('account.setpw.title')}
      subtitle={t(hasPassword ? 'account.2fa.afterPwNote' : 'account.setpw.desc')}
      onClose={onCancel}
    >
      <div {...kept}>
        {hasPassword ? <TwoFaEnableInner onDone={onDone} /> : <SetPassword onDone={() => setHasPassword(true)} />}
      </div>
    </SecurityBox>
  );
}

/**
 * Here onDone means that the password is set, not that the second step is on: the box answers it
 * by showing TwoFaEnableInner.
 */
function SetPassword({ onDone }: Pick<SetPwEnableBoxProps, 'onDone'>) {
  const t = useT();
  const [isSent, setSent] = useState(false);
  // The service picks the channel and names it in its answer; this value stands in until then. It
  // selects the intro text and, through useSentCode, whether refusals are counted here.
  const [channel, setChannel] = useState('email');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const { busy, ask } = useRequest<'send' | 'save'>();
  const [error, setError] = useState('');
  const sent = useSentCode(channel);
  // Both values replace controls: the first swaps the forms, the second takes the submit button
  // away. Going from "true false" to "true true" is thus a change as well.
  const kept = useKeptFocus(`${isSent} ${sent.usedUp}`);
  const { account } = window.api;

  const fail = (result: AccountCallResult | null, otherwise: 'account.setpw.sendFail' | 'account.setpw.fail') =>
    setError(result?.rateLimited ? t('account.setpw.throttled') : callErrorText(result, otherwise));
  const send = () => {
    setError('');
    void ask('send', account.requestSetPasswordCode(), (result) => {
      // After a failed resend isSent stays true, so the form and the passwords typed into it
      // remain, with the error below.
      if (!result?.ok) return fail(result, 'account.setpw.sendFail');
      setChannel(result.channel ?? 'email');
      sent.noteSent();
      // What was typed belonged to the code before this one.
      setCode('');
      setSent(true);
    });
  };
  const save = () => {
    setError('');
    const saved = change(account.setPassword(code, password), ({ security }) => security.hasUsablePassword);
    // A refused code that came by e-mail shows its error four times. At the fifth refusal
    // noteRefused answers true, the field is emptied and SentForm itself says that the code is
    // spent. For a phone code it answers false each time, so the error is shown.
    void ask('save', saved, (result) => {
      if (result?.ok) onDone();
      else if (result?.codeRefused && sent.noteRefused()) setCode('');
      else fail(result, 'account.setpw.fail');
    });
  };

  return (
    <div {...kept}>
      {isSent ? (
        <SentForm
          intro={t(channel === 'phone' ? 'account.setpw.sentPhone' : 'account.setpw.sentEmail')}
          code={code}
          codeLabel={t('account.setpw.code')}
          onCode={setCode}
          sent={sent}
          error={error}
          busy={busy !== null}
          submitting={busy === 'save'}
          ready={passwordValid(password) && password === confirmation}
          submit={t(busy === 'save' ? 'account.setpw.saving' : 'account.setpw.submit')}
          resend={t('account.setpw.sendNewCode')}
          onSubmit={save}
          onResend={send}
        >
          <div className="near">
            <TextField
              label={t('account.setpw.newPw')}
              type="password"
              autoComplete="new-password"
              value={password}
              onChange={setPassword}
            />
            <PasswordChecklist value={password} />
          </div>
          <div className="near">
            <TextField
              label={t('account.setpw.confirmPw')}
              type="password"
              autoComplete="new-password"
              value={confirmation}
              onChange={setConfirmation}
            />
            <PasswordMatchHint password={password} confirmation={confirmation} />
          </div>
        </SentForm>
      ) : (
        <SendForm send={t('account.setpw.sendCode')} busy={busy !== null} error={error} onSend={send} />
      )}
    </div>
  );
}
