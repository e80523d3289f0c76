import { useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

const RETRY_MS = 60_000;

/** A link into a group waits in the core until somebody is signed in who can follow it. */
export const followInvitations: Source = () => {
  const { getState, subscribe } = useTovrin;
  const look = () => quietly(getState().resolveLinkInvite());
  const retries = setInterval(() => getState().linkInviteUnresolved && look(), RETRY_MS);
  return endAll(
    window.api.deepLink.onArrived(look),
    subscribe(({ account }, before) => account?.id !== before.account?.id && look()),
    () => clearInterval(retries),
  );
};
