import { useEffect, useState } from 'react';
import type { SkyCatalogue } from '../../../../shared/sky/sky';
import { useTovrin } from '../../store/index';

/** How many shapes there are, and are found; null without an account, and while the service does not say. */
export function useCatalogue(discovered: boolean): SkyCatalogue | null {
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const [catalogue, setCatalogue] = useState<SkyCatalogue | null>(null);
  useEffect(() => {
    setCatalogue((known) => (signedIn ? known : null));
    if (!signedIn) return;
    let wanted = true;
    // A sky that was just found counts at once.
    window.api.constellationMeta
      .catalogue(discovered)
      .catch(() => null)
      .then((answer) => wanted && setCatalogue(answer));
    return () => {
      wanted = false;
    };
  }, [signedIn, discovered]);
  return catalogue;
}
