import { useT } from '../../../useT';
import { AcceptTerms } from '../../global/AcceptTerms';
import { Button } from '../../kit/Button';
import { isEnter } from '../../kit/keys';
import { OtpInput } from '../../kit/OtpInput';
import { PrivateLine, usePrivateInput } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { useAccountSky } from '../AccountCard';
import type { SignedIn } from '../enter';
import { Resend } from '../Resend';
import { canCreateAccount } from '../rules';
import { showCodeSpent } from '../sentCode';
import { Told } from '../Told';
import { useSignUp } from './signUp';

interface SignUpPanelProps {
  /** For a page that does not follow the store's account. */
  onSignedIn?: (account: SignedIn) => void;
  onBackToSignIn: () => void;
}

const STEPS = { email: Email, code: Code, about: About };

/** Makes an account in three steps: an address, the code that went there, and a name. */
export function SignUpPanel({ onSignedIn, onBackToSignIn }: SignUpPanelProps) {
  const t = useT();
  const form = useSignUp(onSignedIn);
  const { step, refused } = form;
  useAccountSky({ stars: step === 'code' ? form.code.length : 0, joined: step === 'about' });
  const kept = useKeptFocus(`${step} ${form.busy} ${form.sent.usedUp}`);
  const Step = STEPS[step];
  return (
    <div className="form" {...kept}>
      <Step form={form} onBackToSignIn={() => onBackToSignIn()} />
      {refused.unavailable && (
        <Told
          action={
            <Button size="sm" onClick={() => window.api.account.openRegister()}>
              {t('account.signupBox.cta')}
            </Button>
          }
        >
          {t('signup.unavailable')}
        </Told>
      )}
      {refused.status && <Remark tone="wrong">{refused.status}</Remark>}
    </div>
  );
}

interface StepProps {
  form: ReturnType<typeof useSignUp>;
  onBackToSignIn: () => void;
}

function Email({ form, onBackToSignIn }: StepProps) {
  const t = useT();
  const sending = form.busy === 'send';
  return (
    <>
      <TextField
        label={t('account.email')}
        type="email"
        autoComplete="email"
        autoFocus
        clears
        isPrivate
        value={form.email}
        onChange={form.changeEmail}
        error={form.refused.email}
        disabled={sending}
        onKeyDown={(event) => isEnter(event) && form.send()}
      />
      {form.refused.exists && (
        <Told
          action={
            <Button size="sm" onClick={onBackToSignIn}>
              {t('account.signIn')}
            </Button>
          }
        >
          {t('signup.exists')}
        </Told>
      )}
      <div className="form-foot">
        <Button look="link" onClick={onBackToSignIn}>
          {t('signup.haveAccount')}
        </Button>
        <Button look="main" busy={sending} onClick={form.send} data-next>
          {t('account.sendCode')}
        </Button>
      </div>
    </>
  );
}

function Code({ form }: StepProps) {
  const t = useT();
  const { busy, refused, sent } = form;
  const spent = showCodeSpent(sent.usedUp, refused.status !== undefined) && t('account.error.codeSpent');
  const error = sent.usedUp ? spent : refused.code;
  return (
    <>
      <PrivateLine render={(p) => t('signup.codeSent', { email: p(form.email.trim()) })} />
      <OtpInput
        value={form.code}
        onChange={form.changeCode}
        onComplete={form.verify}
        disabled={busy === 'verify' || sent.usedUp}
        invalid={sent.usedUp || refused.code !== undefined}
      />
      {error && <Remark tone="wrong">{error}</Remark>}
      <Button look="link" className="justify-self-start" onClick={form.startOver}>
        {t('signup.changeEmail')}
      </Button>
      <div className="form-foot">
        <Resend code={sent} disabled={busy !== null} busy={busy === 'send'} onClick={form.send} />
        {!sent.usedUp && (
          <Button look="main" busy={busy === 'verify'} disabled={busy !== null} onClick={() => form.verify()}>
            {t('account.verify')}
          </Button>
        )}
      </div>
    </>
  );
}

const NAME_MAX = 255;

function About({ form }: StepProps) {
  const t = useT();
  const { inputProps, eye } = usePrivateInput();
  const creating = form.busy === 'create';
  const name = {
    maxLength: NAME_MAX,
    disabled: creating,
    onKeyDown: (event: React.KeyboardEvent) => void (isEnter(event) && form.create()),
    ...inputProps,
  };
  return (
    <>
      <p>{t('signup.aboutHint')}</p>
      <div className="form-pair">
        <TextField
          label={t('signup.firstName')}
          autoComplete="given-name"
          autoFocus
          value={form.firstName}
          onChange={form.changeFirstName}
          error={form.refused.name}
          {...name}
        />
        <TextField
          label={t('signup.lastName')}
          autoComplete="family-name"
          value={form.lastName}
          onChange={form.setLastName}
          end={eye}
          {...name}
        />
      </div>
      <AcceptTerms checked={form.accepted} disabled={creating} onChange={form.setAccepted} />
      <div className="form-foot">
        <Button
          look="main"
          busy={creating}
          disabled={!canCreateAccount(form.firstName, form.accepted)}
          onClick={form.create}
        >
          {t(creating ? 'signup.creating' : 'account.createAccount')}
        </Button>
      </div>
    </>
  );
}
