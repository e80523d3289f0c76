import { useEffect, useState } from 'react';

/** The time for what changes with it, in milliseconds. It stands still while not `on`; then it is taken at once. */
export function useTickingNow(on: boolean, everyMs = 15_000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!on) return;
    const tick = () => setNow(Date.now());
    tick();
    const timer = setInterval(tick, everyMs);
    return () => clearInterval(timer);
  }, [on, everyMs]);
  return now;
}
