import type { Day } from './days';
import { isRecord, type Json, list, record } from './read';
import type { Dated, SyncSnapshot } from './snapshot';

/**
 * The past days and the skies in an account's documents. They are most of it, grow with every day of use, and hardly ever
 * change.
 */
export type Past = Pick<SyncSnapshot, 'history' | 'gallery'>;

/** Growth, and the time of tags and projects. They grow with every day of use too. */
export type Counted = Pick<SyncSnapshot, 'growth' | 'tagTime' | 'projectTime'>;

/** The past where this device and the service differ. */
export interface PastApart {
  dates: readonly Day[];
  /** These days as each of them has them. */
  here: Past;
  /** Of what is counted only the day of the list. */
  there: Past & Counted;
  /** Whether they differ in what is counted too, which the core sends itself. */
  countsDiffer: boolean;
}

export const rowsOf = (value: unknown): Json[] => list(value, (row) => (isRecord(row) ? row : undefined));

/** No device keeps other days. */
export const saysSomething = ({ tasks, freeFocusSeconds }: Dated): boolean =>
  rowsOf(tasks).length > 0 || Boolean(freeFocusSeconds);

/**
 * The moments that lit the day, and the words that were written on it. The lines, and the places of the stars, follow
 * from that.
 */
export const skyOf = ({ lines, dots, ...day }: Json): Json => ({
  ...day,
  dots: list(dots, (dot) => {
    const { id, ts, type, color, rescued, meta } = record(dot);
    return { id, ts, type, color, rescued, meta };
  }),
});
