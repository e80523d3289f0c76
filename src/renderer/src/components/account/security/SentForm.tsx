import type { FormEvent, ReactNode } from 'react';
import type { AccountCallResult } from '../../../../../shared/account';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Remark } from '../../kit/Remark';
import { CodeField, isFullCode } from '../CodeField';
import { type SentCode, showCodeSpent } from '../sentCode';

type Reason = 'account.2fa.fail' | 'account.setpw.sendFail' | 'account.setpw.fail' | 'account.name.error';

/** Why the service did not do it; `otherwise` says so where nobody has. */
export function callErrorText(result: AccountCallResult | null, otherwise: Reason): string {
  const { t } = useTovrin.getState();
  return result?.message || t(result?.messageKey ?? otherwise);
}

interface SendFormProps {
  send: string;
  busy: boolean;
  error: string;
  onSend: () => void;
  /** The choices to make before. */
  children?: ReactNode;
}

/** Asks for a code. */
export function SendForm({ send, busy, error, onSend, children }: SendFormProps) {
  const t = useT();
  return (
    <div className="form">
      <div className="form-foot">
        {children}
        <Button look="main" busy={busy} onClick={onSend} data-next>
          {busy ? t('account.setpw.sending') : send}
        </Button>
      </div>
      {error && <Remark tone="wrong">{error}</Remark>}
    </div>
  );
}

interface SentFormProps {
  /** Where the code went. */
  intro: string;
  code: string;
  codeLabel: string;
  onCode: (code: string) => void;
  sent: SentCode;
  error: string;
  busy: boolean;
  /** It is the code that is on its way. */
  submitting: boolean;
  /** The fields that go along with the code are fit to be sent. */
  ready?: boolean;
  submit: string;
  resend: string;
  onSubmit: () => void;
  onResend: () => void;
  /** More fields. */
  children?: ReactNode;
}

/** A code that was sent goes back, perhaps with something else. Once it is used up, all that is left is to ask for a new one. */
export function SentForm({
  intro,
  code,
  codeLabel,
  onCode,
  sent,
  error,
  busy,
  submitting,
  ready = true,
  submit,
  resend,
  onSubmit,
  onResend,
  children,
}: SentFormProps) {
  const t = useT();
  const can = !busy && ready && isFullCode(code);
  const send = (event: FormEvent) => {
    event.preventDefault();
    if (can && !sent.usedUp) onSubmit();
  };
  return (
    <form className="form" noValidate onSubmit={send}>
      <p className="text-muted text-xs">{intro}</p>
      <CodeField
        // Each new code is waited for in the field.
        key={sent.nextAt}
        autoFocus
        label={codeLabel}
        value={code}
        onChange={onCode}
        invalid={sent.usedUp}
        error={showCodeSpent(sent.usedUp, error !== '') && t('account.error.codeSpent')}
        disabled={sent.usedUp}
      />
      {children}
      <div className="form-foot">
        <Button look={sent.usedUp ? 'main' : 'link'} disabled={busy} onClick={onResend} data-next>
          {resend}
        </Button>
        {!sent.usedUp && (
          <Button type="submit" look="main" busy={submitting} disabled={!can}>
            {submit}
          </Button>
        )}
      </div>
      {error && <Remark tone="wrong">{error}</Remark>}
    </form>
  );
}
