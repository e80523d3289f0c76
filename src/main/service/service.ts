import { net } from '../../bridge/net';
import type { social } from '../../bridge/social';
import { listeners } from '../../lib/listeners';
import { texts } from '../../shared/read';
import type { System } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Gate } from '../compat/gate';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';
import type { Windows } from '../windows/register';
import { type CachedReads, createCachedReads } from './cachedReads';
import { createCallService } from './call';
import type { CallService, Session } from './contract';
import { createRateLimits } from './rateLimits';
import { createReachability } from './reachability';
import { createMarks, type MarkSession } from './since';

/** The way to the product's web service, one for the whole core. */
export interface Service extends CachedReads {
  callService: CallService;
  /** The service's address without a slash at its end, for pages of it that open in the browser. */
  apiBase(): string;
  markSession: MarkSession;
  /** The service answers again after it did not. */
  onReachable(listener: () => void): () => void;
  net: HandlersOf<typeof net>;
  social: HandlersOf<typeof social>;
}

interface Parts {
  /** Read at each call: the settings can change. */
  address(): string;
  session: Session;
  gate: Gate;
  system: Pick<System, 'online' | 'fetch'>;
  windows: Pick<Windows, 'tellAll'>;
  scope: Pick<DataScope, 'onScopeChange'>;
  openDocument: OpenDocument;
  /** Whether the documents in use are those of the account that is signed in. */
  ownsDocuments(): boolean;
}

export function createService(parts: Parts): Service {
  const { address, session, gate, system, windows, scope, openDocument, ownsDocuments } = parts;
  const apiBase = () => address().replace(/\/$/, '');
  const rateLimits = createRateLimits();
  const returns = listeners();
  const reachability = createReachability({
    online: system.online,
    onUnreachable: (cause) => windows.tellAll(net.onServerUnreachable, cause),
    onReachable() {
      windows.tellAll(net.onServerOnline);
      returns.call();
    },
  });
  const reads = createCachedReads({ open: openDocument, scope, rateLimits, ownsDocuments });
  return {
    ...reads,
    apiBase,
    callService: createCallService({ apiBase, session, rateLimits, reachability, gate, fetch: system.fetch }),
    markSession: createMarks({ session, scope, ownsDocuments }),
    onReachable: returns.add,
    net: { unreachable: reachability.unreachable, resetGuard: reachability.reset },
    social: {
      invalidate: ([keys]) => reads.invalidateCache(texts(keys)),
    },
  };
}
