import { useEffect, useEffectEvent } from 'react';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';

/** A question that minimalist mode hides would stay open unseen, and silence what heeds it. */
export function useShownOrEnded(open: boolean, dismiss: () => void): void {
  const allowed = useTovrin(minimalistAllows('surveys'));
  const end = useEffectEvent(dismiss);
  useEffect(() => {
    if (open && !allowed) end();
  }, [open, allowed]);
}
