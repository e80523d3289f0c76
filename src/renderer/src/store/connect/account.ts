import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** A user who comes back to the window may have changed their account, or the network, meanwhile. */
const RECHECK_MS = 20_000;
/** A device that falls asleep in the middle of its focus never tells of the end. */
const RECHECK_LOCK_MS = 5 * 60_000;

/**
 * Follows the signed-in user, the owner of the documents that are shown, and whether the user is busy on another
 * device.
 */
export const followAccount: Source = () => {
  const { getState } = useTovrin;
  const checkLock = () => {
    if (getState().account?.signedIn) quietly(getState().checkLock());
  };
  let checked = 0;
  const recheck = () => {
    if (Date.now() - checked < RECHECK_MS) return;
    checked = Date.now();
    quietly(getState().refreshAccount());
  };
  const wake = () => getState().requestWake();
  quietly(
    window.api.account.get().then((account) => {
      const ready = getState().setAccount(account);
      checkLock();
      recheck();
      return ready;
    }),
  );
  const locked = setInterval(() => getState().lockedByOther && checkLock(), RECHECK_LOCK_MS);
  return endAll(
    () => clearInterval(locked),
    window.api.system.onWake(checkLock),
    window.api.system.onWake(wake),
    window.api.net.onServerOnline(wake),
    listen(window, 'online', wake),
    listen(window, 'online', recheck),
    listen(window, 'offline', recheck),
    listen(window, 'focus', checkLock),
    listen(window, 'focus', recheck),
  );
};
