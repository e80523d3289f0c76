import { createPageGlobals } from '../../bridge/page';
import { connect } from './connect';
import { guard } from './guard';
import type { PageSetup } from './messages';
import { watchRightClicks } from './rightClick';

/** The host runs this script in every document before the document's own, and puts this constant in front of it. */
declare const tovrinSetup: PageSetup;

if (window.top === window) {
  const { bridge, inspector } = tovrinSetup;
  guard(inspector);
  watchRightClicks();
  if (bridge) {
    for (const [name, value] of Object.entries(createPageGlobals(connect(bridge.path), bridge.facts))) {
      Object.defineProperty(window, name, { value: frozen(value), enumerable: true });
    }
  }
}

/** A change that one script made to the bridge would reach every other. */
function frozen<T>(value: T): T {
  if (typeof value === 'object' && value !== null) Object.values(Object.freeze(value)).forEach(frozen);
  return value;
}
