import { useTovrin } from '../index';
import { isRestingToday, WORK_OVERRIDE_KEY } from '../timeOff';
import { endAll, listen, quietly, type Source } from './source';

export const followTimeOff: Source = () => {
  const { getState, subscribe } = useTovrin;
  let told: boolean | undefined;
  const tell = (state: Parameters<typeof isRestingToday>[0]) => {
    const resting = isRestingToday(state);
    if (resting !== told) window.api.timeOff.notifyResting(resting);
    told = resting;
  };
  const end = endAll(
    subscribe(tell),
    // Another day may be off, also where nothing else asks for it.
    subscribe(({ currentDay, awaitTimeOff }, before) => {
      if (currentDay && currentDay !== before.currentDay) quietly(awaitTimeOff(currentDay));
    }),
    window.api.timeOff.onWorkToday(() => quietly(getState().workTodayOverride())),
    // A storage that was cleared names no key.
    listen(window, 'storage', (event) => {
      const { key } = event as StorageEvent;
      if (key === null || key === WORK_OVERRIDE_KEY) getState().refreshWorkOverride();
    }),
  );
  getState().refreshWorkOverride();
  tell(getState());
  quietly(getState().loadTimeOff());
  return end;
};
