import type { PrivacyMatrix } from '../../../../shared/privacy';
import { onScopeSettled } from '../../sync/scope';
import { useTovrin } from '../index';
import { endAll, type Source } from './source';

const skies = (privacy: PrivacyMatrix | null): string =>
  JSON.stringify([privacy?.skiesSolo, privacy?.skiesDuo, privacy?.skiesGroup]);

/** Others see what the user does and has reached as it changes, and at once when they may see other skies than before. */
export const followPublishing: Source = () => {
  const { getState, subscribe } = useTovrin;
  return endAll(
    subscribe((state, before) => {
      const { account, privacy, progression, activeId, timer, hydrated } = state;
      if (!hydrated || !account?.signedIn) return;
      if (!before.hydrated || !before.account?.signedIn) return state.scheduleSocialPush();
      if (privacy && before.privacy && account === before.account && skies(privacy) !== skies(before.privacy)) {
        void state.pushSocialProfile();
      } else if (
        privacy !== before.privacy ||
        progression !== before.progression ||
        activeId !== before.activeId ||
        timer?.kind !== before.timer?.kind
      ) {
        state.scheduleSocialPush();
      }
    }),
    onScopeSettled(() => getState().scheduleSocialPush()),
  );
};
