import type { Tovrin } from '../../../store/index';
import { itemTitle } from '../../../store/settlement';
import { findItem } from '../../../store/taskList';
import { sessionHere } from '../../../store/withWhom';

/** The title that the user works on now; undefined while they do not focus, or focus on nothing in particular. */
export function localWorkingTitle(state: Tovrin): string | undefined {
  const { timer, activeId, tasks } = state;
  if (timer?.kind !== 'focus' && !sessionHere(state)) return undefined;
  const item = findItem(tasks, activeId);
  return item && itemTitle(item);
}
