import { useState } from 'react';
import { MAX_COFOCUS_MINUTES, MIN_COFOCUS_MINUTES, rejectCofocus } from '../../../store/cofocus';
import type { CofocusInvite } from '../../../store/company';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { Stepper } from '../../kit/Stepper';
import { InviteShell } from './InviteShell';
import type { Answering } from './useInviteAnswer';

const REASONS = ['busy', 'tired', 'later', 'longer', 'shorter'] as const;
type Reason = (typeof REASONS)[number];

/** How much longer or shorter is proposed at first. */
const STEP = 10;

/** The lengths that may be proposed in place of the one that was asked for; none with the plain reasons. */
export function proposal(reason: string, minutes: number): { min: number; max: number; first: number } | undefined {
  if (reason === 'longer') {
    const min = Math.min(minutes, MAX_COFOCUS_MINUTES);
    return { min, max: MAX_COFOCUS_MINUTES, first: Math.min(minutes + STEP, MAX_COFOCUS_MINUTES) };
  }
  if (reason !== 'shorter') return undefined;
  const max = Math.max(minutes, MIN_COFOCUS_MINUTES);
  return { min: MIN_COFOCUS_MINUTES, max, first: Math.max(minutes - STEP, MIN_COFOCUS_MINUTES) };
}

interface DeclineFormProps {
  invite: CofocusInvite;
  answering: Answering;
  onClose: () => void;
}

/** Says no, and why: perhaps with a length that would suit. */
export function DeclineForm({
  invite: { invite_id, minutes },
  answering: { busy, answer },
  onClose,
}: DeclineFormProps) {
  const t = useT();
  const [reason, setReason] = useState<Reason | ''>('');
  const [wanted, setWanted] = useState(minutes);
  const range = proposal(reason, minutes);
  const choose = (next: string) => {
    setReason(next as Reason | '');
    setWanted(proposal(next, minutes)?.first ?? minutes);
  };
  const send = () => answer(() => rejectCofocus(invite_id, reason, range && wanted).finally(onClose));
  return (
    <InviteShell label={t('cofocus.rejectWhy')}>
      <h2>{t('cofocus.rejectWhy')}</h2>
      <Dropdown
        value={reason}
        onChange={choose}
        ariaLabel={t('cofocus.rejectWhy')}
        options={[
          { value: '', label: t('cofocus.reason.placeholder') },
          ...REASONS.map((value) => ({ value, label: t(`cofocus.reason.${value}`) })),
        ]}
      />
      {range && (
        <Stepper {...range} value={wanted} onChange={setWanted} look="soft">
          <b className="invite-minutes">{t('unit.mShort', { n: wanted })}</b>
        </Stepper>
      )}
      <footer>
        <Button look="bare" disabled={busy} onClick={onClose}>
          {t('cofocus.back')}
        </Button>
        <Button look="main" disabled={busy || !reason} onClick={send}>
          {t('cofocus.proposeSend')}
        </Button>
      </footer>
    </InviteShell>
  );
}
