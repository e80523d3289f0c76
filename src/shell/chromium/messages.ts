import type { PageFacts } from '../../bridge/index';
import type { TextActions } from '../textMenu';

/** The messages between a page and the core; the page numbers its own. */
export type FromPage = ['request' | 'notice', number: number, channel: string, args: unknown[]];

export type ToPage =
  | ['event', channel: string, args: unknown[]]
  /** One that is bytes alone is a binary message: the number in four bytes, then they. */
  | ['answer', number: number, value: unknown]
  | ['failure', number: number, message: string]
  /** Everything up to this number has arrived. */
  | ['received', number: number];

/** A blocking call. It can overtake messages on the socket, so it carries those that may not have arrived. */
export interface BlockingCall {
  document: string;
  unconfirmed: FromPage[];
  channel: string;
  args: unknown[];
}

/**
 * The body that a document posts to `menu` beside it: the actions for a right click there, or null when a press closes
 * its menu.
 */
export type MenuCall = TextActions | null;

/** The set-up that the host puts into a document before its own scripts run. */
export interface PageSetup {
  /** Address of the bridge, and what the page is told of the program; null for a document without the bridge. */
  bridge: { path: string; facts: PageFacts } | null;
  inspector: boolean;
}
