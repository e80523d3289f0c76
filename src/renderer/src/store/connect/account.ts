import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/**
 * Who is signed in, and whether they are busy on another device: asked whenever they come to this one.
 *
 * Seam: a user who signs in or out takes the documents along; a page that lives through that does not follow yet.
 */
export const followAccount: Source = () => {
  const { getState, setState } = useTovrin;
  const checkLock = () => {
    if (getState().account?.signedIn) quietly(getState().checkLock());
  };
  quietly(
    window.api.account.get().then((account) => {
      setState({ account });
      checkLock();
    }),
  );
  return endAll(window.api.system.onWake(checkLock), listen(window, 'focus', checkLock));
};
