import { useEffect, useState } from 'react';
import { useTovrin } from '../store/index';

/** Whether the page has been ready and at rest since: only then comes what nobody waits for. */
export function useCalmMoment(): boolean {
  const ready = useTovrin((state) => state.hydrated);
  const [calm, setCalm] = useState(false);
  useEffect(() => {
    if (!ready) return;
    const request = requestIdleCallback(() => setCalm(true));
    return () => cancelIdleCallback(request);
  }, [ready]);
  return calm;
}
