import { useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import { isLegalGateOpen } from '../../store/legalGate';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Sheet } from '../kit/Sheet';
import { useBusy } from '../kit/useBusy';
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
  const accepting = useBusy();
  const leaving = useBusy();
  const [error, setError] = useState<CatalogKey>();
  const { account } = window.api;
  const { setAccount } = useTovrin.getState();

  const accept = () => {
    setError(undefined);
    void accepting.run(
      () => account.acceptTerms(),
      (result) => {
        if (result.ok) setAccount(result.account);
        else setError(`account.error.${result.code === 'collision' ? 'unknown' : (result.code ?? 'unknown')}`);
      },
      () => setError('account.error.unknown'),
    );
  };
  const signOut = () =>
    leaving.run(
      async () => void setAccount(await account.signOut()),
      undefined,
      () => setError('error.generic'),
    );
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
        <Button look="bare" busy={leaving.busy} onClick={signOut}>
          {t(leaving.busy ? 'account.signingOut' : 'legal.gate.signOut')}
        </Button>
        <Button look="main" busy={accepting.busy} disabled={!ticked || leaving.busy} onClick={accept}>
          {t('legal.gate.continue')}
        </Button>
      </footer>
    </>
  );
}
