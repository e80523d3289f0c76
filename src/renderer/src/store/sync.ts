import type { EditMark, EditValues, PendingChange } from '../../../shared/pending';
import type { Slice } from './slice';

/**
 * The account's documents, the same on every device. What the store holds of them needs no call here: every change of the
 * lists, the look and the settings that travel is noticed and sent, unless it was made within `notAnEdit`.
 */
export interface Sync {
  /** Notes what the user has deleted, so that no other device brings it back. */
  rememberDeleted(ids: NonNullable<PendingChange['add']>): void;

  /** Whether this device exchanges its documents with the service. Seam, as what follows: nothing does yet. */
  syncOn: boolean;
  /** Never fails. With `explicit` the user asks for it: that turns syncing on, and waits for nothing. */
  syncNow(explicit?: boolean): Promise<SyncOutcome>;
  /**
   * Call after a change of what the store does not hold: a sky (`{ gallery: [date] }`), what the user has changed of a past
   * day (`{ other: [date] }`), an AI preference (`{ ai: [key] }`, with its value). Growth needs no mark.
   */
  schedulePushSync(mark?: EditMark, values?: EditValues): void;
  /** Something happened after which other devices may have news. */
  requestWake(reason: string): void;
  /** The user turns syncing off on this device. */
  unsync(): void;
  /** Set while the user has to say what becomes of this device's data. */
  syncPurgedPrompt: SyncPurgedPrompt | null;
}

export interface SyncOutcome {
  ok: boolean;
  /** The service had documents, and they are here now. */
  merged: boolean;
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
  syncNow: async () => ({ ok: false, merged: false }),
  schedulePushSync() {},
  requestWake() {},
  unsync() {},
  syncPurgedPrompt: null,
});
