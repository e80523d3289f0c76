import type { PastApart } from '../shared/past';
import type { PullResult, PushMeta, PushResult } from '../shared/sync';
import { request } from './operation';

/** Neither fails: a failure is part of the results. */
export const sync = {
  /** `early` asks before it is sure whose account it is. */
  pull: request<(options?: { early?: boolean }) => PullResult>('sync:pull'),
  /**
   * The past where this device and the service differ, with that of what is `listed`: the day of the list, its tasks by their ids, and
   * the days that they are planned for. Null when the service's documents, as they were last heard of, are of another version.
   */
  compare: request<(version: number, listed: readonly string[]) => PastApart | null>('sync:compare'),
  /**
   * Record the push in the ledger first. The edits that it covers are settled there when it has arrived. Growth and counted time are
   * added to it, but for the day of the list.
   */
  push: request<(payload: string, baseVersion: number, meta: PushMeta) => PushResult>('sync:push'),
};
