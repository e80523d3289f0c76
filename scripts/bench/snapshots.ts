/*
 * Times one sync of a page: the server's text is parsed and merged with the local snapshot and the
 * ledger of edits, then the result is compared with the server's. Both sides come from one
 * payload, so their ids agree.
 */
import { snapshotsEqual } from '../../src/renderer/src/sync/compare';
import { EditLedger } from '../../src/renderer/src/sync/ledger';
import { mergeSnapshots } from '../../src/renderer/src/sync/merge';
import { addDays, today } from '../../src/shared/days';
import { parseSnapshot } from '../../src/shared/snapshot';
import { many, median, task } from './documents';
import { yearOfSkies } from './skies';

/** Milliseconds until a page that has a year of days knows what another device has made of them; the median. */
export function measureSnapshots(): number {
  const day = { focusSeconds: 7200, sessions: 5, breakSeconds: 1500, completions: 9 };
  // Begins with yesterday, so today is not among the dates.
  const dates = many(365, (n) => addDays(today(), -n - 1));
  const payload = JSON.stringify({
    v: 2,
    growth: { days: Object.fromEntries(dates.map((date) => [date, day])) },
    tasks: many(40, () => task(5)),
    history: dates.map((date) => ({ date, tasks: many(8, () => task(3)), freeFocusSeconds: 600 })),
    gallery: yearOfSkies(),
  });
  const read = (text: string) => {
    const snapshot = parseSnapshot(text);
    if (!snapshot) throw new Error('The document could not be read');
    return snapshot;
  };
  const local = read(payload);
  const ledger = new EditLedger();
  // Three tasks count as edited although they match the server's, so the merge works with a ledger
  // that is not empty.
  ledger.record({ tasks: local.tasks.slice(0, 3).map(({ id }) => id) });
  return median(20, () => {
    const server = read(payload);
    // The comparison belongs to the measured time, and a difference throws instead of yielding a
    // number.
    if (!snapshotsEqual(mergeSnapshots(local, server, ledger), server)) throw new Error('Two equal years differ');
  });
}
