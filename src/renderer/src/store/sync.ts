import type { PendingChange } from '../../../shared/pending';
import type { Slice } from './slice';

export interface Sync {
  /** Notes what the user has deleted, so that no other device brings it back. */
  rememberDeleted(ids: NonNullable<PendingChange['add']>): void;

  /** Whether this device exchanges its documents with the service. Seam, as what follows: nothing does yet. */
  syncOn: boolean;
  /** Never fails. */
  syncNow(): Promise<void>;
  /** Call after a change of what the store does not hold, such as a past day. */
  schedulePushSync(): void;
}

export const sync: Slice<Sync> = () => ({
  rememberDeleted: (ids) => void window.api.syncPending.update({ add: ids }).catch(() => undefined),
  syncOn: false,
  syncNow: async () => {},
  schedulePushSync() {},
});
