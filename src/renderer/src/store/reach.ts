import type { ClientCompatView } from '../../../bridge/clientCompat';
import type { Unreachable } from '../../../bridge/net';
import type { CatalogueAnswer } from '../../../shared/media/read';
import type { Slice } from './slice';

/** Whether the web service can be reached, and still serves this version. */
export interface Reach {
  /** Its verdict on this version; null before the first answer. */
  clientCompat: ClientCompatView | null;
  /** The page has to say that the service cannot be reached. */
  serverUnreachable: boolean;
  serverUnreachableCause: Unreachable;
  showServerUnreachable(cause?: Unreachable): void;
  hideServerUnreachable(): void;
  /** There is no network, as far as sounds and pictures have found out. `useAssetsOffline` says what screens show. */
  assetsOffline: boolean;
  noteOffline(): void;
  noteOnline(): void;
  /** A kept catalogue says as much of the network as a fresh one. */
  noteCatalogueAnswer(answer: CatalogueAnswer<unknown>): void;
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
  assetsOffline: false,
  noteOffline: () => set({ assetsOffline: true }),
  noteOnline: () => set({ assetsOffline: false }),
  noteCatalogueAnswer(answer) {
    if (answer.ok ? answer.cached === 'offline' : answer.status === 0) get().noteOffline();
    else if (answer.ok && !answer.cached) get().noteOnline();
  },
  async retryServerReach() {
    get().hideServerUnreachable();
    // A failure is told anew.
    window.api.net.resetGuard();
    await get().syncNow();
  },
});
