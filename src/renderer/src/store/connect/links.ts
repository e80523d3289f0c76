import { pageMode } from '../../start/mode';
import { useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

/** Opens what a link of the program, or the companion, leads to. The core holds it until then. */
export const followLinks: Source = () => {
  const { getState, subscribe } = useTovrin;
  async function follow(): Promise<void> {
    const { deepLink, window: frame } = window.api;
    // The welcome comes first.
    if (!getState().onboarded) return;
    const link = await deepLink.peekNav();
    if (!link) return;
    // Only the panel has pages: its own page finds the link still there.
    if (pageMode() === 'companion') return frame.setMode('panel');
    if (link.kind === 'devices') getState().goToPage('settings', { tab: 'devices' });
    else getState().goToPage('social', 'notifications');
    await deepLink.clearNav(link.kind);
  }
  /** A guest could only be led to where accounts are made: the invitation is what they have signed in for. */
  async function leadToInvitation(): Promise<void> {
    if (getState().onboarded && (await window.api.deepLink.peek())) getState().goToPage('social', 'notifications');
  }
  const openSoundscapes = () => getState().goToPage('music');
  async function begin(): Promise<void> {
    if (pageMode() === 'panel' && (await window.api.window.consumePendingSoundscapes())) openSoundscapes();
    await follow();
  }
  return endAll(
    window.api.nav.onOpenSoundscapes(openSoundscapes),
    window.api.deepLink.onNav(() => quietly(follow())),
    subscribe(({ account }, before) => {
      if (account?.signedIn && before.account?.signedIn === false) quietly(leadToInvitation());
    }),
    subscribe(({ hydrated, onboarded }, before) => {
      if (hydrated && !before.hydrated) quietly(begin());
      else if (hydrated && onboarded && !before.onboarded) quietly(follow());
    }),
  );
};
