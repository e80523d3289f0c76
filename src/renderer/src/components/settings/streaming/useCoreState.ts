import { useEffect, useState } from 'react';
import { useBusy } from '../../kit/useBusy';

const EVERY_MS = 3000;

/**
 * A state of the core that changes by itself, asked for anew while it is shown; and the user's changes to it, one at a
 * time. Each answer is the whole state. A request that fails changes nothing: the next question shows the true state.
 * `ask` stays the same function; it is told whether it is the first time.
 */
export function useCoreState<State>(ask: (isFirst: boolean) => Promise<State>) {
  const [state, show] = useState<State>();
  const { busy, run } = useBusy();
  /** The first question, which may take the core long, is answered. */
  const [settled, setSettled] = useState(false);
  useEffect(() => {
    let isShown = true;
    const read = (isFirst: boolean) =>
      ask(isFirst)
        .then((state) => isShown && show(state))
        .catch(() => undefined);
    void read(true).then(() => setSettled(true));
    const timer = setInterval(read, EVERY_MS, false);
    return () => {
      isShown = false;
      clearInterval(timer);
    };
  }, [ask]);
  const change = async (request: () => Promise<State>): Promise<void> => {
    await run(request, show);
  };
  return { state, show, busy, change, settled };
}
