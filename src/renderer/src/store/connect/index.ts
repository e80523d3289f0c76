import { useTovrin } from '../index';
import { readPreferences } from '../preferences';

/** Fills the store from the core and keeps it equal; returns the function that ends it. */
export function connect(): () => void {
  const { setState } = useTovrin;
  const end = window.api.timer.onState((timer) => setState({ timer }));
  const reads = [
    // What the core told meanwhile is newer than the answer.
    window.api.timer.getState().then((answer) => setState(({ timer }) => ({ timer: timer ?? answer }))),
    readPreferences().then(setState),
  ];
  // A page without its data still has to open.
  void Promise.allSettled(reads).then(() => setState({ hydrated: true }));
  return end;
}
