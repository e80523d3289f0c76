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
  /** Set while the user has to say what becomes of this device's data. */
  syncPurgedPrompt: SyncPurgedPrompt | null;
}

/** The account's data was deleted on the service. Each answer takes the prompt away before its work. */
export interface SyncPurgedPrompt {
  version: number;
  /** This device's data becomes the account's. */
  syncPurgeUploadFresh(): void;
  /** This device's lists go too. */
  syncPurgeWipe(): void;
}

export const sync: Slice<Sync> = () => ({
  rememberDeleted: (ids) => void window.api.syncPending.update({ add: ids }).catch(() => undefined),
  syncOn: false,
  syncNow: async () => {},
  schedulePushSync() {},
  syncPurgedPrompt: null,
});
