import type { ClientCompatView } from '../../../bridge/clientCompat';
import type { Slice } from './slice';

export type Unreachable = 'offline' | 'server' | 'unknown';

/** Whether the web service can be reached, and still serves this version. */
export interface Reach {
  /** What it says of this version; null before the first answer. */
  clientCompat: ClientCompatView | null;
  /** The page has to say that the service cannot be reached. */
  serverUnreachable: boolean;
  serverUnreachableCause: Unreachable;
  showServerUnreachable(cause?: Unreachable): void;
  hideServerUnreachable(): void;
  /** The user tries again. */
  retryServerReach(): Promise<void>;
}

export const reach: Slice<Reach> = (set, get) => ({
  clientCompat: null,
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
