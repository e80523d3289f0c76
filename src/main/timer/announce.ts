import type { DataScope } from '../storage/scope';
import type { Handshakes } from '../windows/handshake';
import type { Windows } from '../windows/register';

/** Tells the main page something that must not be lost; answers whether there was a page. */
type Tell = () => boolean;
export type Announce = (tell: Tell) => void;

interface Parts {
  windows: Pick<Windows, 'get' | 'mainListens' | 'onMainReady'>;
  handshakes: Pick<Handshakes, 'hears'>;
  scope: Pick<DataScope, 'onScopeChange'>;
}

/**
 * Tells the main page at once while it listens, else the next one when it is ready. Messages that a page got while it
 * hung are told again to the one that takes its place; a page that has turned to another user is told nothing of
 * before.
 */
export function createAnnouncer({ windows, handshakes, scope }: Parts): Announce {
  const unheard = new Set<Tell>();

  function offer(tell: Tell) {
    const window = windows.get('main');
    if (!window || !windows.mainListens() || !tell()) return;
    void handshakes.hears(window).then((heard) => heard && unheard.delete(tell));
  }

  windows.onMainReady(() => unheard.forEach(offer));
  scope.onScopeChange(() => unheard.clear());
  return (tell) => {
    unheard.add(tell);
    offer(tell);
  };
}
