import { useCallback, useEffect, useRef, useState } from 'react';
import type { SkyMoment, TodaysSky } from '../../../../../shared/sky/sky';
import { useTovrin } from '../../../store/index';
import { onScopeChange, onScopeSettled, scopeCurrent, scopeTicket } from '../../../sync/scope';
import { withSyncedDots } from './moments';

const POLL_MS = 5000;

interface Today {
  /** Null before the first answer, and while the user changes. */
  day: TodaysSky | null;
  /** Of the log, and of other devices. */
  moments: readonly SkyMoment[];
}

const NOTHING: Today = { day: null, moments: [] };

/** An equal value stays the same object, so that nothing is drawn again. */
const keepSame = <T>(before: T, now: T): T => (JSON.stringify(before) === JSON.stringify(now) ? before : now);

/** Today's sky as it fills, read every five seconds while anybody can see it. `refresh` reads it now. */
export function useTodaySky() {
  const [today, setToday] = useState(NOTHING);
  const asked = useRef(0);
  const answered = useRef(0);
  const shown = useTovrin((state) => state.shown);
  const zone = useTovrin((state) => state.tz);

  /** With `again` the service too is asked for a shape that it did not have. */
  const refresh = useCallback(
    async (again = false) => {
      const ticket = scopeTicket();
      asked.current += 1;
      const nth = asked.current;
      const [day, local] = await Promise.all([
        window.api.constellation.register(zone, again),
        window.api.moments.today(zone),
      ]);
      // The answer to an older question may come after a newer one.
      if (!scopeCurrent(ticket) || nth < answered.current) return;
      answered.current = nth;
      setToday((before) => ({
        day: keepSame(before.day, day),
        moments: keepSame(before.moments, withSyncedDots(local, day)),
      }));
    },
    [zone],
  );

  useEffect(() => {
    const read = () => void refresh().catch(() => undefined);
    const endChange = onScopeChange(() => setToday(NOTHING));
    const endSettled = onScopeSettled(read);
    if (shown) read();
    const timer = shown ? setInterval(read, POLL_MS) : undefined;
    return () => {
      clearInterval(timer);
      endChange();
      endSettled();
    };
  }, [refresh, shown]);
  return { ...today, refresh };
}
