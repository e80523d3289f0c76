import { useTovrin } from '../index';
import { endAll, listen, type Source } from './source';

/** Whether the web service can be reached, as the core finds out. */
export const followReach: Source = () => {
  const { getState } = useTovrin;
  const { showServerUnreachable, hideServerUnreachable } = getState();
  // The cause that was told may not be the cause any more.
  const forgetCause = () => getState().serverUnreachable && showServerUnreachable();
  return endAll(
    window.api.net.onServerUnreachable(showServerUnreachable),
    window.api.net.onServerOnline(hideServerUnreachable),
    listen(window, 'online', forgetCause),
    listen(window, 'offline', forgetCause),
  );
};
