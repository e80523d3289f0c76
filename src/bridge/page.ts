import { areas, crashReporter, handshake, type PageFacts, type PageGlobals, pageStart } from './index';
import type { Area, PageSide } from './operation';

/** Carries the bridge between a page and the core; each desktop host brings its own. */
export interface PageTransport {
  request(channel: string, args: readonly unknown[]): Promise<unknown>;
  notice(channel: string, args: readonly unknown[]): void;
  blocking(channel: string, args: readonly unknown[]): unknown;
  on(channel: string, listener: (...args: unknown[]) => void): () => void;
}

/** Names one life of the page document, so that the core can tell a reloaded page from the one before. */
export const newDocumentId = (): string =>
  `${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`;

function pageSide<A extends Area>(area: A, transport: PageTransport): PageSide<A> {
  const methods = Object.entries(area).map(([name, { kind, channel }]) => {
    const method = {
      request: (...args: unknown[]) => transport.request(channel, args),
      notice: (...args: unknown[]) => transport.notice(channel, args),
      blocking: (...args: unknown[]) => transport.blocking(channel, args),
      event: (listener: (...args: unknown[]) => void) => transport.on(channel, listener),
    }[kind];
    return [name, method];
  });
  return Object.fromEntries(methods) as PageSide<A>;
}

/** Sets up the bridge in a page document, before any of the page's scripts run. */
export function createPageGlobals(transport: PageTransport, facts: PageFacts): PageGlobals {
  const { platform, macAppStore, qa, ...atStart } = facts;
  const shell = pageSide(handshake, transport);
  hideWhenBlanked(shell);
  shell.ping(shell.pong);

  const savers = new Set<() => void>();
  shell.flushSaves(() => {
    for (const save of savers) {
      try {
        save();
      } catch (error) {
        console.error(error);
      }
    }
    shell.flushed();
  });

  const sides = Object.fromEntries(
    Object.entries(areas).map(([name, area]) => [name, pageSide(area as Area, transport)]),
  ) as unknown as PageGlobals['api'];

  return {
    api: {
      ...sides,
      window: {
        ...sides.window,
        platform,
        macAppStore,
        onFlushSaves(save) {
          savers.add(save);
          return () => savers.delete(save);
        },
      },
    },
    __tovrinQa: qa,
    startup: { ...atStart, ...pageSide(pageStart, transport) },
    crashReporter: pageSide(crashReporter, transport),
  };
}

const BLANK_ID = 'tovrin-blank';

/**
 * A transparent window that is hidden keeps its last frame and flashes it when it is shown again. So the page draws
 * nothing first, and the core hides the window once that frame is out.
 */
function hideWhenBlanked(shell: PageSide<typeof handshake>): void {
  shell.blank(() => {
    if (!document.getElementById(BLANK_ID)) {
      const style = document.createElement('style');
      style.id = BLANK_ID;
      style.textContent = 'html, body { background: transparent !important } html * { visibility: hidden !important }';
      document.documentElement.append(style);
    }
    requestAnimationFrame(() => requestAnimationFrame(() => shell.blanked()));
  });
  shell.unblank(() => document.getElementById(BLANK_ID)?.remove());
}
