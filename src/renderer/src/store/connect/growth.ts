import { useTovrin } from '../index';
import type { Source } from './source';

export const followGrowth: Source = (wait) => {
  const { setState } = useTovrin;
  const end = window.api.progression.onUpdate((progression) => setState({ progression }));
  wait(
    window.api.progression.get().then((answer) => setState((state) => ({ progression: state.progression ?? answer }))),
  );
  return end;
};
