import { useTovrin } from '../index';
import { followLevel } from '../look';
import { endAll, type Source } from './source';

export const followGrowth: Source = (wait) => {
  const { getState, setState, subscribe } = useTovrin;
  const end = endAll(
    window.api.progression.onUpdate((progression) => {
      setState({ progression });
      // After a stop in the tray, as after one here, the user may close the lid at once.
      getState().sendNow();
    }),
    subscribe((state, before) => {
      const { progression, hydrated, noteRise } = state;
      if (!progression || progression === before.progression) return;
      noteRise();
      // The level decides how much of the look is open.
      if (hydrated && progression.overallLevel !== before.progression?.overallLevel) followLevel(state, before);
    }),
  );
  wait(
    window.api.progression.get().then((answer) => setState((state) => ({ progression: state.progression ?? answer }))),
  );
  return end;
};
