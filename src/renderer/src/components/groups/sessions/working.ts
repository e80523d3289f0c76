import type { Tovrin } from '../../../store/index';
import { titleOf } from '../../../store/settlement';
import { findItem } from '../../../store/taskList';

/** What the user works on now; undefined while they do not focus, or focus on nothing in particular. */
export function localWorkingTitle({ timer, cofocus, activeId, tasks }: Tovrin): string | undefined {
  if (timer?.kind !== 'focus' && cofocus.session?.phase !== 'active') return undefined;
  const item = findItem(tasks, activeId);
  return item && titleOf(item);
}
