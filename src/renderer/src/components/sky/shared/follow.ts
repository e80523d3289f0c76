import { pageVisibility, REFRESH_MS, type Visibility } from '../../../store/reading';
import type { SharedState } from './records';

interface FollowerOptions {
  reread(): unknown;
  visibility?: Visibility;
  pollMs?: number;
}

/**
 * Keeps one open sky fresh while it runs: read from time to time while it is seen, at once when it is seen again, and at once
 * when the service tells news. There is one read at a time; whatever asks meanwhile gets one more. The first is the caller's.
 */
export function createSkyFollower({ reread, visibility = pageVisibility, pollMs = REFRESH_MS }: FollowerOptions) {
  let state: SharedState | undefined;
  let heard: unknown;
  let timer: ReturnType<typeof setInterval> | undefined;
  let reading = false;
  let again = false;
  let seen = visibility.isVisible();

  async function read(): Promise<void> {
    again = reading;
    if (reading) return;
    reading = true;
    await Promise.resolve(reread()).catch(() => undefined);
    reading = false;
    if (again) void read();
  }
  const end = visibility.subscribe(() => {
    const before = seen;
    seen = visibility.isVisible();
    if (seen && !before && state === 'active') void read();
  });
  const rest = () => {
    clearInterval(timer);
    timer = undefined;
    again = false;
  };
  return {
    /** Call with each change of the sky's state, or of the counter that rises with news. */
    update(now: SharedState | undefined, pulse: number): void {
      const news = heard !== undefined && pulse !== heard;
      state = now;
      heard = pulse;
      if (state !== 'active') rest();
      else {
        timer ??= setInterval(() => seen && void read(), pollMs);
        if (news) void read();
      }
    },
    stop(): void {
      end();
      state = undefined;
      rest();
    },
  };
}
