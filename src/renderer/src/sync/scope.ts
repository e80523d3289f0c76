import { listeners } from '../../../lib/listeners';

/**
 * Whose data the page shows. While the user changes, answers for the one before are still on their way: a caller takes
 * a ticket first, and shows or keeps the answer only while that is good.
 *
 *     const ticket = scopeTicket();
 *     const friends = await window.api.friends.list();
 *     if (memory.keep(ticket, friends)) show(friends);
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

/** One answer that a page remembers, until the user changes. */
export class ScopedMemory<T> {
  #value: T | null = null;

  constructor() {
    onScopeChange(() => this.clear());
  }

  get(): T | null {
    return this.#value;
  }

  /** Whether the value is for the present user: only then is it kept, and may be shown. */
  keep(ticket: ScopeTicket, value: T): boolean {
    if (!scopeCurrent(ticket)) return false;
    this.#value = value;
    return true;
  }

  clear(): void {
    this.#value = null;
  }
}

/** The same for several answers, each under its key. */
export class ScopedMap<K, V> {
  readonly #values = new Map<K, V>();

  constructor() {
    onScopeChange(() => this.#values.clear());
  }

  get size(): number {
    return this.#values.size;
  }

  get(key: K): V | undefined {
    return this.#values.get(key);
  }

  keep(ticket: ScopeTicket, key: K, value: V): boolean {
    if (!scopeCurrent(ticket)) return false;
    this.#values.set(key, value);
    return true;
  }

  delete(key: K): boolean {
    return this.#values.delete(key);
  }
}
