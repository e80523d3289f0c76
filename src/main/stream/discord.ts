import type { Json } from '../../shared/read';
import type { DiscordClient } from './discordSocket';
import type { Period, TimerWatch } from './watch';

/** Shows on the user's Discord profile that they focus, and until when; never on what. */
export interface DiscordPresence {
  setEnabled(enabled: boolean): void;
  shutdown(): void;
}

interface Parts {
  watch: TimerWatch;
  /** Reaches the Discord application of this computer. */
  connect(onClose: () => void): Promise<DiscordClient>;
  /** False where it is not offered at all. */
  offered: boolean;
}

const RETRY_MS = 30_000;

/** As Discord shows it; in English, like all that stands there. */
function activityForState({ kind, isRunning, endsAt }: Period): Json | null {
  if (!kind) return null;
  const details = kind === 'focus' ? 'Focusing' : 'On a break';
  return {
    details: isRunning ? details : `${details} (paused)`,
    assets: { large_image: 'tovrin', large_text: 'Tovrin' },
    ...(endsAt !== null && { timestamps: { end: endsAt } }),
  };
}

export function createDiscordPresence({ watch, connect, offered }: Parts): DiscordPresence {
  /** Ends the present stay; null while the presence is off. */
  let end: (() => void) | null = null;

  function begin(): () => void {
    let client: DiscordClient | null = null;
    let isOver = false;
    let retry: NodeJS.Timeout | undefined;
    const show = (period: Period) => client?.setActivity(activityForState(period));
    const endWatch = watch.onChange(show);

    async function join(): Promise<void> {
      try {
        const joined = await connect(leave);
        if (isOver) return joined.close();
        client = joined;
        show(watch.now());
      } catch {
        again();
      }
    }
    function leave(): void {
      client = null;
      again();
    }
    function again(): void {
      if (!isOver) retry = setTimeout(join, RETRY_MS);
    }
    void join();
    return () => {
      isOver = true;
      clearTimeout(retry);
      endWatch();
      client?.setActivity(null);
      client?.close();
      client = null;
    };
  }

  function setEnabled(enabled: boolean): void {
    if (!offered || enabled === (end !== null)) return;
    end?.();
    end = enabled ? begin() : null;
  }
  return { setEnabled, shutdown: () => setEnabled(false) };
}
