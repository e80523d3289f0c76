import { useTovrin } from '../index';
import { isBusyAtAnother, workingTitle } from '../publicProfile';
import { endAll, type Source } from './source';

/**
 * Others see what the user does and has reached as it changes; at once when they may see other things than before, or the
 * task of the focus has another title.
 */
export const followPublishing: Source = () =>
  endAll(
    useTovrin.subscribe((state, before) => {
      const { account, arrivals, privacy, progression, tasks, activeId, timer } = state;
      if (!account?.signedIn) return;
      const isHere = !isBusyAtAnother(state);
      const isRenamed = tasks !== before.tasks && workingTitle(state) !== workingTitle(before);
      if (
        (isHere && (arrivals !== before.arrivals || isRenamed)) ||
        (before.privacy && account === before.account && privacy !== before.privacy)
      ) {
        void state.pushSocialProfile();
      } else if (
        privacy !== before.privacy ||
        // The other device has the same growth, and tells it with what the user does there.
        (isHere &&
          (progression !== before.progression ||
            activeId !== before.activeId ||
            timer?.kind !== before.timer?.kind ||
            isBusyAtAnother(before)))
      ) {
        state.scheduleSocialPush();
      }
    }),
    // What was hidden without a connection is still to be seen.
    window.api.net.onServerOnline(() => useTovrin.getState().scheduleSocialPush()),
  );
