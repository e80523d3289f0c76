import { useCallback, useEffect, useRef, useState } from 'react';
import { scopeCurrent, scopeTicket } from '../../sync/scope';

/**
 * Runs the user's actions one at a time: busy, then done or refused.
 *
 *     const { busy, error, run } = useBusy();
 *
 *     <Button busy={busy} onClick={() => run(() => window.api.friends.unblock(id), onUnblocked)}>
 *     {error !== undefined && <Remark tone="wrong">{apiErrorText(t, error)}</Remark>}
 */
export function useBusy() {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<unknown>();
  const running = useRef(false);
  const here = useRef(true);
  useEffect(() => {
    here.current = true;
    return () => {
      here.current = false;
    };
  }, []);

  /**
   * Does nothing while something is under way. `done` and `refused` follow as with a promise's `then`, and keep it busy until
   * they end; once another user is here, neither does. Answers whether it was done.
   */
  const run = useCallback(
    async <Answer>(
      action: () => Answer | Promise<Answer>,
      done?: (answer: Answer) => unknown,
      refused?: (error: unknown) => unknown,
    ): Promise<boolean> => {
      if (running.current) return false;
      running.current = true;
      setBusy(true);
      setError(undefined);
      const ticket = scopeTicket();
      try {
        const answer = await action();
        if (!scopeCurrent(ticket)) return false;
        await done?.(answer);
        return true;
      } catch (error) {
        if (!scopeCurrent(ticket)) return false;
        setError(error);
        await refused?.(error);
        return false;
      } finally {
        running.current = false;
        setBusy(false);
      }
    },
    [],
  );
  return {
    busy,
    /** Why the last one was refused. */
    error,
    run,
    /** The user may have closed a dialog meanwhile, and opened another: that must not close with the answer. */
    isHere: () => here.current,
  };
}
