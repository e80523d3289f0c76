import { useCallback, useEffect, useRef, useState } from 'react';
import { reducedMotion } from './motion';

/** As long as `is-leaving` takes to fade. */
const DELETE_FADE_MS = 180;

type Ids = ReadonlySet<string>;

const without = (ids: Ids, id: string): Ids => new Set([...ids].filter((other) => other !== id));

/** Rows that fade. Actions that wait for that when the page is left are done at once: nothing asked for is lost. */
function createFades() {
  const waiting = new Map<ReturnType<typeof setTimeout>, () => void>();
  return {
    begin(then: () => void, onLeave = then) {
      const timer = setTimeout(() => {
        waiting.delete(timer);
        then();
      }, DELETE_FADE_MS);
      waiting.set(timer, onLeave);
    },
    finish() {
      for (const [timer, onLeave] of waiting) {
        clearTimeout(timer);
        onLeave();
      }
      waiting.clear();
    },
  };
}

function useFades() {
  const [fades] = useState(createFades);
  useEffect(() => fades.finish, [fades]);
  return fades.begin;
}

/**
 * Rows fade before `remove` takes them away. Those in `leaving` wear the class `is-leaving`; the rows below them glide
 * up, as every list with `useOrder` or `useReflow` does.
 */
export function useLeaving(remove: (id: string) => void) {
  const [leaving, setLeaving] = useState<Ids>(new Set());
  const latest = useRef(remove);
  latest.current = remove;
  const busy = useRef(new Set<string>());
  const fade = useFades();
  const leave = useCallback(
    (id: string) => {
      if (reducedMotion()) return latest.current(id);
      if (busy.current.has(id)) return;
      busy.current.add(id);
      setLeaving((ids) => new Set(ids).add(id));
      fade(() => {
        busy.current.delete(id);
        latest.current(id);
        setLeaving((ids) => without(ids, id));
      });
    },
    [fade],
  );
  return { leaving, leave };
}

/**
 * The same for rows that the service removes. A row whose removal fails comes back; one that is gone stays out of sight
 * until the list no longer has it and `prune` is told so. `setBusy` hears while the service is asked.
 */
export function useFadeThenRemove(setBusy: (busy: boolean) => void) {
  const [removing, setRemoving] = useState<Ids>(new Set());
  const latest = useRef(setBusy);
  latest.current = setBusy;
  const busy = useRef(new Set<string>());
  const fade = useFades();

  const fadeThenRemove = useCallback(
    (
      id: string,
      del: () => Promise<unknown>,
      after: () => Promise<unknown>,
      onError: (error: unknown) => void,
    ): void => {
      if (busy.current.has(id)) return;
      busy.current.add(id);
      const run = async () => {
        let deleted = false;
        latest.current(true);
        try {
          await del();
          deleted = true;
          await after();
        } catch (error) {
          onError(error);
        } finally {
          latest.current(false);
          busy.current.delete(id);
          if (!deleted) setRemoving((ids) => without(ids, id));
        }
      };
      if (reducedMotion()) {
        void run();
        return;
      }
      setRemoving((ids) => new Set(ids).add(id));
      fade(
        () => void run(),
        () => void del().catch(() => undefined),
      );
    },
    [fade],
  );
  const prune = useCallback((liveIds: readonly string[]) => {
    setRemoving((ids) => {
      const live = new Set(liveIds.filter((id) => ids.has(id)));
      return live.size === ids.size ? ids : live;
    });
  }, []);
  return { removing, fadeThenRemove, prune };
}
