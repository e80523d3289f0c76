import { useEffect, useState } from 'react';

/** A state that is gone again after a while: what was just done, or said. */
export function useForAWhile<Value>(ms: number) {
  const [value, setValue] = useState<Value>();
  useEffect(() => {
    if (value === undefined) return;
    const timer = setTimeout(setValue, ms, undefined);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return [value, setValue] as const;
}
