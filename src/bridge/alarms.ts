import type { AlarmSchedule } from '../shared/alarms';
import { event, request } from './operation';

export const scheduledNotifier = {
  /** Alarms live as long as the program, and belong to the user whose tasks they name: send them again for the next one. */
  set: request<(schedule: AlarmSchedule) => void>('scheduled-notifier:set'),
};

export const alarms = {
  /** The user wants to see today's list, and a task in it unless the id is empty. */
  onOpenToday: event<(taskId: string) => void>('alarm:open-today'),
  /** The user wants no alarm for the task any more. */
  onClearAlarm: event<(taskId: string) => void>('alarm:clear'),
};
