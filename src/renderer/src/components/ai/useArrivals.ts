import { type CSSProperties, useRef } from 'react';
import { useForAWhile } from '../kit/useForAWhile';

const MARKED_MS = 2500;

/**
 * Lets suggested steps come in one after the other, and marks them for a moment. `ids` are those of all steps; `arrival` is
 * the style of a row.
 */
export function useArrivals(ids: readonly string[], suggest: (() => Promise<void>) | undefined) {
  const latest = useRef(ids);
  latest.current = ids;
  const [fresh = [], setFresh] = useForAWhile<readonly string[]>(MARKED_MS);
  return {
    suggest:
      suggest &&
      (async () => {
        const before = latest.current;
        await suggest();
        setFresh(latest.current.filter((id) => !before.includes(id)));
      }),
    arrival: (id: string) => (fresh.includes(id) ? ({ '--arrival': fresh.indexOf(id) } as CSSProperties) : undefined),
  };
}
