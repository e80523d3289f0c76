import { type RefObject, useLayoutEffect } from 'react';
import { useTovrin } from '../../store/index';
import { settle } from '../kit/presses';
import { useLong } from '../kit/useLong';

/**
 * Whether the core takes long to start or stop the timer. Who presses again meanwhile does not want what the buttons in the
 * `box` do afterwards: none takes a press before it has been seen.
 */
export function useSlowTimer(box: RefObject<HTMLElement | null>): boolean {
  const slow = useLong(
    useTovrin(({ timer, timerStarting, timerStopping }) => (timer?.kind ? timerStopping : timerStarting)),
  );
  useLayoutEffect(() => {
    if (!slow) return;
    return () => {
      if (box.current) settle(box.current);
    };
  }, [slow, box]);
  return slow;
}
