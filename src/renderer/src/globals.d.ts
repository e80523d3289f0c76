import type { PageGlobals } from '../../bridge/index';
import type { useTovrin } from './store/index';

declare global {
  /** The bridge is there before the page's first line runs. */
  interface Window extends PageGlobals {
    /** Only in a test profile. */
    useTovrin?: typeof useTovrin;
    /** The player's page alone, and only in a test profile: the sound as a stream. */
    tovrinPlayer?: { listen(): MediaStream | null };
  }
}
