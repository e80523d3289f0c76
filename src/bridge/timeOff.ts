import type { Day } from '../shared/days';
import type { LeavePatch, TimeOffState } from '../shared/progression/timeOff';
import { event, notice, request } from './operation';

/** A change that the rules refuse answers the unchanged state. Where a day may be left out, it is today. */
export const timeOff = {
  get: request<() => TimeOffState>('timeoff:get'),

  /** Only this week and, once, the one before; at most two days a week; not on leave or where something was done. */
  setRestDay: request<(date: Day, on: boolean) => TimeOffState>('timeoff:set-rest-day'),
  /** Makes these the only rest days of the week. */
  setRestWeek: request<(weekStart: Day, dates: readonly Day[]) => TimeOffState>('timeoff:set-rest-week'),
  recordRestDay: request<(date?: Day) => TimeOffState>('timeoff:record-rest-day'),
  /** Declares a working day, whatever else was declared for it. */
  setWorkDay: request<(date?: Day) => TimeOffState>('timeoff:set-work-day'),
  clearWorkDay: request<(date?: Day) => TimeOffState>('timeoff:clear-work-day'),
  /** At most two weekdays, 0 is Sunday, from next Monday on; none ends the schedule. */
  setSchedule: request<(weekdays?: readonly number[]) => TimeOffState>('timeoff:set-schedule'),

  /** Without an end it is open. A leave that is not over yet pauses the recurring templates. */
  addLeave: request<(from: Day, to: Day | null, note?: string) => TimeOffState>('timeoff:add-leave'),
  /**
   * `index` is the leave's place in the state, here and below. With `from`, the day that it begins on there, a leave that
   * has come to that place since is not taken for it: nothing changes then.
   */
  updateLeave: request<(index: number, patch?: LeavePatch, from?: Day) => TimeOffState>('timeoff:update-leave'),
  /** The user is back from it. */
  endLeave: request<(index: number, from?: Day) => TimeOffState>('timeoff:end-leave'),
  /** Only while it is ahead. */
  removeLeave: request<(index: number, from?: Day) => TimeOffState>('timeoff:remove-leave'),
  /** Answers the ids of the templates that are back in use since this was last asked. */
  restoreTemplates: request<() => string[]>('timeoff:restore-templates'),

  /** Whether the user has today off: the tray then offers to work all the same. */
  notifyResting: notice<(resting: boolean) => void>('timeoff:resting'),
  /** The user wants to work today. */
  onWorkToday: event<() => void>('timeoff:work-today'),
};
