/*
 * Brings the ways of signing in together in one panel with a tab for each kind of code and one for
 * the password, and the providers below. All of them share one attempt, so a request of one makes
 * the whole form inert and there is a single status line. The panel owns the e-mail address, which
 * two tabs use, and tells the hooks when it or the tab changes, so that no code outlives the
 * recipient it was sent to.
 */
import { useState } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { isEnter } from '../../kit/keys';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { Spinner } from '../../kit/Spinner';
import { TextField } from '../../kit/TextField';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { useAccountSky } from '../AccountCard';
import type { SignedIn } from '../enter';
import { PhoneInput } from '../PhoneInput';
import { useAttempt } from './attempt';
import { useCodeSignIn, WithCode } from './WithCode';
import { usePasswordSignIn, WithPassword } from './WithPassword';
import { useProviderSignIn, WithProvider } from './WithProvider';

const TABS = ['emailCode', 'phoneCode', 'password'] as const;

interface SignInPanelProps {
  /** For a page that does not follow the store's account. */
  onSignedIn?: (account: SignedIn) => void;
}

/** The ways into the account: a code to an address or a number, a password, or somebody else's word. */
export function SignInPanel({ onSignedIn }: SignInPanelProps) {
  const t = useT();
  const [tab, setTab] = useState<(typeof TABS)[number]>('emailCode');
  const [email, setEmail] = useState('');
  const [hides, setHides] = useState(false);
  const attempt = useAttempt(onSignedIn);
  const byPhone = tab === 'phoneCode';
  const codes = useCodeSignIn(attempt, email, byPhone);
  const passwords = usePasswordSignIn(attempt, email);
  const providers = useProviderSignIn(attempt);
  const { busy, status } = attempt;

  // Only the code of the way on show counts; on the password tab that is the one of the second
  // step.
  const digits = tab === 'password' ? passwords.code : codes.code;
  // The sky is shy while the password field has the focus, but not while a request runs.
  useAccountSky({ stars: digits.length, shy: hides && !busy });
  // Each part stands for a change that replaces controls: the waiting layer, the tab, the code
  // field and the channel of the second step.
  const kept = useKeptFocus(`${busy} ${tab} ${codes.isSent} ${passwords.second?.channel}`);

  const turnTo = (next: typeof tab) => {
    // Choosing the current tab again must not throw away a code that is on its way.
    if (next === tab) return;
    setTab(next);
    // A sent code is dropped together with its wait, and both hooks lose their errors. The
    // password and an open second step are kept, so they are there again when the user comes back.
    codes.leave();
    codes.clear();
    passwords.clear();
    passwords.sent.endWait();
  };
  const changeEmail = (email: string) => {
    setEmail(email);
    // This runs on the e-mail tab too: a second step left open on the password tab belongs to the
    // old address and has to close.
    passwords.changeEmail();
    if (tab === 'emailCode') codes.changeRecipient();
  };
  // The forms use this to leave out the note about a spent code while the status line already
  // gives another reason.
  const failed = status?.tone === 'wrong';
  // The e-mail and password tabs share this field. Enter asks for a code only on the e-mail tab,
  // and only before one was sent.
  const address = (
    <TextField
      label={t('account.email')}
      type="email"
      autoComplete="email"
      clears
      isPrivate
      value={email}
      onChange={changeEmail}
      error={tab === 'password' ? passwords.errors.email : codes.errors.recipient}
      onKeyDown={(event) => tab === 'emailCode' && !codes.isSent && isEnter(event) && codes.send()}
    />
  );
  return (
    <div className="waits" {...kept}>
      <div className="form" inert={busy !== null}>
        <Segment
          wide
          value={tab}
          options={TABS.map((value) => ({ value, label: t(`account.tab.${value}`) }))}
          onChange={turnTo}
        />
        {tab === 'password' ? (
          <WithPassword way={passwords} failed={failed} onType={setHides}>
            {address}
          </WithPassword>
        ) : (
          <WithCode way={codes} byPhone={byPhone} failed={failed}>
            {byPhone ? (
              <PhoneInput
                country={codes.country}
                onCountryChange={codes.changeCountry}
                value={codes.phone}
                onChange={(phone) => {
                  codes.changePhone(phone);
                  // changePhone merely stores the number, so the code sent to the old one has to
                  // be dropped here. changeCountry does that by itself.
                  codes.changeRecipient();
                }}
                error={codes.errors.recipient}
              />
            ) : (
              address
            )}
          </WithCode>
        )}
        {status && <Remark tone={status.tone}>{status.text}</Remark>}
        <WithProvider offered={providers.offered} onChoose={providers.signIn} />
      </div>
      {busy && (
        <div className="waiting" role="status" tabIndex={-1} data-next>
          <Spinner className="size-6" />
          {busy === 'signIn' ? (
            <p>{t('account.signingIn')}</p>
          ) : (
            <>
              <p>{t('account.openingBrowser')}</p>
              <p className="text-muted">{t('account.browserHint')}</p>
              <Button onClick={providers.cancel}>{t('common.cancel')}</Button>
            </>
          )}
        </div>
      )}
    </div>
  );
}
