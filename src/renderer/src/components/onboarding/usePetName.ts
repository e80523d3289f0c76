import { useState } from 'react';
import { useTovrin } from '../../store/index';

/** The name that the pet gets. It is the user's once the welcome ends. */
export function usePetName() {
  const own = useTovrin((state) => state.petName);
  const [{ before, chosen }, setName] = useState({ before: own, chosen: null as string | null });
  // An account brings the name that its pet has elsewhere.
  if (own !== before) setName({ before: own, chosen: null });
  return {
    shown: chosen ?? own,
    /** Null while the pet keeps its name. */
    chosen,
    change: (chosen: string) => setName({ before: own, chosen }),
    forget: () => setName({ before: own, chosen: null }),
  };
}
