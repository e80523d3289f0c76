import type { PendingChange, SyncPending } from '../../shared/pending';
import type { OpenDocument } from '../storage/document';
import { attempt } from '../storage/files';
import type { DataScope } from '../storage/scope';
import type { Store } from '../storage/store';
import { applyPendingChange, cleanPending } from './pending';

/** The current user's changes that the service may not have yet. */
export interface Ledger {
  load(): SyncPending;
  /** Whether the ledger with this change is on the disk. */
  update(change: PendingChange): boolean;
  /**
   * For a change that will only be known later: it goes into the ledger of the user of this moment, whoever uses the
   * program by then.
   */
  updateLater(): (change: PendingChange) => void;
}

export interface LedgerParts {
  openDocument: OpenDocument;
  scope: Pick<DataScope, 'resolve' | 'asScopeOwner' | 'onScopeChange'>;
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
  /** Changes that no file has yet. They are made again on the one that could not be read when they came. */
  let unsaved: PendingChange[] = [];
  scope.onScopeChange(() => {
    unsaved = [];
  });

  function load(): SyncPending {
    // It may have become readable.
    attempt(file.readNow);
    return unsaved.reduce(applyPendingChange, file.read());
  }

  function update(change: PendingChange): boolean {
    const next = applyPendingChange(load(), change);
    const saved = file.write(next);
    if (saved) unsaved = [];
    else if (file.read() === next) unsaved.push(change);
    return saved;
  }

  return {
    load,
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
