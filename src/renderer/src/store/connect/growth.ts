import { useTovrin } from '../index';
import { endAll, type Source } from './source';

export const followGrowth: Source = (wait) => {
  const { getState, setState, subscribe } = useTovrin;
  const end = endAll(
    window.api.progression.onUpdate((progression) => setState({ progression })),
    subscribe(({ progression }, before) => progression !== before.progression && getState().noteRise()),
  );
  wait(
    window.api.progression.get().then((answer) => setState((state) => ({ progression: state.progression ?? answer }))),
  );
  return end;
};
