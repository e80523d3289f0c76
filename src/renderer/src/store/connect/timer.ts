import { useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

export const followTimer: Source = (wait) => {
  const { getState, setState } = useTovrin;
  const { timer } = window.api;
  const end = endAll(
    timer.onState((state) => getState().setTimer(state)),
    timer.onFocusComplete((done) => quietly(getState().completeFocus(done))),
    timer.onBreakComplete(() => setState({ pendingBreak: null })),
  );
  // An idle timer that is only read ends nothing: the item that the list names stays attached.
  wait(timer.getState().then((answer) => setState((state) => ({ timer: state.timer ?? answer }))));
  return end;
};
