import { handshake } from '../../bridge/window';
import type { PageServer, ShellWindow } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import { tell } from '../bridge/serve';
import type { Questions } from './ask';
import type { Windows } from './register';

const BLANK_MS = 250;
/** Until the blank frame is on the screen. */
const SETTLE_MS = 80;
const FLUSH_MS = 500;
/** How long a page that works may take to say so. */
export const ANSWER_MS = 4000;

/** Questions to a window's page before the window leaves the screen, or leaves for good. */
export interface Handshakes {
  /** Hides a transparent window after its page has drawn nothing: it would flash its last frame when shown again. */
  hideBlanked(window: ShellWindow): void;
  /** The window is wanted again: it is not hidden after all, and its page draws. */
  unblank(window: ShellWindow): void;
  /** Hides the window, lets its page write what it has not saved yet, then destroys it. */
  retire(window: ShellWindow): void;
  /** Whether the page gives no sign of life. */
  hangs(window: ShellWindow): Promise<boolean>;
  /** True as soon as the page has taken in what it was told before; false when it goes first. */
  hears(window: ShellWindow): Promise<boolean>;
  /** Holds back what a new main page asks until the windows before it have retired, so that it reads their saves. */
  inOrder(server: PageServer): PageServer;
  handlers: HandlersOf<typeof handshake>;
}

export function createHandshakes({ windows, questions }: { windows: Windows; questions: Questions }): Handshakes {
  const hiding = new Map<ShellWindow, symbol>();
  const retiring = new Set<Promise<void>>();

  return {
    async hideBlanked(window) {
      if (window.destroyed || hiding.has(window)) return;
      const turn = Symbol();
      hiding.set(window, turn);
      const outcome = await questions.ask(window.page, handshake.blank, BLANK_MS);
      if (outcome === 'answered') await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
      if (hiding.get(window) !== turn) return;
      hiding.delete(window);
      window.hide();
    },
    unblank(window) {
      hiding.delete(window);
      tell(window.page, handshake.unblank);
    },
    retire(window) {
      const done = flush(window).finally(() => retiring.delete(done));
      retiring.add(done);
    },
    hangs: async ({ page }) => (await questions.ask(page, handshake.ping, ANSWER_MS)) === 'timeout',
    hears: async ({ page }) => (await questions.ask(page, handshake.ping)) === 'answered',
    inOrder: (server) => ({
      ...server,
      async request(channel, args, from) {
        if (retiring.size > 0 && windows.isMain(from.page)) await Promise.all(retiring);
        return server.request(channel, args, from);
      },
    }),
    handlers: {
      blanked(_, from) {
        if (windows.isMain(from.page)) questions.answered(from.page, handshake.blank);
      },
      pong: (_, from) => questions.answered(from.page, handshake.ping),
      flushed: (_, from) => questions.answered(from.page, handshake.flushSaves),
    },
  };

  async function flush(window: ShellWindow) {
    window.hide();
    await questions.ask(window.page, handshake.flushSaves, FLUSH_MS);
    window.destroy();
  }
}
