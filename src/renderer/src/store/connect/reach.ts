import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** Whether the web service can be reached, and what it says of this version, as the core finds out. */
export const followReach: Source = () => {
  const { getState, setState } = useTovrin;
  const { showServerUnreachable, hideServerUnreachable } = getState();
  const { net, clientCompat } = window.api;
  let told = false;
  // The cause that was told may not be the cause any more.
  const forgetCause = () => getState().serverUnreachable && showServerUnreachable();
  const end = endAll(
    net.onServerUnreachable((cause) => {
      told = true;
      showServerUnreachable(cause);
    }),
    net.onServerOnline(() => {
      told = true;
      hideServerUnreachable();
    }),
    clientCompat.onChange((view) => setState({ clientCompat: view })),
    listen(window, 'online', forgetCause),
    listen(window, 'offline', forgetCause),
  );
  quietly(clientCompat.get().then((view) => setState((state) => ({ clientCompat: state.clientCompat ?? view }))));
  quietly(net.unreachable().then((cause) => cause && !told && showServerUnreachable(cause)));
  return end;
};
