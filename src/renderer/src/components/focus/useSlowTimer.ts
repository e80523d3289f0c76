import { type RefObject, useEffect, useLayoutEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { settle } from '../kit/presses';

/** A wait that is noticed. A fast answer never flickers. */
const LONG_MS = 400;

/**
 * Whether the core takes long to start or stop the timer. Who presses again meanwhile does not want what the buttons in the
 * `box` do afterwards: none takes a press before it has been seen.
 */
export function useSlowTimer(box: RefObject<HTMLElement | null>): boolean {
  const waits = useTovrin(({ timer, timerStarting, timerStopping }) => (timer?.kind ? timerStopping : timerStarting));
  const [long, setLong] = useState(false);
  useEffect(() => {
    if (!waits) return;
    const timer = setTimeout(setLong, LONG_MS, true);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [waits]);
  const slow = waits && long;
  useLayoutEffect(() => {
    if (!slow) return;
    return () => {
      if (box.current) settle(box.current);
    };
  }, [slow, box]);
  return slow;
}
