import { useRef, useState } from 'react';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';

interface RefreshProps {
  /** Past everything that the core keeps. */
  refresh: () => Promise<unknown>;
  disabled: boolean;
  /** For so long after a press, another one does nothing. */
  restMs?: number;
}

/** Asks the service itself. */
export function Refresh({ refresh, disabled, restMs = 0 }: RefreshProps) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const began = useRef(0);
  const press = async () => {
    if (Date.now() - began.current < restMs) return;
    began.current = Date.now();
    setBusy(true);
    await refresh().catch(() => undefined);
    setBusy(false);
  };
  return (
    <IconButton
      icon="refresh"
      label={t('friends.refresh')}
      className={busy ? 'is-turning' : ''}
      busy={busy}
      disabled={disabled}
      onClick={press}
    />
  );
}
