import type { PageGlobals } from '../../bridge/index';

declare global {
  /** The bridge is there before the page's first line runs. */
  interface Window extends PageGlobals {}
}
