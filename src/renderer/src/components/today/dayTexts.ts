import type { Task } from '../../../../shared/tasks';
import type { ListMode } from './lists';

/** The pet's line above a list, and the words in the place of an empty one. `rests`: the list's day is off. */

export function promptOf(mode: ListMode, rests: boolean, tasks: readonly Task[]) {
  if (mode === 'today') return rests ? 'timeoff.today.prompt' : 'today.prompt';
  if (!rests) return 'tomorrow.prompt';
  if (tasks.some(({ templateId }) => templateId)) return 'timeoff.tomorrow.revealed.recurring';
  return tasks.length > 0 ? 'timeoff.tomorrow.revealed.planned' : 'timeoff.tomorrow.revealed.empty';
}

export function emptyTexts(mode: ListMode, rests: boolean, tasks: readonly Task[]) {
  if (tasks.length > 0) return ['filterBar.noMatch'] as const;
  if (mode === 'today') {
    return rests
      ? (['timeoff.today.empty1', 'timeoff.today.empty2'] as const)
      : (['today.empty1', 'today.empty2'] as const);
  }
  return rests ? (['tomorrow.empty1'] as const) : (['tomorrow.empty1', 'tomorrow.empty2'] as const);
}
