import { useState } from 'react';
import { useT } from '../../useT';
import { SkyContext } from '../account/AccountCard';
import type { SkyState } from '../account/AccountSky';
import type { SignedIn } from '../account/enter';
import { SignInPanel } from '../account/signIn/SignInPanel';
import { SignUpPanel } from '../account/signUp/SignUpPanel';
import { Button } from '../kit/Button';
import { Heading } from './Heading';
import { Home } from './Home';

interface AccountSheetProps {
  onSignedIn: (account: SignedIn) => void;
  onClose: () => void;
}

/** For a user who has an account, or wants one. Each digit of a code lights a star over the pet. */
export function AccountSheet({ onSignedIn, onClose }: AccountSheetProps) {
  const t = useT();
  const [creating, setCreating] = useState(false);
  const [{ stars = 0, shy = false }, tell] = useState<SkyState>({});
  return (
    <>
      <Home word={'0'.repeat(stars)} mood={shy ? 'resting' : 'idle'} touchable />
      <section className="welcome-step">
        <Heading>{t(creating ? 'onboard.signupTitle' : 'onboard.accountTitle')}</Heading>
        <p className="ask is-long">{t(creating ? 'onboard.signupBody' : 'onboard.accountBody')}</p>
        <SkyContext value={tell}>
          <div className="account-form">
            {creating ? (
              <SignUpPanel onSignedIn={onSignedIn} onBackToSignIn={() => setCreating(false)} />
            ) : (
              <>
                <SignInPanel onSignedIn={onSignedIn} />
                <Button look="link" onClick={() => setCreating(true)}>
                  {t('onboard.accountSignup')}
                </Button>
              </>
            )}
          </div>
        </SkyContext>
        <p className="side-note">{t('onboard.accountOptional')}</p>
      </section>
      <footer className="welcome-foot">
        <Button look="bare" onClick={onClose}>
          {t('onboard.back')}
        </Button>
      </footer>
    </>
  );
}
