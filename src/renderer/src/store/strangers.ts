import type { Slice } from './slice';

/** Holds the place among strangers for the next page. */
export const STRANGER_HANDOFF = 'tovrin.strangerHandoff';

/** What holds the place, and all that can be done with it. It is loaded with the first stranger. */
export const loadStrangers = async () => (await import('../strangers/page')).strangers;

export interface Strangers {
  /** Gives up the user's place among strangers, if there is one: they sit down elsewhere. Never fails. */
  leaveStrangers(): Promise<void>;
}

export const strangers: Slice<Strangers> = (_, get) => ({
  async leaveStrangers() {
    if (get().strangerPhase !== 'idle') await (await loadStrangers()).leave();
  },
});
