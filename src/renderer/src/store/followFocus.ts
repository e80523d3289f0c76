import { useTovrin } from './index';

interface Told {
  onBegin?: () => void;
  onEnd?: () => void;
}

/**
 * Tells what the user does with their focus, which is less than the timer does: a start first stops what is open, and that is
 * no end. Nor is the end of a break. Answers the function that ends it.
 */
export function followFocus({ onBegin, onEnd }: Told): () => void {
  const openSince = ({ timer } = useTovrin.getState()) => (timer?.kind === 'focus' ? timer.startedAt : undefined);
  let before = openSince();
  return useTovrin.subscribe((state) => {
    const since = openSince(state);
    // The first answer of the core is no news.
    if (since === before || state.timerStarting) return;
    before = since;
    if (since === undefined) onEnd?.();
    else onBegin?.();
  });
}
