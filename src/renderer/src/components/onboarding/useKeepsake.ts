import { useEffect, useRef, useState } from 'react';
import { useTovrin } from '../../store/index';
import { loadPile } from './Pile';

/** The keepsake that the pet hands over in this welcome. `nears`: the user is on the way there. */
export function useKeepsake(nears: boolean) {
  const pile = useRef<HTMLImageElement[]>([]);
  useEffect(() => {
    if (nears) pile.current = loadPile();
  }, [nears]);
  const [given, setGiven] = useState<string | null>(null);
  const [isDone, setDone] = useState(false);
  const own = useTovrin(({ account }) => (account?.signedIn ? account.onboardingToken : null));
  return {
    /** It was shown to its end once: from then on the user goes on when they like. */
    isDone,
    reveal: {
      // A keepsake that was given a moment ago is the account's by now, and no memory yet.
      existingKey: given ? null : own,
      pinnedKey: given,
      onShown(key: string) {
        setGiven(key);
        const { account, prefs } = window.api;
        prefs.set({ onboardingToken: key }).catch(() => undefined);
        account.setOnboardingToken(key).then(useTovrin.getState().setAccount, () => undefined);
      },
      onDone: () => setDone(true),
    },
  };
}
