import type { PendingChange, SyncPending } from '../../shared/pending';
import type { OpenDocument } from '../storage/document';
import { attempt } from '../storage/files';
import type { DataScope } from '../storage/scope';
import type { Store } from '../storage/store';
import { applyPendingChange, cleanPending } from './pending';

/** The current user's changes that the service may not have yet. */
export interface Ledger {
  load(): SyncPending;
  update(change: PendingChange): void;
  /**
   * For a change that will only be known later: it goes into the ledger of the user of this moment, whoever uses the
   * program by then.
   */
  updateLater(): (change: PendingChange) => void;
}

export interface LedgerParts {
  openDocument: OpenDocument;
  scope: Pick<DataScope, 'resolve' | 'asScopeOwner'>;
  store: Pick<Store, 'readObject' | 'writeObject'>;
}

const FILE = 'tovrin-sync-pending.json';

export function createLedger({ openDocument, scope, store }: LedgerParts): Ledger {
  const file = openDocument<SyncPending>({
    file: FILE,
    scoped: true,
    empty: () => cleanPending({}),
    clean: cleanPending,
  });
  const update = (change: PendingChange) => file.change((pending) => applyPendingChange(pending, change));

  return {
    load() {
      // It may have become readable.
      attempt(file.readNow);
      return file.read();
    },
    update,
    updateLater() {
      const path = scope.resolve(FILE);
      return (change) => {
        if (scope.resolve(FILE) === path) scope.asScopeOwner(() => update(change));
        // A ledger that cannot be read has nothing to be settled.
        else attempt(() => store.writeObject(path, applyPendingChange(cleanPending(store.readObject(path)), change)));
      };
    },
  };
}
