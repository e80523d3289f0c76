import { useState } from 'react';
import { useT } from '../../useT';
import { Button } from './Button';

/** Stands in place of a list that could not be read. To read it again must not fail: then this is still there. */
export function NotRead({ onRetry }: { onRetry: () => Promise<unknown> }) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const retry = async () => {
    setBusy(true);
    await onRetry();
    setBusy(false);
  };
  return (
    <div className="grid justify-items-center gap-3 px-6 py-14 text-center text-muted" role="alert">
      <p>{t('error.list')}</p>
      <Button busy={busy} onClick={retry}>
        {t('error.retry')}
      </Button>
    </div>
  );
}
