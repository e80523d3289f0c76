import { record } from '../../../../../shared/read';
import type { Id } from '../../../store/company';
import { createReading, type Reading } from '../../../store/reading';
import { type GroupOpening, readOpening } from './opening';
import { readFoundSkies, type SharedSky } from './records';

/** The skies that a group has filled, and whether it may open the next one. */
export interface GroupHistory {
  readonly skies: readonly SharedSky[];
  readonly opening?: GroupOpening;
}

const histories = new Map<Id, Reading<GroupHistory>>();

/** Each group's is kept while the page lives. */
export function historyOf(groupId: Id): Reading<GroupHistory> {
  const known = histories.get(groupId);
  if (known) return known;
  const reading = createReading(async () => {
    const { data, opening } = record(await window.api.coop.groupHistory(groupId));
    return { skies: readFoundSkies(data, 'group'), opening: readOpening(opening) };
  });
  histories.set(groupId, reading);
  return reading;
}
