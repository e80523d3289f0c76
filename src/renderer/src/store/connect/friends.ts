import { useTovrin } from '../index';
import { listen, quietly, type Source } from './source';

const GAP_MS = 30_000;

/**
 * A user who comes back to the window sees who is there now, and nothing that they have read or answered at another
 * computer.
 */
export const followFriends: Source = () => {
  const { getState } = useTovrin;
  let last = Number.NEGATIVE_INFINITY;
  return listen(window, 'focus', () => {
    if (!getState().account?.signedIn || Date.now() - last < GAP_MS) return;
    last = Date.now();
    quietly(getState().refreshSocialNow(['friends', 'cheer-pending', 'notifications']));
  });
};
