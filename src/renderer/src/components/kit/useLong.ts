import { useEffect, useState } from 'react';

const LONG_MS = 400;

/** Whether what uses it has been there, or has waited, for long enough by now that it is noticed. A fast answer never flickers. */
export function useLong(waits = true): boolean {
  const [long, setLong] = useState(false);
  useEffect(() => {
    if (!waits) return;
    const timer = setTimeout(setLong, LONG_MS, true);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [waits]);
  return waits && long;
}
