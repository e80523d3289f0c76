import type { Translate } from '../../../i18n/translate';
import type { AlarmSchedule } from '../../../shared/alarms';
import { isComplete } from '../../../shared/credit';
import type { Task } from '../../../shared/tasks';
import type { Slice } from './slice';

export interface Alarms {
  /** Sends the alarms of the list to the core, which forgets those that it held before. */
  pushSchedule(): void;
}

/** All that the core needs to sound the alarms of these tasks. */
function scheduleOf(tasks: readonly Task[], t: Translate): AlarmSchedule {
  // Also those that are past: one of them may wait for the end of a focus.
  const open = tasks.filter((task) => task.scheduledAt && !isComplete(task));
  return {
    items: open.map(({ id, title, scheduledAt = '', preAlarm, alarmDuringFocus }) => ({
      id,
      title,
      body: t('notif.scheduled.body', { title }),
      preBody: t('notif.scheduled.preBody', { title }),
      scheduledAt,
      preAlarm: preAlarm === true,
      duringFocus: alarmDuringFocus,
    })),
    // The core puts the tasks in.
    focusSummary: { title: t('notif.focusHeld.title'), body: t('notif.focusHeld.body', { tasks: '{tasks}' }) },
    labels: { ok: t('notif.action.ok'), ignore: t('notif.action.ignore'), turnOff: t('notif.action.turnOff') },
  };
}

export const alarms: Slice<Alarms> = (_set, get) => ({
  pushSchedule() {
    const { hasRead, tasks, t } = get();
    // Before the list is there, an alarm of the last page may wait for the end of a focus.
    if (!hasRead('tasks')) return;
    // They are sent once all texts have come.
    if (t.isPartial) return;
    window.api.scheduledNotifier.set(scheduleOf(tasks, t)).catch(() => undefined);
  },
});
