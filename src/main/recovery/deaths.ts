type DeathAction = 'reload' | 'recreate' | 'relaunch' | 'recover';

export interface DeathPolicy {
  onDeath(now: number): { action: DeathAction; count: number };
}

const WITHIN_MS = 60_000;

/** A page that dies is reloaded; one that keeps dying within a minute gets stronger and stronger help. */
export function createDeathPolicy(mayRelaunch: () => boolean): DeathPolicy {
  let deaths: number[] = [];
  return {
    onDeath(now) {
      // Times after now were taken before the clock was set back.
      deaths = [...deaths.filter((time) => now - time < WITHIN_MS && time <= now), now];
      const count = deaths.length;
      if (count < 3) return { action: 'reload', count };
      if (count === 3) return { action: 'recreate', count };
      return { action: mayRelaunch() ? 'relaunch' : 'recover', count };
    },
  };
}
