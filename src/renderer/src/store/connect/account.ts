import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** While nothing is known to run on another device, it is enough to ask this often. */
const PAUSE_MS = 20_000;

/** Who is signed in, and whether they are busy on another device. */
export const followAccount: Source = () => {
  const { getState, setState } = useTovrin;
  let askedAt = 0;
  function checkLock(): void {
    const { account, lockedByOther } = getState();
    if (!account?.signedIn || (!lockedByOther && Date.now() - askedAt < PAUSE_MS)) return;
    askedAt = Date.now();
    quietly(getState().checkLock());
  }
  quietly(
    window.api.account.get().then((account) => {
      setState({ account });
      checkLock();
    }),
  );
  return endAll(window.api.system.onWake(checkLock), listen(window, 'focus', checkLock));
};
