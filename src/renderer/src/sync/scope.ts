import { listeners } from '../../../lib/listeners';

/**
 * Whose data the page shows. While the user changes, answers for the one before are still on their way: a caller takes
 * a ticket first, and shows or keeps the answer only while that is good.
 *
 *     const ticket = scopeTicket();
 *     const friends = await window.api.friends.list();
 *     if (scopeCurrent(ticket)) show(friends);
 */
export interface ScopeTicket {
  readonly epoch: number;
}

let epoch = 0;
/** Changes that have begun and not ended; they may lie within each other. */
let moving = 0;
let begun = 0;
const changes = listeners();
const settled = listeners();
let waiting: (() => void)[] = [];

/** The data on the page is no longer anybody's; the function that it answers ends that. */
export function beginScopeChange(): () => void {
  moving += 1;
  epoch += 1;
  begun += 1;
  changes.call();
  let open = true;
  return () => {
    if (!open) return;
    open = false;
    moving -= 1;
    epoch += 1;
    if (moving > 0) return;
    const released = waiting;
    waiting = [];
    for (const release of released) release();
    settled.call();
  };
}

export const onScopeChange = changes.add;
/** The new user's lists are there. */
export const onScopeSettled = settled.add;

export const scopeTicket = (): ScopeTicket => ({ epoch });
export const scopeCurrent = (ticket: ScopeTicket): boolean => moving === 0 && ticket.epoch === epoch;
/** How often the user has changed since the page was loaded. */
export const scopeChanges = (): number => begun;

/** A ticket that is good, as soon as there is one. */
export async function settledTicket(): Promise<ScopeTicket> {
  if (moving > 0) await new Promise<void>((resolve) => waiting.push(resolve));
  return scopeTicket();
}
