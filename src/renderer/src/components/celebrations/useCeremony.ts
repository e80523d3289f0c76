import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import type { Mark } from '../badges/categories';
import { useRise } from './useRise';

/** The colours of everything that levels bring. */
export const CEREMONY = { accent: '#7c83ff', light: '#4338ca', dark: '#a5b4fc', icon: 'track_mind' } satisfies Mark;

/** Time for the sheet to go. */
const GONE_MS = 220;

/** A new tier or level waits for its sheet, and for the user to close that. Two in a row show as one, the higher. */
export function useCeremony(riser: 'tier' | 'level') {
  const field = `${riser}Ceremony` as const;
  const pending = useTovrin((state) => state[field]);
  const [closing, setClosing] = useState(false);
  const open = useRise(riser, pending !== null && !closing);
  /** Still drawn while the sheet goes. */
  const [shown, setShown] = useState(pending);
  if (pending !== null && pending !== shown && !closing) setShown(pending);

  // Ends also where a story has taken the place of the sheet.
  const close = () => {
    if (!open) return;
    setClosing(true);
    setTimeout(() => {
      const { dismissTierCeremony, dismissLevelCeremony } = useTovrin.getState();
      if (useTovrin.getState()[field] === shown) (riser === 'tier' ? dismissTierCeremony : dismissLevelCeremony)();
      setClosing(false);
    }, GONE_MS);
  };
  return { pending, shown, open, close };
}

/** The service opens the scene of a tier once it has heard of the growth. */
export function useFreshScenes(wanted: boolean): void {
  useEffect(() => {
    if (!wanted) return;
    const { syncNow, loadBackgrounds } = useTovrin.getState();
    syncNow()
      .then(loadBackgrounds)
      .catch(() => undefined);
  }, [wanted]);
}
