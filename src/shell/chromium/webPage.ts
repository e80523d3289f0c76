import type { PageServer, ProcessEnd, ShellPage, Size } from '../contract';
import { pageEvents } from '../events';
import { createLink } from './link';
import type { MenuCall, PageSetup } from './messages';
import type { Session } from './pipe';

/** How often each page is asked whether it still answers, and after how many silent turns it counts as hung. */
export const CHECK_MS = 3000;
const SILENT_TURNS = 3;

export interface WebPageParts {
  id: number;
  /** Where the document is loaded from: the page may go there and nowhere else. */
  address: string;
  /** The whole document of a page without the bridge; null for the program's own page. */
  html: string | null;
  setup: PageSetup;
  /** Takes the setup, before any of the page's own scripts run. */
  script: string;
  /** Colour behind the page, with its transparency. */
  ground: Colour | undefined;
  /** Of a page that no window gives a size. */
  size: Size | undefined;
  server(): PageServer;
  /** The user closes the window; false keeps it open. */
  mayClose(): boolean;
  onFirstFrame(): void;
  onMenu(call: MenuCall): void;
}

interface Colour {
  r: number;
  g: number;
  b: number;
  a: number;
}

/** The page in a browser window, steered over the DevTools protocol. */
export interface WebPage extends ShellPage {
  connect: ReturnType<typeof createLink>['connect'];
  call: ReturnType<typeof createLink>['call'];
  /** A document begins to load: waits until it is watched, and answers it when it is not the program's own page. */
  begin(): Promise<string | null>;
  watch(session: Session, frameId: string): Promise<void>;
  navigate(address: string): void;
  /** Runs an expression in the page, once there is one. */
  run(expression: string): void;
  /** The document tells of a right click. */
  menu: WebPageParts['onMenu'];
  /** Does what the menu of a right click offers. */
  edit(command: string): void;
  setDark(dark: boolean): void;
  /** Asks the page whether it still answers. */
  check(): Promise<void>;
  died(end: ProcessEnd): void;
  destroy(): void;
}

export function createWebPage(parts: WebPageParts): WebPage {
  const { tell: events, hear } = pageEvents();
  const link = createLink(() => page, parts.server);
  let { html } = parts;
  let crashed = false;
  let destroyed = false;
  /** Not the blank document that a page begins with, nor the browser's own about a failure. */
  let hasDocument = false;
  let silentTurns = 0;
  /** Its process is ended because it hung, not by accident. */
  let reviving = false;
  let found: (session: Session) => void;
  const session = new Promise<Session>((resolve) => {
    found = resolve;
  });
  const tell = (method: string, params?: object) => void session.then((own) => own.tell(method, params));

  const page: WebPage = {
    id: parts.id,
    get crashed() {
      return crashed;
    },
    get destroyed() {
      return destroyed;
    },
    connect: link.connect,
    call: link.call,
    send: (channel, ...args) => !destroyed && !crashed && link.send(channel, args),
    navigate: (url) => tell('Page.navigate', { url }),
    run: (expression) => tell('Runtime.evaluate', { expression }),
    menu: parts.onMenu,
    edit: (command) => tell('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command] }),
    setDark: (dark) =>
      tell('Emulation.setEmulatedMedia', {
        features: [{ name: 'prefers-color-scheme', value: dark ? 'dark' : 'light' }],
      }),
    reload() {
      if (destroyed) return;
      crashed = false;
      reviving = silentTurns >= SILENT_TURNS;
      // A hung page does not hear of a reload: its process has to go first.
      tell(reviving ? 'Page.crash' : 'Page.reload');
    },
    load(next) {
      html = next;
      page.reload();
    },
    async capture() {
      const { send } = await session;
      await send('Emulation.setDefaultBackgroundColorOverride', { color: { r: 0, g: 0, b: 0, a: 0 } });
      // Off the screen the first picture comes only once a second is asked for.
      const first = send('Page.captureScreenshot');
      await new Promise((resolve) => setTimeout(resolve, 50));
      const { data } = await send<{ data: string }>('Page.captureScreenshot');
      await first;
      await send('Emulation.setDefaultBackgroundColorOverride', { color: parts.ground });
      return Buffer.from(data, 'base64');
    },
    async begin() {
      await session;
      hasDocument = true;
      reviving = false;
      silentTurns = 0;
      link.begin();
      events.loading.call();
      return html;
    },
    watch,
    async check() {
      if (destroyed || crashed || !hasDocument) return;
      silentTurns += 1;
      if (silentTurns === SILENT_TURNS) events.unresponsive.call();
      const { send } = await session;
      const answers = await send('Runtime.evaluate', { expression: '0' }).then(
        () => true,
        () => false,
      );
      // A document that has gone does not count; the next one begins anew.
      if (!answers) return;
      if (silentTurns >= SILENT_TURNS) events.responsive.call();
      silentTurns = 0;
    },
    died(end) {
      link.drop();
      if (reviving) return tell('Page.reload');
      crashed = true;
      events.gone.call(end);
    },
    destroy() {
      destroyed = true;
      events.destroyed.call();
    },
    ...hear,
  };
  return page;

  /** Everything is in place when this is done; only then may the document load. */
  async function watch(own: Session, frameId: string) {
    watchLeaving(own, frameId);
    own.on<{ frame: { parentId?: string; unreachableUrl?: string } }>('Page.frameNavigated', ({ frame }) => {
      if (frame.parentId || !frame.unreachableUrl) return;
      hasDocument = false;
      events.loadFailed.call(-2, 'ERR_FAILED');
    });
    own.on('Page.domContentEventFired', () => {
      if (!hasDocument) return;
      // The browser lets only a page that somebody has used ask about its closing.
      own.tell('Runtime.evaluate', { expression: '0', userGesture: true });
      events.documentReady.call();
    });
    own.on('Page.loadEventFired', () => {
      if (!hasDocument) return;
      parts.onFirstFrame();
      events.loaded.call();
    });
    own.on<{ name: string }>('Page.lifecycleEvent', ({ name }) => {
      if (name === 'firstContentfulPaint') parts.onFirstFrame();
    });
    own.tell('Page.enable');
    own.tell('Page.setLifecycleEventsEnabled', { enabled: true });
    if (parts.ground) own.tell('Emulation.setDefaultBackgroundColorOverride', { color: parts.ground });
    if (parts.size) {
      own.tell('Emulation.setDeviceMetricsOverride', { ...parts.size, deviceScaleFactor: 1, mobile: false });
      // Without it a page off the screen may never start to play a file.
      own.tell('Emulation.setFocusEmulationEnabled', { enabled: true });
    }
    await own.send('Page.addScriptToEvaluateOnNewDocument', {
      source: `(() => { const tovrinSetup = ${JSON.stringify(parts.setup)};\n${parts.script}\n})()`,
    });
    found(own);
  }

  function watchLeaving(own: Session, frameId: string) {
    /** A document may go without the window closing only while another one is under way. */
    let navigating = false;
    for (const [method, now] of [
      ['Page.frameRequestedNavigation', true],
      ['Page.frameStartedNavigating', true],
      ['Page.frameClearedScheduledNavigation', false],
      ['Page.frameStoppedLoading', false],
    ] as const) {
      own.on<{ frameId: string }>(method, (frame) => {
        if (frame.frameId === frameId) navigating = now;
      });
    }
    own.on<{ type: string }>('Page.javascriptDialogOpening', ({ type }) => {
      if (type !== 'beforeunload') return;
      own.tell('Page.handleJavaScriptDialog', { accept: navigating || parts.mayClose() });
    });
    own.on<{ frameId: string; url: string }>('Page.frameScheduledNavigation', (to) => {
      if (to.frameId === frameId && placeOf(to.url) !== placeOf(parts.address)) events.leave.call(to.url, 'navigate');
    });
    own.on<{ url: string }>('Page.windowOpen', ({ url }) => events.leave.call(url, 'open'));
  }
}

const placeOf = (address: string): string => {
  const { origin, pathname } = new URL(address);
  return origin + pathname;
};
