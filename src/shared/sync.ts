import type { Day } from './days';

/**
 * Why a call to the service brought no document there or back. "offline" and "timeout" are the network's doing, and "offline"
 * says that no answer came at all; the others the service's.
 */
export type SyncFailure =
  'unauthorized' | 'forbidden' | 'rate-limited' | 'server' | 'http' | 'bad-response' | 'timeout' | 'offline';

export interface SyncTrouble {
  failure?: SyncFailure;
  /** With "rate-limited": how long the service wants to be left alone. */
  retryAfterMs?: number;
}

/** The documents of an account, as the service keeps them for its devices: one text under one version. */
export interface PullResult extends SyncTrouble {
  signedIn: boolean;
  ok: boolean;
  /** Without past days and skies: `compare` answers those in which this device differs. */
  payload: string | null;
  /** 0 unless `ok`. */
  version: number;
  /** When the service has wiped the account's documents. */
  purgedAt: unknown;
  /** Nothing was asked: other documents are in use, or it is not sure yet whose account it is. */
  scopeMismatch?: boolean;
  /** It was not sure yet whose account it is when this was asked for. */
  unconfirmed?: boolean;
  /** The time there; absent where the answer does not say it. */
  at?: number;
  /** Pushes of this device that have arrived. */
  appliedPushIds?: string[];
}

export interface PushResult extends SyncTrouble {
  ok: boolean;
  /** Another device was first: `version` is what it has left. */
  conflict: boolean;
  /** After the push; without success the one that it was based on. */
  version: number;
}

/** Names a push in the ledger of what the service lacks, with the last edit that it covers. */
export interface PushMeta {
  pushId?: string;
  seq?: number;
  /** Of all other days, the service keeps what it has. */
  dates?: readonly Day[];
}
