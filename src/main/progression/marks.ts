import { joinMaps, without } from '../../shared/maps';
import type { Stamps } from '../../shared/progression/document';
import { own } from '../../shared/read';

/**
 * Marks that can be set, withdrawn and set again on several devices, each step later than those before, whatever the clocks
 * say. A merge keeps a mark only while it was set later than it was withdrawn.
 */
export interface Marks {
  readonly set: Readonly<Record<string, true>>;
  readonly setAt: Stamps;
  readonly withdrawnAt: Stamps;
}

/** A time for the next step: now, unless a clock that runs ahead has dated an earlier one after it. */
export const laterStep = (now: number, ...earlier: readonly (number | undefined)[]): number =>
  Math.max(now, ...earlier.map((step = 0) => step + 1));

const nextStep = ({ setAt, withdrawnAt }: Marks, key: string, now: number): number =>
  laterStep(now, own(setAt, key), own(withdrawnAt, key));

export const setMark = (marks: Marks, key: string, now: number): Marks => ({
  set: { ...marks.set, [key]: true },
  setAt: { ...marks.setAt, [key]: nextStep(marks, key, now) },
  withdrawnAt: without(marks.withdrawnAt, key),
});

export const withdrawMark = (marks: Marks, key: string, now: number): Marks => ({
  set: without(marks.set, key),
  setAt: without(marks.setAt, key),
  withdrawnAt: { ...marks.withdrawnAt, [key]: nextStep(marks, key, now) },
});

/** Whether something set or changed at the one time is gone since the other. */
export const isWithdrawn = (setAt: number | undefined, withdrawnAt: number | undefined): boolean =>
  withdrawnAt !== undefined && withdrawnAt > 0 && withdrawnAt >= (setAt ?? 0);

/** For each key the larger number. */
export const larger = (local: Stamps, remote: Stamps): Stamps =>
  joinMaps(local, remote, (value = 0, sent) => Math.max(value, sent));

export function mergeMarks(local: Marks, remote: Marks): Marks {
  const setAt = larger(local.setAt, remote.setAt);
  const withdrawnAt = larger(local.withdrawnAt, remote.withdrawnAt);
  const either = Object.entries({ ...local.set, ...remote.set });
  const set = either.filter(([key]) => !isWithdrawn(own(setAt, key), own(withdrawnAt, key)));
  return { set: Object.fromEntries(set), setAt, withdrawnAt };
}
