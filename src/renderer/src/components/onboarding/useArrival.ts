import { useEffect, useState } from 'react';
import { reducedMotion } from '../kit/motion';

/**
 * How far the pet is, the first time that it is met:
 *
 *   comes (over the horizon, hopping) ─▶ there ─▶ greets ─▶ opens (makes room for its name) ─▶ met
 */
const ARRIVAL = ['comes', 'there', 'greets', 'opens', 'met'] as const;
type Arrival = (typeof ARRIVAL)[number];

/** When it is that far, in milliseconds from the beginning. */
const AT = { there: 2900, greets: 3100, opens: 4600, met: 5300 };

/** A user who goes on, or wants nothing to move, has met it. */
export function useArrival(isFirstStep: boolean) {
  const [arrival, setArrival] = useState<Arrival>(() => (reducedMotion() ? 'met' : 'comes'));
  if (!isFirstStep && arrival !== 'met') setArrival('met');
  const isOver = arrival === 'met';
  useEffect(() => {
    if (isOver) return;
    const timers = Object.entries(AT).map(([next, ms]) => setTimeout(setArrival, ms, next));
    return () => timers.forEach(clearTimeout);
  }, [isOver]);
  return {
    arrival,
    hasCome: (stage: Arrival) => ARRIVAL.indexOf(arrival) >= ARRIVAL.indexOf(stage),
  };
}
