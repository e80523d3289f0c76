/** Waits for a page to become ready and says how far it came when it does not. */
export interface Watchdog {
  arm(stage: string): void;
  /** How far the page is. */
  stage(name: string): void;
  /** True when it was still waiting. */
  disarm(): boolean;
}

export function createWatchdog(patience: number, onStuck: (stage: string, waitedMs: number) => void): Watchdog {
  let waiting: { timer: ReturnType<typeof setTimeout>; at: string } | undefined;

  function disarm(): boolean {
    const armed = waiting !== undefined;
    clearTimeout(waiting?.timer);
    waiting = undefined;
    return armed;
  }

  return {
    arm(at) {
      disarm();
      const since = performance.now();
      const current = { at, timer: setTimeout(() => fire(), patience) };
      const fire = () => {
        waiting = undefined;
        try {
          onStuck(current.at, Math.round(performance.now() - since));
        } catch (error) {
          // A rescue that fails must not end the program.
          console.error(error);
        }
      };
      waiting = current;
    },
    stage(name) {
      if (waiting) waiting.at = name;
    },
    disarm,
  };
}
