import type { PullResult, PushMeta, PushResult } from '../shared/sync';
import { request } from './operation';

/** Neither fails: a failure is part of the results. */
export const sync = {
  /** `early` asks before it is sure whose account it is. */
  pull: request<(options?: { early?: boolean }) => PullResult>('sync:pull'),
  /** Record the push in the ledger first. The edits that it covers are settled there when it has arrived. */
  push: request<(payload: string, baseVersion: number, meta: PushMeta) => PushResult>('sync:push'),
};
