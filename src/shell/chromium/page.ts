import { createPageGlobals } from '../../bridge/page';
import { connect } from './connect';
import { guard } from './guard';
import type { PageSetup } from './messages';

/** The host runs this script in every document before the document's own, and puts this constant in front of it. */
declare const tovrinSetup: PageSetup;

if (window.top === window) {
  const { bridge, inspector } = tovrinSetup;
  guard(inspector);
  if (bridge) {
    for (const [name, value] of Object.entries(createPageGlobals(connect(bridge.path), bridge.facts))) {
      Object.defineProperty(window, name, { value, enumerable: true });
    }
  }
}
