import type { DataScope } from '../storage/scope';
import type { Windows } from '../windows/register';

/** Tells the main page something that must not be lost; answers whether there was a page. */
type Tell = () => boolean;

interface Parts {
  windows: Pick<Windows, 'mainListens' | 'onMainReady'>;
  scope: Pick<DataScope, 'onScopeChange'>;
}

/**
 * Tells the main page at once while it listens. Otherwise the next one is told, once, when it is ready; a page that has
 * turned to another user is not.
 */
export function createAnnouncer({ windows, scope }: Parts): (tell: Tell) => void {
  let held: Tell[] = [];
  windows.onMainReady(() => {
    held = held.filter((tell) => !tell());
  });
  scope.onScopeChange(() => {
    held = [];
  });
  return (tell) => {
    if (!windows.mainListens() || !tell()) held.push(tell);
  };
}
