import { useEffect, useState } from 'react';
import { usePageMark, useReducedMotion } from '../../pageMarks';
import { listen } from '../../store/connect/source';

interface Battery extends EventTarget {
  charging: boolean;
  level: number;
}

const LOW = 0.2;

/** The device lives on the last of its battery. Where nobody can say, it does not. */
function useLowBattery(): boolean {
  const [low, setLow] = useState(false);
  useEffect(() => {
    let ends: (() => void)[] | undefined = [];
    const { getBattery } = navigator as { getBattery?: () => Promise<Battery> };
    getBattery
      ?.call(navigator)
      .then((battery) => {
        const read = () => setLow(!battery.charging && battery.level <= LOW);
        ends?.push(listen(battery, 'levelchange', read), listen(battery, 'chargingchange', read));
        if (ends) read();
      })
      .catch(() => undefined);
    return () => {
      for (const end of ends ?? []) end();
      ends = undefined;
    };
  }, []);
  return low;
}

function useHidden(): boolean {
  const [hidden, setHidden] = useState(document.hidden);
  useEffect(() => listen(document, 'visibilitychange', () => setHidden(document.hidden)), []);
  return usePageMark('data-unseen') || hidden;
}

/** Whether scenes may move now. Where they may not, they pause, and later go on from there. */
export function useMotionActive(): boolean {
  const [low, hidden, still] = [useLowBattery(), useHidden(), useReducedMotion()];
  return !(low || hidden || still);
}
