import { useTovrin } from '../index';
import { endAll, type Source } from './source';

/** Does what the user answers to an alarm, and has alarms speak the user's language. */
export const followAlarms: Source = () => {
  const { getState, subscribe } = useTovrin;
  const { alarms } = window.api;
  return endAll(
    alarms.onOpenToday((taskId) => {
      getState().setNavTo('today');
      if (taskId) getState().focusTask(taskId);
    }),
    alarms.onClearAlarm((taskId) => getState().setTaskAlarm(taskId, null)),
    subscribe(({ t, pushSchedule }, before) => t !== before.t && pushSchedule()),
  );
};
