import { useEffect, useState } from 'react';

const LONG_MS = 400;

/** Whether what uses it has been there for long enough by now that a wait is noticed. A fast answer never flickers. */
export function useLong(): boolean {
  const [long, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setLong, LONG_MS, true);
    return () => clearTimeout(timer);
  }, []);
  return long;
}
