import type { PrivacyMatrix } from '../../../../shared/privacy';
import { useTovrin } from '../index';
import type { Source } from './source';

const skies = (privacy: PrivacyMatrix | null): string =>
  JSON.stringify([privacy?.skiesSolo, privacy?.skiesDuo, privacy?.skiesGroup]);

/** Others see what the user does and has reached as it changes, and at once when they may see other skies than before. */
export const followPublishing: Source = () =>
  useTovrin.subscribe((state, before) => {
    const { account, arrivals, privacy, progression, activeId, timer } = state;
    if (!account?.signedIn) return;
    if (arrivals !== before.arrivals) void state.pushSocialProfile();
    else if (privacy && before.privacy && account === before.account && skies(privacy) !== skies(before.privacy)) {
      void state.pushSocialProfile();
    } else if (
      privacy !== before.privacy ||
      progression !== before.progression ||
      activeId !== before.activeId ||
      timer?.kind !== before.timer?.kind
    ) {
      state.scheduleSocialPush();
    }
  });
