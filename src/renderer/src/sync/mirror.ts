import type { PendingKind } from '../../../shared/pending';
import type { Page, SyncedList, SyncedState } from './contract';
import type { EditLedger, WrittenEdits } from './ledger';

const LISTS: readonly string[] = ['tasks', 'templates', 'tags', 'projects'] satisfies SyncedList[];

/** Keeps the core's ledger equal to the page's, so that unsent edits outlive the program. */
export function createMirror<State extends SyncedState>(page: Page<State>, ledger: EditLedger) {
  /** Edits that the core has not been told of yet. */
  let waiting: WrittenEdits | null = null;
  let isFlushing = false;

  /** An edit of what the disk does not have would outlive a kill without it. */
  const canTell = (kind: string): boolean => !LISTS.includes(kind) || page.hasRead(kind as SyncedList);

  function flush(): void {
    // Until then the numbers may still change.
    if (!waiting || !ledger.absorbed) return;
    const part = (of: object, wanted: boolean) =>
      Object.fromEntries(Object.entries(of).filter(([kind]) => canTell(kind) === wanted));
    const { set, values } = waiting;
    const told = part(set, true);
    const held = part(set, false);
    waiting = Object.keys(held).length > 0 ? { set: held, values: {} } : null;
    if (Object.keys(told).length === 0) return;
    void page.core.syncPending.update({ edits: { set: told, values, seq: ledger.seq } }).catch(() => undefined);
  }

  return {
    /** The core hears of it after the lists of this turn, which it would otherwise name edits of that it lacks. */
    write(written: WrittenEdits | null): void {
      if (!written) return;
      const join = <Part extends 'set' | 'values'>(part: Part): WrittenEdits[Part] => {
        const joined = { ...waiting?.[part] } as Record<string, object | undefined>;
        for (const [kind, keys] of Object.entries(written[part])) joined[kind] = { ...joined[kind], ...keys };
        return joined as WrittenEdits[Part];
      };
      waiting = { set: join('set'), values: join('values') };
      if (isFlushing) return;
      isFlushing = true;
      queueMicrotask(() => {
        isFlushing = false;
        page.afterSaves(flush);
      });
    },
    flush,
    /** The service has these edits, and has heard of these deletions. */
    settle(seq: number, deleted: Partial<Record<PendingKind, readonly string[]>> = {}): void {
      page.save([]);
      flush();
      const cleared = ledger.clearUpTo(seq);
      const remove = Object.fromEntries(Object.entries(deleted).filter(([, ids]) => ids.length > 0));
      if (!cleared && Object.keys(remove).length === 0) return;
      void page.core.syncPending.update({ edits: { clearUpTo: seq }, remove }).catch(() => undefined);
    },
    forget(): void {
      waiting = null;
    },
  };
}
