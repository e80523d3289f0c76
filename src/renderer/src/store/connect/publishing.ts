import type { PrivacyMatrix } from '../../../../shared/privacy';
import { useTovrin } from '../index';
import { isBusyAtAnother } from '../publicProfile';
import type { Source } from './source';

const skies = (privacy: PrivacyMatrix | null): string =>
  JSON.stringify([privacy?.skiesSolo, privacy?.skiesDuo, privacy?.skiesGroup]);

/** Others see what the user does and has reached as it changes, and at once when they may see other skies than before. */
export const followPublishing: Source = () =>
  useTovrin.subscribe((state, before) => {
    const { account, arrivals, privacy, progression, activeId, timer } = state;
    if (!account?.signedIn) return;
    if (arrivals !== before.arrivals && !isBusyAtAnother(state)) void state.pushSocialProfile();
    else if (privacy && before.privacy && account === before.account && skies(privacy) !== skies(before.privacy)) {
      void state.pushSocialProfile();
    } else if (
      privacy !== before.privacy ||
      // The other device has the same growth, and tells it with what the user does there.
      (!isBusyAtAnother(state) &&
        (progression !== before.progression ||
          activeId !== before.activeId ||
          timer?.kind !== before.timer?.kind ||
          isBusyAtAnother(before)))
    ) {
      state.scheduleSocialPush();
    }
  });
