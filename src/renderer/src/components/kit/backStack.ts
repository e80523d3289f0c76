/**
 * The layers that a step back can close: every open menu, picker, dialog and page has an entry, the newest last.
 * Running one leaves it there; its owner takes it away when the layer has closed.
 */
export interface BackEntry {
  readonly id: number;
  readonly fn: () => void;
  /** The dialog whose content the layer belongs to. */
  readonly scope: number | null;
  /** The element that had the focus when the layer opened. */
  readonly opener: Element | null;
}

const stack: BackEntry[] = [];
let lastId = 0;

export function pushBackHandler(fn: () => void, scope: number | null = null): number {
  stack.push({ id: ++lastId, fn, scope, opener: document.activeElement });
  return lastId;
}

export function removeBackHandler(id: number): void {
  const at = stack.findIndex((entry) => entry.id === id);
  if (at >= 0) stack.splice(at, 1);
}

export const backEntry = (id: number): BackEntry | undefined => stack.find((entry) => entry.id === id);

/** The newest layer inside a dialog. */
export const newestIn = (scope: number): BackEntry | undefined => stack.findLast((entry) => entry.scope === scope);

function run(entry: BackEntry | undefined): boolean {
  entry?.fn();
  return entry !== undefined;
}

export const runBackHandler = (id: number): boolean => run(backEntry(id));

/** The newest layer of all. */
export const runBack = (): boolean => run(stack.at(-1));
