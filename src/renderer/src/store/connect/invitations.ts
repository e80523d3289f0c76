import { onScopeSettled } from '../../sync/scope';
import { useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

const RETRY_MS = 60_000;

/**
 * Invitations of the user into groups. A link into one waits in the core until somebody is signed in who can follow it.
 */
export const followInvitations: Source = () => {
  const { getState, subscribe } = useTovrin;
  const look = () => quietly(getState().resolveLinkInvite());
  const lookAnew = () => {
    quietly(getState().pollGroupInvites());
    look();
  };
  const retries = setInterval(() => getState().linkInviteUnresolved && look(), RETRY_MS);
  return endAll(
    window.api.deepLink.onArrived(look),
    // At the start it is the documents' user who is signed in; a user who comes later brings other invitations.
    subscribe(({ account }, before) => account?.id !== before.account?.id && lookAnew()),
    onScopeSettled(lookAnew),
    () => clearInterval(retries),
  );
};
