/** The path at which the browser's first window asks what it is to show. */
export const FIRST = 'first';

/**
 * The browser opens with a window, while the core is still being read, and that window waits for its document. So the
 * first window of the program is there sooner than one that it has to ask for.
 */
export interface FirstWindow {
  /** Where its document is, once the program knows. */
  readonly address: Promise<string>;
  /** The browser names its page. */
  found(targetId: string): void;
  /** For the first window of the program, and undefined for every later one: its page's name, and what shows a document. */
  take(): { named: Promise<string>; show(address: string): void } | undefined;
}

export function createFirstWindow(): FirstWindow {
  let show: (address: string) => void;
  let name: (targetId: string) => void;
  const address = new Promise<string>((resolve) => {
    show = resolve;
  });
  const named = new Promise<string>((resolve) => {
    name = resolve;
  });
  let free = true;
  return {
    address,
    found: (targetId) => name(targetId),
    take() {
      if (!free) return undefined;
      free = false;
      return { named, show: (url) => show(url) };
    },
  };
}
