import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';

/**
 * The worlds of the journey, asked for when there are none, or anew with each opening; `later` does not need them yet. Without
 * an answer, what is known stays.
 */
export function useWorlds(ask: 'once' | 'anew' | 'later') {
  const worlds = useTovrin((state) => state.journeyTiers);
  const [answered, setAnswered] = useState(false);
  useEffect(() => {
    if (ask === 'later') return setAnswered(false);
    if (ask === 'once' && useTovrin.getState().journeyTiers.length > 0) return;
    let isOpen = true;
    void useTovrin
      .getState()
      .loadJourney()
      .catch(() => undefined)
      .then(() => isOpen && setAnswered(true));
    return () => {
      isOpen = false;
    };
  }, [ask]);
  return { worlds, pending: worlds.length === 0 && !answered };
}
