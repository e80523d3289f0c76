import type { Slice } from './slice';

export type Unreachable = 'offline' | 'server' | 'unknown';

/** Whether the page has to say that the web service cannot be reached. */
export interface Reach {
  serverUnreachable: boolean;
  serverUnreachableCause: Unreachable;
  showServerUnreachable(cause?: Unreachable): void;
  hideServerUnreachable(): void;
  /** The user tries again. */
  retryServerReach(): Promise<void>;
}

export const reach: Slice<Reach> = (set, get) => ({
  serverUnreachable: false,
  serverUnreachableCause: 'unknown',
  showServerUnreachable: (serverUnreachableCause = 'unknown') =>
    set({ serverUnreachable: true, serverUnreachableCause }),
  hideServerUnreachable: () => set({ serverUnreachable: false }),
  async retryServerReach() {
    get().hideServerUnreachable();
    // A failure is told anew.
    window.api.net.resetGuard();
    await get().syncNow();
  },
});
