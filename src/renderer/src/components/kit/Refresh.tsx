import { useRef } from 'react';
import { useT } from '../../useT';
import { IconButton } from './IconButton';
import { useBusy } from './useBusy';

/** The icon turns so long at least, so that a press is seen to do something. */
const TURN_MS = 600;

interface RefreshProps {
  /** Past everything that the core keeps. */
  refresh: () => Promise<unknown>;
  disabled: boolean;
  /** For so long after a press, another one does nothing. */
  restMs?: number;
  className?: string;
}

/** Asks the service itself. */
export function Refresh({ refresh, disabled, restMs = 0, className = '' }: RefreshProps) {
  const t = useT();
  const { busy, run } = useBusy();
  const began = useRef(0);
  const press = () => {
    if (Date.now() - began.current < restMs) return;
    began.current = Date.now();
    void run(() => Promise.all([refresh(), new Promise((turned) => setTimeout(turned, TURN_MS))]));
  };
  return (
    <IconButton
      icon="refresh"
      label={t('friends.refresh')}
      className={busy ? `${className} is-turning` : className}
      busy={busy}
      disabled={disabled}
      onClick={press}
    />
  );
}
