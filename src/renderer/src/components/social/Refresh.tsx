import { useRef } from 'react';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { useBusy } from '../kit/useBusy';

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
  const { busy, run } = useBusy();
  const began = useRef(0);
  const press = () => {
    if (Date.now() - began.current < restMs) return;
    began.current = Date.now();
    void run(refresh);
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
