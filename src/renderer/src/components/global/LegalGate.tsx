import { useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import { isLegalGateOpen } from '../../store/legalGate';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Sheet } from '../kit/Sheet';
import { AcceptTerms } from './AcceptTerms';

/** Asks a signed-in user to confirm their age and the terms, before they go on with their account. */
export function LegalGate() {
  const t = useT();
  const open = useTovrin(isLegalGateOpen);
  return (
    <Sheet open={open} label={t('legal.gate.title')}>
      <Confirmation />
    </Sheet>
  );
}

function Confirmation() {
  const t = useT();
  const [ticked, setTicked] = useState(false);
  const [busy, setBusy] = useState<'accept' | 'signOut' | null>(null);
  const [error, setError] = useState<CatalogKey>();
  const { setAccount } = useTovrin.getState();

  const accept = async () => {
    setBusy('accept');
    setError(undefined);
    const { api } = window;
    const result = await api.account.acceptTerms().catch(() => null);
    if (result?.ok) setAccount(result.account);
    else setError(`account.error.${result?.code === 'collision' ? 'unknown' : (result?.code ?? 'unknown')}`);
    setBusy((now) => (now === 'accept' ? null : now));
  };
  const signOut = async () => {
    setBusy('signOut');
    try {
      setAccount(await window.api.account.signOut());
    } catch {
      setError('error.generic');
    }
    setBusy(null);
  };
  return (
    <>
      <h2>{t('legal.gate.title')}</h2>
      <p className="text-muted">{t('legal.gate.body')}</p>
      <div className="mt-3.5">
        <AcceptTerms checked={ticked} onChange={setTicked} />
      </div>
      <p className="text-danger" role="status">
        {error && t(error)}
      </p>
      <footer>
        <Button look="bare" busy={busy === 'signOut'} onClick={signOut}>
          {t(busy === 'signOut' ? 'account.signingOut' : 'legal.gate.signOut')}
        </Button>
        <Button look="main" busy={busy === 'accept'} disabled={!ticked || busy !== null} onClick={accept}>
          {t('legal.gate.continue')}
        </Button>
      </footer>
    </>
  );
}
