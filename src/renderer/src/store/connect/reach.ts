import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** Whether the web service can be reached, as the core finds out. */
export const followReach: Source = () => {
  const { getState } = useTovrin;
  const { showServerUnreachable, hideServerUnreachable } = getState();
  const { net } = window.api;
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
    listen(window, 'online', forgetCause),
    listen(window, 'offline', forgetCause),
  );
  quietly(net.unreachable().then((cause) => cause && !told && showServerUnreachable(cause)));
  return end;
};
