import { create } from 'zustand';
import { useT } from '../../../useT';
import { fmtAgo, fmtInstant } from '../cheers/times';

/** The time that a feed tells. It runs while one is shown; only what reads otherwise then is drawn anew. */
export const useFeedTime = create<{ now: number }>()(() => ({ now: Date.now() }));

const EVERY_MS = 30_000;

export function runFeedTime(): () => void {
  const tick = () => useFeedTime.setState({ now: Date.now() });
  tick();
  const timer = setInterval(tick, EVERY_MS);
  return () => clearInterval(timer);
}

/** "3h ago", and the date beside it for a user who looks closer. */
export function When({ at }: { at: string }) {
  const t = useT();
  const ago = useFeedTime(({ now }) => fmtAgo(t, at, now));
  return (
    <time dateTime={at}>
      {ago}
      <span> ({fmtInstant(at)})</span>
    </time>
  );
}
