import type { Day } from '../../shared/days';
import { reduce } from './counters';
import { restoreEnergy } from './energy';
import { grantXp } from './experience';
import type { Growth } from './growth';

export const XP_ACTIVITY_PER_MIN = 3;
export const XP_SOCIAL_PER_MIN = 4;

export function recordBreak(growth: Growth, seconds: number): void {
  growth.day().breakSeconds += seconds;
  restoreEnergy(growth, seconds / 60);
}

export function recordActivity(growth: Growth, minutes: number): void {
  growth.document.activityMinutes += minutes;
  growth.day().activityMinutes += minutes;
  grantXp(growth, 'body', minutes * XP_ACTIVITY_PER_MIN);
  restoreEnergy(growth, minutes);
}

export function recordSocialActivity(growth: Growth, minutes: number): void {
  growth.document.socialMinutes += minutes;
  growth.day().socialMinutes += minutes;
  grantXp(growth, 'social', minutes * XP_SOCIAL_PER_MIN);
  restoreEnergy(growth, minutes);
}

/** Focus beside a friend, a stranger or a group. */
export function recordSharedFocus(growth: Growth, seconds: number, day?: Day): void {
  growth.document.sharedFocusSeconds += seconds;
  growth.day(day).sharedFocusSeconds += seconds;
  grantXp(growth, 'social', seconds / 60);
}

export type Completion = 'task' | 'subtask';

/** A step counts among the tasks too. */
export function recordTaskDone(growth: Growth, kind: Completion): void {
  growth.document.tasksCompleted += 1;
  if (kind === 'subtask') growth.document.subtasksCompleted += 1;
  growth.day().completions += 1;
}

export function recordTaskUndone(growth: Growth, kind: Completion): void {
  reduce(growth.document, 'tasksCompleted', 1);
  if (kind === 'subtask') reduce(growth.document, 'subtasksCompleted', 1);
  reduce(growth.day(), 'completions', 1);
}
