import { createContext, type RefObject, useContext, useLayoutEffect, useState } from 'react';
import { coverPlaceOf, isPressing, settle, settles } from './presses';

/**
 * Whether what is drawn in it comes by itself. It then takes neither press nor key until it has been seen, and the keyboard
 * goes to its panel, not to a button.
 */
export const ByItself = createContext(false);

/** Whether this comes by itself: also what does can open something when it is pressed. */
export function useComes(inContext = useContext(ByItself)): boolean {
  const [comes] = useState(() => inContext && !isPressing());
  return comes;
}

/**
 * For what comes and goes by itself over something else: a press that was meant for the one does not reach the other. A
 * `layer` that covers more than the box takes none either.
 */
export function useSettling(box: RefObject<HTMLElement | null>, comes: boolean, layer = box): void {
  useLayoutEffect(() => {
    const { current: element } = box;
    if (!comes || !element) return;
    for (const part of [element, layer.current]) if (part) settle(part);
    return () => {
      // A notice that the user has sent away folds, or is guarded by that press.
      if (!isPressing() && !settles(element)) coverPlaceOf(element);
    };
  }, [box, comes, layer]);
}
