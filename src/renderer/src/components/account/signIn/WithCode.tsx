/*
 * Signs in with a one-time code alone, sent to an e-mail address or a phone number. useCodeSignIn
 * holds the values and makes the requests: send opens the code field, verify passes the code on,
 * and a change of recipient goes back to the start. WithCode draws either state from what the hook
 * returns. Errors that belong to a field stay in the hook, while others go to the status line of
 * the shared attempt.
 */
import { type ReactNode, useState } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { OtpInput } from '../../kit/OtpInput';
import { Remark } from '../../kit/Remark';
import { defaultCountryFromLocale } from '../PhoneInput';
import { Resend } from '../Resend';
import { showCodeSpent, useSentCode } from '../sentCode';
import { type Attempt, errorText } from './attempt';

/** Signing in with a code alone, which goes to an address or a number. */
export function useCodeSignIn({ ask, fail, clearStatus, succeed }: Attempt, email: string, byPhone: boolean) {
  const t = useT();
  const [phone, setPhone] = useState('');
  const [country, setCountry] = useState(defaultCountryFromLocale);
  const [code, setCode] = useState('');
  const [isSent, setSent] = useState(false);
  const [errors, setErrors] = useState<{ recipient?: string; code?: string }>({});
  // The channel decides who counts: refused e-mail codes are counted here, phone codes by the
  // service.
  const sent = useSentCode(byPhone ? 'phone' : 'email');
  const { account } = window.api;

  const clear = () => {
    setErrors({});
    clearStatus();
  };
  /** The code that was sent was for somebody else. */
  const leave = () => {
    setSent(false);
    setCode('');
    sent.endWait();
  };

  return {
    phone,
    country,
    code,
    isSent,
    errors,
    sent,
    clear,
    leave,
    changeRecipient() {
      setErrors({});
      if (isSent) leave();
    },
    changePhone: setPhone,
    changeCountry(country: string) {
      setCountry(country);
      if (isSent) leave();
    },
    changeCode(code: string) {
      setCode(code);
      // Typing settles the error of the code, not that of the recipient.
      setErrors({ recipient: errors.recipient });
    },
    send() {
      clear();
      setCode('');
      // Spaces alone count as missing, but the request gets the text as it was typed.
      if (!(byPhone ? phone : email).trim()) {
        setErrors({ recipient: t(byPhone ? 'account.error.phoneMissing' : 'account.error.emailMissing') });
        return;
      }
      const request = byPhone ? account.requestPhoneOtp(phone, country) : account.requestEmailOtp(email);
      // Success starts the wait and sets the count of refusals back to zero. A refusal with a
      // message opens the code field without doing either. With no answer at all the text is that
      // of 'server', and the form stays as it was.
      void ask('signIn', request, (answer) => {
        if (answer?.ok) sent.noteSent();
        else fail(answer?.message || t(`account.error.${answer?.code ?? 'server'}`));
        // Where the service wants no more codes, an earlier one may still be good.
        if (answer?.ok || answer?.message) setSent(true);
      });
    },
    // The code in this closure is from the last render and can lack the digit just typed, so the
    // input's onComplete may pass the full one. The button calls this without an argument, through
    // an arrow function, so that its click event is not taken for a code.
    verify(full = code) {
      clear();
      if (!full) {
        setErrors({ code: t('account.error.codeMissing') });
        return;
      }
      const request = byPhone ? account.verifyPhoneOtp(phone, full, country) : account.verifyEmailOtp(email, full);
      // Only 'otp' means a wrong code; everything else, a missing result included, goes to the
      // status line. With four refusals counted, a fifth by e-mail makes noteRefused answer true,
      // and the field is emptied instead of showing an error.
      void ask('signIn', request, (result) => {
        if (result?.ok) {
          setCode('');
          succeed(result);
        } else if (result?.code !== 'otp') fail(errorText(result));
        else if (sent.noteRefused()) setCode('');
        else setErrors({ code: errorText(result) });
      });
    },
  };
}

interface WithCodeProps {
  way: ReturnType<typeof useCodeSignIn>;
  byPhone: boolean;
  /** The service has just refused something that no field shows. */
  failed: boolean;
  /** The person whom the code is for. */
  children: ReactNode;
}

export function WithCode({ way, byPhone, failed, children }: WithCodeProps) {
  const t = useT();
  const { code, errors, sent, isSent } = way;
  if (!isSent) {
    return (
      <>
        {children}
        <div className="form-foot">
          <Button look="main" onClick={way.send} data-next>
            {t('account.sendCode')}
          </Button>
        </div>
      </>
    );
  }
  const spent = showCodeSpent(sent.usedUp, failed) && t('account.error.codeSpent');
  // Once the code is used up its last error no longer matters: either the note that it is spent
  // appears, or nothing, if the status line already shows a failure.
  const error = sent.usedUp ? spent : errors.code;
  return (
    <>
      {children}
      <OtpInput
        value={code}
        onChange={way.changeCode}
        onComplete={way.verify}
        disabled={sent.usedUp}
        invalid={sent.usedUp || errors.code !== undefined}
      />
      <p className="text-muted text-xs">{t(byPhone ? 'account.codeHintPhone' : 'account.codeHintEmail')}</p>
      {error && <Remark tone="wrong">{error}</Remark>}
      <div className="form-foot">
        <Resend code={sent} onClick={way.send} />
        {!sent.usedUp && (
          <Button look="main" onClick={() => way.verify()}>
            {t('account.verify')}
          </Button>
        )}
      </div>
    </>
  );
}
