import type { Day } from '../../../shared/days';
import type { ProgressionDocument } from '../document';
import type { Growth } from '../growth';
import { type Marks, setMark, withdrawMark } from '../marks';

/** Rest days that the user declared to be working days. */
export const workDays = (
  document: Pick<ProgressionDocument, 'restDaysOff' | 'restDaysOffAt' | 'restDaysOffRemoved'>,
): Marks => ({
  set: document.restDaysOff,
  setAt: document.restDaysOffAt,
  withdrawnAt: document.restDaysOffRemoved,
});

export function storeWorkDays(document: ProgressionDocument, { set, setAt, withdrawnAt }: Marks): void {
  document.restDaysOff = set;
  document.restDaysOffAt = setAt;
  document.restDaysOffRemoved = withdrawnAt;
}

export const setWorkDay = ({ document, now }: Growth, day: Day): void =>
  storeWorkDays(document, setMark(workDays(document), day, now));

/** Also where none was declared here: another device may have done so earlier. */
export const clearWorkDay = ({ document, now }: Growth, day: Day): void =>
  storeWorkDays(document, withdrawMark(workDays(document), day, now));
