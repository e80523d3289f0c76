import type { EventArgs, Operation } from '../../bridge/operation';
import { listeners } from '../../lib/listeners';
import type { ProcessEnd, ShellPage, ShellWindow } from '../../shell/contract';
import { tell } from '../bridge/serve';

export type Role = 'main' | 'player' | 'icon' | 'recovery';

/** The open windows by what they are for, and the ways to tell their pages something. */
export interface Windows {
  get(role: Role): ShellWindow | undefined;
  /** Puts the window into its role until it closes or another takes its place. */
  set(role: Role, window: ShellWindow | undefined): void;
  isMain(page: ShellPage): boolean;
  /** The window that shows this page, in whatever role. */
  of(page: ShellPage): ShellWindow | undefined;
  /** Tells the current main page; false when there is none. */
  tellMain<O extends Operation<'event'>>(event: O, ...payload: EventArgs<O>): boolean;
  /** Tells every page that has the bridge. */
  tellAll<O extends Operation<'event'>>(event: O, ...payload: EventArgs<O>): void;
  /** Whether the main page has reported ready: a message to an earlier one may reach nobody. */
  mainListens(): boolean;
  /** Each time a main page reports ready: a new window's, and the same one's after a reload. */
  onMainReady(listener: () => void): () => void;
  /** The main page has reported ready. */
  mainIsReady(): void;
  /** The main page has broken down: only its next document listens again. */
  mainHasFailed(): void;
  /** The process of a page has ended by itself, in whatever window. */
  onPageGone(listener: (end: ProcessEnd) => void): () => void;
}

export function createWindows(): Windows {
  const roles = new Map<Role, ShellWindow>();
  const ready = listeners();
  const gone = listeners<[ProcessEnd]>();
  let listening = false;

  const living = (role: Role): ShellWindow | undefined => {
    const window = roles.get(role);
    return window?.destroyed ? undefined : window;
  };
  const isMain = (page: ShellPage) => living('main')?.page.id === page.id;

  return {
    get: living,
    set(role, window) {
      if (window) roles.set(role, window);
      else roles.delete(role);
      window?.page.onGone(gone.call);
      if (role !== 'main') return;
      listening = false;
      const deafen = () => {
        if (window && isMain(window.page)) listening = false;
      };
      window?.page.onLoading(deafen);
      window?.page.onGone(deafen);
    },
    isMain,
    of: (page) => [...roles.values()].find((window) => !window.destroyed && window.page.id === page.id),
    tellMain: (event, ...payload) => tell(living('main')?.page, event, ...payload),
    tellAll(event, ...payload) {
      for (const role of ['main', 'player', 'icon'] as const) tell(living(role)?.page, event, ...payload);
    },
    mainListens: () => listening && living('main') !== undefined,
    onMainReady: ready.add,
    mainIsReady() {
      listening = true;
      ready.call();
    },
    mainHasFailed() {
      listening = false;
    },
    onPageGone: gone.add,
  };
}
