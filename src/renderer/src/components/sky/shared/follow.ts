import type { SharedState } from '../../../store/others/sharedSky';
import { createRefresh, type PageVisibility } from '../../../store/reading';

interface FollowerOptions {
  reread(): unknown;
  visibility?: PageVisibility;
  pollMs?: number;
}

/**
 * Keeps one open sky fresh while it runs: read from time to time while it is seen, at once when it is seen again, and at once
 * when the service tells news. There is one read at a time; requests meanwhile get one more. The first is the caller's.
 */
export function createSkyFollower({ reread, visibility, pollMs: ms }: FollowerOptions) {
  let heard: unknown;
  let refresh: ReturnType<typeof createRefresh> | undefined;
  let reading = false;
  let again = false;

  async function read(): Promise<void> {
    again = reading;
    if (reading) return;
    reading = true;
    await Promise.resolve(reread()).catch(() => undefined);
    reading = false;
    if (again) void read();
  }
  const stop = () => {
    refresh?.stop();
    refresh = undefined;
    again = false;
  };
  return {
    /** Call with each change of the sky's state, or of the counter that rises with news. */
    update(state: SharedState | undefined, pulse: number): void {
      const news = heard !== undefined && pulse !== heard;
      heard = pulse;
      if (state !== 'active') stop();
      else {
        refresh ??= createRefresh({ reread: read, visibility, ms });
        if (news) void read();
      }
    },
    stop,
  };
}
