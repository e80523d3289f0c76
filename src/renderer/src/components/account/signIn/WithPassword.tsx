/*
 * Signs in with address and password and, where the service asks for it, with a code as a second
 * step. usePasswordSignIn holds the state: signIn either finishes or opens the second step, and
 * from there verify finishes, resend sends another code and leaveSecond goes back. WithPassword
 * shows the password form or SecondCode, depending on whether second is set. The password stays in
 * state through the second step, because verifying and resending send it again.
 */
import { type ReactNode, useState } from 'react';
import type { SignInResult } from '../../../../../shared/account';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { isEnter } from '../../kit/keys';
import { CodeField } from '../CodeField';
import { PasswordField } from '../PasswordField';
import { Resend } from '../Resend';
import { showCodeSpent, useSecondsUntil, useSentCode } from '../sentCode';
import { type Attempt, errorText } from './attempt';

/** Where the code of the second step went, and where else it could go. */
interface SecondStep {
  channel: string;
  channels: readonly string[];
}

/** Signing in with address and password, perhaps with a code after them. */
export function usePasswordSignIn({ ask, fail, clearStatus, succeed }: Attempt, email: string) {
  const t = useT();
  const [password, setPassword] = useState('');
  const [second, setSecond] = useState<SecondStep | null>(null);
  const [code, setCode] = useState('');
  const [errors, setErrors] = useState<{ email?: string; password?: string; code?: string }>({});
  // Before there is a second step the channel does not matter yet; afterwards 'phone' switches off
  // the counting of refusals.
  const sent = useSentCode(second?.channel ?? 'email');
  const { account } = window.api;

  const clear = () => {
    setErrors({});
    clearStatus();
  };
  // Both a first sign-in and a resend end here. Without a list of channels in the answer it is
  // empty, and no other channel is offered.
  const goOn = ({ channel = 'email', channels = [] }: Partial<SignInResult>) => {
    setSecond({ channel, channels });
    setCode('');
    // The service has just sent one.
    sent.noteSent();
  };
  // The password is needed until this point, and is dropped from the state before the account is
  // handed on.
  const finish = (result: SignInResult) => {
    setPassword('');
    setCode('');
    setSecond(null);
    succeed(result);
  };

  // The password is kept, so the form comes back filled in. The wait ends because the next code
  // follows a new sign-in.
  const leaveSecond = () => {
    setSecond(null);
    setCode('');
    setErrors({});
    sent.endWait();
  };

  return {
    password,
    second,
    code,
    errors,
    sent,
    clear,
    changePassword(password: string) {
      setPassword(password);
      // An error at the address stays until the address itself is changed.
      setErrors({ email: errors.email });
    },
    changeCode(code: string) {
      setCode(code);
      setErrors({});
    },
    leaveSecond,
    /** Password and code were somebody else's. */
    changeEmail() {
      setErrors({ password: errors.password });
      // With a second step open, leaveSecond empties all errors, and as the later update it wins
      // over the line above.
      if (second) leaveSecond();
    },
    signIn() {
      clear();
      // The address is trimmed for this test, the password is not, since spaces may be part of it.
      // With both fields empty, both errors show at once.
      if (!email.trim() || !password) {
        setErrors({
          email: email.trim() ? undefined : t('account.error.emailMissing'),
          password: password ? undefined : t('account.error.passwordMissing'),
        });
        return;
      }
      // The order matters: a demand for the second step comes without ok, and has to be caught
      // before the answer is read as an error. Wrong credentials show at the password field,
      // anything else in the status line.
      void ask('signIn', account.signIn(email, password), (result) => {
        if (result?.ok) finish(result);
        else if (result?.twoFactorRequired) goOn(result);
        else if (result?.code === 'credentials') setErrors({ password: errorText(result) });
        else fail(errorText(result));
      });
    },
    verify() {
      clear();
      if (!code) {
        setErrors({ code: t('account.error.codeMissing') });
        return;
      }
      // Only 'otp' counts as a try. An e-mail code shows its error at the field for refusals one
      // to four; the fifth empties the field, and SecondCode then offers a new code in place of
      // the verify button.
      void ask('signIn', account.verifyTwoFactor(email, password, code), (result) => {
        if (result?.ok) finish(result);
        else if (result?.code !== 'otp') fail(errorText(result));
        else if (sent.noteRefused()) setCode('');
        else setErrors({ code: errorText(result) });
      });
    },
    resend(channel: string) {
      clear();
      setCode('');
      void ask('signIn', account.resendTwoFactor(email, password, channel), (result) => {
        // Success is twoFactorRequired here, not ok, as the user is still not signed in. Where the
        // answer names no channel, the one asked for is kept: after resend('phone') the default in
        // goOn would otherwise say 'email' and start counting refusals.
        if (result?.twoFactorRequired) goOn({ ...result, channel: result.channel ?? channel });
        else fail(errorText(result));
      });
    },
  };
}
type PasswordWay = ReturnType<typeof usePasswordSignIn>;

interface WithPasswordProps {
  way: PasswordWay;
  /** The service has just refused something that no field shows. */
  failed: boolean;
  /** The keyboard is in the field of the password, or no longer. */
  onType: (typing: boolean) => void;
  /** Whose password it is. */
  children: ReactNode;
}

export function WithPassword({ way, failed, onType, children }: WithPasswordProps) {
  const t = useT();
  // The address field is not shown in the second step, so the address cannot change under a code
  // there; going back comes first.
  if (way.second) return <SecondCode way={way} {...way.second} failed={failed} />;
  return (
    <>
      {children}
      <PasswordField
        value={way.password}
        onChange={way.changePassword}
        error={way.errors.password}
        onFocus={() => onType(true)}
        onBlur={() => onType(false)}
        onKeyDown={(event) => isEnter(event) && way.signIn()}
      />
      <div className="form-foot">
        <Button look="link" onClick={() => window.api.account.openForgotPassword()}>
          {t('account.forgotPassword')}
        </Button>
        <Button look="main" onClick={way.signIn} data-next>
          {t('account.signIn')}
        </Button>
      </div>
    </>
  );
}

function SecondCode({ way, channel, channels, failed }: SecondStep & { way: PasswordWay; failed: boolean }) {
  const t = useT();
  const { sent, errors } = way;
  // Counts down from 60 after a code was sent. The other channel is offered only at 0, so
  // switching does not get round the wait.
  const n = useSecondsUntil(sent.nextAt);
  // With 'email' in use, ['email', 'phone'] gives 'phone', while ['email'] gives undefined and
  // thus no button.
  const other = channels.find((one) => one !== channel);
  const spent = showCodeSpent(sent.usedUp, failed) && t('account.error.codeSpent');
  return (
    <>
      <p>{t(channel === 'phone' ? 'account.2fa.sentPhone' : 'account.2fa.sentEmail')}</p>
      <CodeField
        value={way.code}
        onChange={way.changeCode}
        error={sent.usedUp ? spent : errors.code}
        invalid={sent.usedUp || errors.code !== undefined}
        disabled={sent.usedUp}
        data-next={!sent.usedUp || undefined}
        onKeyDown={(event) => isEnter(event) && way.verify()}
      />
      <div className="form-foot">
        <Button look="link" onClick={way.leaveSecond}>
          {t('account.2fa.back')}
        </Button>
        {sent.usedUp ? (
          <Resend code={sent} label="account.2fa.resend" onClick={() => way.resend(channel)} />
        ) : (
          <Button look="main" onClick={way.verify}>
            {t('account.2fa.verify')}
          </Button>
        )}
      </div>
      <div className="form-foot is-last">
        {!sent.usedUp && <Resend code={sent} label="account.2fa.resend" onClick={() => way.resend(channel)} />}
        {n === 0 && other && (
          <Button look="link" onClick={() => way.resend(other)}>
            {t(other === 'phone' ? 'account.2fa.usePhone' : 'account.2fa.useEmail')}
          </Button>
        )}
      </div>
    </>
  );
}
