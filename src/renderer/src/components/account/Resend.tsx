import { useT } from '../../useT';
import { Button } from '../kit/Button';
import type { PressProps } from '../kit/Press';
import { type SentCode, useSecondsUntil } from './sentCode';

interface ResendProps extends Pick<PressProps, 'onClick' | 'busy' | 'disabled'> {
  code: Pick<SentCode, 'nextAt' | 'usedUp'>;
  label?: 'account.resend' | 'account.2fa.resend';
  /** Where something else is the way on even then. */
  look?: 'main' | 'link';
}

/** Asks for a new code, once the last one is a minute old. When that is used up, it is the one way on. */
export function Resend({
  code,
  label = 'account.resend',
  look = code.usedUp ? 'main' : 'link',
  disabled,
  ...rest
}: ResendProps) {
  const t = useT();
  const n = useSecondsUntil(code.nextAt);
  return (
    <Button look={look} className="num" disabled={disabled || n > 0} data-next={code.usedUp || undefined} {...rest}>
      {n > 0 ? t('account.resendIn', { n }) : t(label)}
    </Button>
  );
}
