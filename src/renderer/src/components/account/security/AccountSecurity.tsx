/*
 * Draws the rows for cloud sync and two-factor sign-in, each of which turns from a badge into a
 * small form and back. A row keeps only its editing state; whether something is on is read from
 * the store, so the badge follows the account and not the last click. Changes to two-factor go
 * through `change`, which judges by the refreshed account when an answer is lost.
 */
import { type ReactNode, useState } from 'react';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { Spinner } from '../../kit/Spinner';
import { Switch } from '../../kit/Switch';
import { TextField } from '../../kit/TextField';
import { Tip } from '../../kit/Tip';
import { useBusy } from '../../kit/useBusy';
import { change, useRequest } from '../request';
import {
  DescriptionDetails,
  DescriptionList,
  DescriptionRow,
  DescriptionTerm,
  InfoTip,
  StateBadge,
} from './Description';
import { callErrorText } from './SentForm';
import { SetPwEnableBox } from './SetPwEnableBox';
import { TwoFaEnableBox } from './TwoFaEnableBox';

/** How safe the account is, below the rows that say whose it is. */
export const AccountSecurity = ({ children }: { children: ReactNode }) => (
  <DescriptionList>
    {children}
    <SyncRow />
    <TwoFactorRow />
  </DescriptionList>
);

/** The two buttons at the end of a row that is being changed. */
interface DecideProps {
  /**
   * The label of the button that saves, which shows only an icon.
   */
  save: string;
  busy: boolean;
  disabled?: boolean;
  onCancel: () => void;
  onSave: () => void;
}

/**
 * Cancel stays usable while a request is under way; only the other button shows the wait.
 */
export function Decide({ save, busy, disabled, onCancel, onSave }: DecideProps) {
  const t = useT();
  return (
    <>
      <IconButton label={t('account.name.cancel')} onClick={() => onCancel()}>
        <Icon name="close" size={14} />
      </IconButton>
      <IconButton label={save} className="text-link" busy={busy} disabled={disabled} onClick={() => onSave()}>
        {busy ? <Spinner className="size-3.5" /> : <Icon name="check" size={14} strokeWidth={2.2} />}
      </IconButton>
    </>
  );
}

function SyncRow() {
  const t = useT();
  const syncOn = useTovrin((state) => state.syncOn);
  // Null means that the row is not being edited. That is why false cannot stand for it: false is a
  // draft that says off.
  const [draft, setDraft] = useState<boolean | null>(null);
  const { busy, run } = useBusy();
  const save = async () => {
    const { syncNow, unsync } = useTovrin.getState();
    // Nothing is asked if the switch is back where it began. With sync off and a draft of true
    // this calls `syncNow(true)`, and the other way round `unsync()`.
    if (draft !== syncOn) await run<unknown>(() => (draft ? syncNow(true) : unsync()));
    // Whether it worked is what the badge says then.
    setDraft(null);
  };
  return (
    <DescriptionRow apart state={String(draft === null)}>
      <DescriptionTerm>
        {t('account.sync.label')}
        <InfoTip text={t('sync.includes')} />
      </DescriptionTerm>
      {draft === null ? (
        <DescriptionDetails edit={{ label: t('account.sync.edit'), onClick: () => setDraft(syncOn) }}>
          <StateBadge on={syncOn} />
        </DescriptionDetails>
      ) : (
        <DescriptionDetails>
          <Switch checked={draft} onChange={setDraft} ariaLabel={t('account.sync.label')} data-next />
          <span className="flex-1">{t(draft ? 'account.badge.on' : 'account.badge.off')}</span>
          <Decide save={t('account.name.save')} busy={busy} onCancel={() => setDraft(null)} onSave={save} />
        </DescriptionDetails>
      )}
    </DescriptionRow>
  );
}

function TwoFactorRow() {
  const t = useT();
  // Without an account this is false, so the badge says off.
  const isOn = useTovrin((state) => state.account?.security.twoFactorEnabled === true);
  const hasPassword = useTovrin((state) => state.account?.security.hasUsablePassword === true);
  const [mode, setMode] = useState<'idle' | 'turnOff' | 'turnOn' | 'setPassword'>('idle');
  const end = () => setMode('idle');
  // Turning two-factor on needs a password, so an account without a usable one is led to set it
  // first.
  const edit = () => setMode(isOn ? 'turnOff' : hasPassword ? 'turnOn' : 'setPassword');
  // These two forms open in a drawer below the badge, while turning off takes the place of the
  // badge within the row.
  const open = mode === 'turnOn' || mode === 'setPassword';
  return (
    <DescriptionRow state={mode}>
      <DescriptionTerm>
        <Tip text={t('account.2fa.title')}>{t('account.2fa.label')}</Tip>
      </DescriptionTerm>
      {mode === 'turnOff' ? (
        <TurnOff onDone={end} onCancel={end} />
      ) : (
        <DescriptionDetails edit={{ label: t('account.2fa.edit'), onClick: edit, open }}>
          <StateBadge on={isOn} />
        </DescriptionDetails>
      )}
      {open && (
        <dd className="is-drawer">
          {mode === 'turnOn' ? (
            <TwoFaEnableBox onDone={end} onCancel={end} />
          ) : (
            <SetPwEnableBox onDone={end} onCancel={end} />
          )}
        </dd>
      )}
    </DescriptionRow>
  );
}

/**
 * Asks for the current password before two-factor goes off. It is mounted anew each time the row
 * opens, so neither a password nor an error is left from the last time.
 */
function TurnOff({ onDone, onCancel }: { onDone: () => void; onCancel: () => void }) {
  const t = useT();
  const [password, setPassword] = useState('');
  const { busy, ask } = useRequest<'turnOff'>();
  const [error, setError] = useState('');
  const turnOff = () => {
    setError('');
    const request = window.api.account.disableTwoFactor(password);
    // If the answer is lost but the account then shows two-factor as off, the result is a success
    // and the row closes.
    const turnedOff = change(request, ({ security }) => !security.twoFactorEnabled);
    // Waits for the whole change and not just the first answer, so the button stays busy until the
    // account has been looked up.
    void ask('turnOff', turnedOff, (result) => {
      if (result?.ok) onDone();
      else setError(callErrorText(result, 'account.2fa.fail'));
    });
  };
  return (
    <DescriptionDetails>
      <TextField
        label={t('account.2fa.confirmPw')}
        type="password"
        autoComplete="current-password"
        autoFocus
        value={password}
        onChange={setPassword}
        error={error}
      />
      <Decide
        save={t('account.2fa.turnOff')}
        busy={busy !== null}
        disabled={!password}
        onCancel={onCancel}
        onSave={turnOff}
      />
    </DescriptionDetails>
  );
}
