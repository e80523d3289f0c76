import { useLayoutEffect, useRef } from 'react';
import { reducedMotion } from '../kit/motion';
import { glide } from '../kit/useReflow';

/** The elements below something that comes or goes with `state` slide to their new places. */
export function useSlide(state: unknown) {
  const below = useRef<HTMLDivElement>(null);
  const before = below.current?.offsetTop;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it only moves with the state.
  useLayoutEffect(() => {
    const box = below.current;
    if (box && before !== undefined && !reducedMotion()) glide(box, { x: 0, y: before - box.offsetTop });
  }, [state]);
  return below;
}
