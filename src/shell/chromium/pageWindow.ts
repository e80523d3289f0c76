import { readFile } from 'node:fs/promises';
import type { Bounds } from '../../bridge/window';
import { clamp } from '../../shared/read';
import type { Displays, MenuItem, PageServer, ShellWindow, WindowOptions } from '../contract';
import { lifeEvents } from '../events';
import { textMenu } from '../textMenu';
import type { Browser } from './browser';
import type { WindowOpener } from './extension';
import type { FirstWindow } from './firstWindow';
import { type BrowserBounds, createFrame, isSame, toBrowser } from './frame';
import { createWebPage, type WebPage } from './webPage';

/** The browser tells of a move while it still goes on, and of false places while it minimises. */
const SETTLED_MS = 300;

/** The parts of the running host that every window needs. */
export interface Desktop {
  browser: Browser;
  opener: WindowOpener;
  first: FirstWindow;
  displays: Displays;
  /** Address below which every window has a folder named by its id. */
  address: string;
  /** The built `page.ts`. */
  script: string;
  /** Somebody looks for the hidden pages from outside. */
  debugged: boolean;
  server(): PageServer;
  popUp(items: MenuItem[], owner: ShellWindow): void;
}

export interface PageWindow extends ShellWindow {
  readonly page: WebPage;
  /** The browser's names for the window and its page, once they are there. */
  readonly windowId: number | undefined;
  readonly targetId: string | undefined;
  /** The browser has made the page that this window asked for. */
  found(targetId: string): Promise<void>;
  /** The browser says that the window has moved or changed its state. */
  changed(): void;
  /** The browser shows this title. */
  titled(title: string): void;
  /** The page is no more, whoever closed it. */
  gone(): void;
  /** After `gone`. */
  readonly ended: Promise<void>;
}

export function openPageWindow(id: number, options: WindowOptions, desktop: Desktop): PageWindow {
  const { browser, opener, displays } = desktop;
  const { content, background } = options;
  const own = 'query' in content ? content : null;
  const address = `${desktop.address}${id}/index.html`;
  const hidden = options.look === 'hidden';
  const transparent = background === '#00000000';

  const { tell: events, hear } = lifeEvents();
  let { title } = options;
  let icon: string | undefined;
  let destroyed = false;
  let drawn = false;
  let windowId: number | undefined;
  let targetId: string | undefined;
  let name: (targetId: string) => void;
  /** As the browser names the page, once it has made it. */
  const named = new Promise<string>((resolve) => {
    name = resolve;
  });
  let reading: NodeJS.Timeout | undefined;
  let end: () => void;
  const ended = new Promise<void>((resolve) => {
    end = resolve;
  });

  const frame = createFrame({
    bounds: options.bounds,
    minimum: options.minimum,
    screen: displays.primary,
    put: (bounds) => opened.then(() => browser.tell('Browser.setWindowBounds', { windowId, bounds })),
    raise,
  });
  const page = createWebPage({
    id,
    address,
    html: 'html' in content ? content.html : null,
    setup: {
      bridge: own && { path: new URL('bridge', address).pathname, facts: own.facts },
      inspector: options.inspector,
    },
    script: desktop.script,
    // A real window would show black where its page is transparent.
    ground: hidden || !transparent ? colourOf(background) : undefined,
    size: hidden ? options.bounds : undefined,
    server: desktop.server,
    mayClose,
    onFirstFrame() {
      if (drawn || destroyed) return;
      drawn = true;
      events.readyToShow.call();
      frame.drawn();
    },
    onMenu(call) {
      const items = call ? textMenu(call) : [];
      const edit = ({ role = '' }: MenuItem) => page.edit(role);
      desktop.popUp(
        items.map((item) => ({ ...item, click: () => edit(item) })),
        window,
      );
    },
  });
  const opened = open(`${address}?${new URLSearchParams(own?.query)}`);

  const window: PageWindow = merge(frame, {
    page,
    ended,
    held: false,
    get destroyed() {
      return destroyed;
    },
    get windowId() {
      return windowId;
    },
    get targetId() {
      return targetId;
    },
    focus: raise,
    setTitle(next: string) {
      title = next;
      page.run(`document.title = ${JSON.stringify(title)}`);
    },
    setIcon(png: Uint8Array) {
      icon = `data:image/png;base64,${Buffer.from(png).toString('base64')}`;
      showIcon();
    },
    close() {
      if (!destroyed && mayClose()) window.destroy();
    },
    destroy() {
      if (destroyed) return;
      retire();
      named.then((id) => browser.tell('Target.closeTarget', { targetId: id }));
    },
    ...hear,

    found,
    titled(shown: string) {
      if (shown !== title) window.setTitle(title);
    },
    changed() {
      clearTimeout(reading);
      reading = setTimeout(() => readBounds().catch(() => {}), SETTLED_MS);
    },
    gone() {
      retire();
      end();
    },
  });
  page.onDocumentReady(() => {
    window.setTitle(title);
    showIcon();
  });
  if (options.icon) readFile(options.icon).then(window.setIcon, () => {});
  return window;

  async function open(url: string) {
    const first = desktop.first.take();
    if (first && hidden) first.named.then((targetId) => browser.tell('Target.closeTarget', { targetId }));
    else if (first) {
      first.show(url);
      const targetId = await first.named;
      await found(targetId);
      ({ windowId } = await browser.send<{ windowId: number }>('Browser.getWindowForTarget', { targetId }));
      browser.tell('Browser.setWindowBounds', { windowId, bounds: toBrowser(frame.bounds) });
      return;
    }
    await opener.ready;
    if (destroyed) return end();
    if (!hidden) {
      const { bounds } = frame;
      const start = inside(bounds, displays.primary());
      windowId = await opener.open(url, start);
      // The browser opens no window that is half off the screen, yet it moves one there.
      if (!isSame(start, bounds)) browser.tell('Browser.setWindowBounds', { windowId, bounds: toBrowser(bounds) });
      return;
    }
    // Only a page in a window, if a minimised one, draws what can be captured, and can be found from outside.
    const how =
      transparent || desktop.debugged
        ? { newWindow: true, windowState: 'minimized', background: true }
        : { hidden: true };
    const made = await browser.send<{ targetId: string }>('Target.createTarget', { url: 'about:blank', ...how });
    // A page that nobody sees listens to nothing before it has its first document.
    await found(made.targetId);
    page.navigate(url);
  }

  async function found(id: string) {
    if (targetId) return;
    targetId = id;
    name(id);
    try {
      await page.watch(await browser.attach(id), id);
    } catch (error) {
      // It may be closed already.
      if (!destroyed) console.error(error);
    }
  }

  function raise() {
    named.then((id) => browser.tell('Target.activateTarget', { targetId: id }));
  }

  function mayClose(): boolean {
    let kept = false;
    events.close.call({
      keep() {
        kept = true;
      },
    });
    return !kept;
  }

  function retire() {
    if (destroyed) return;
    destroyed = true;
    clearTimeout(reading);
    frame.end();
    page.destroy();
    events.closed.call();
  }

  async function readBounds() {
    const { changes } = frame;
    const { bounds } = await browser.send<{ bounds: BrowserBounds }>('Browser.getWindowBounds', { windowId });
    if (frame.changes === changes) frame.observe(bounds);
    else window.changed();
  }

  function showIcon() {
    if (!icon) return;
    page.run(`{
      document.querySelector('link[rel=icon]')?.remove();
      document.head.append(Object.assign(document.createElement('link'), { rel: 'icon', href: '${icon}' }));
    }`);
  }
}

/** One object of two, whose getters stay getters. */
const merge = <A extends object, B extends object>(a: A, b: B): A & B =>
  Object.defineProperties(a, Object.getOwnPropertyDescriptors(b)) as A & B;

/** The largest part of a window that fits the area. */
const inside = (bounds: Bounds, area: Bounds): Bounds => {
  const width = Math.min(bounds.width, area.width);
  const height = Math.min(bounds.height, area.height);
  const x = clamp(bounds.x, area.x, area.x + area.width - width);
  return { x, y: clamp(bounds.y, area.y, area.y + area.height - height), width, height };
};

/** From "#rrggbb" or "#rrggbbaa". */
function colourOf(text: string): { r: number; g: number; b: number; a: number } {
  const [r = 0, g = 0, b = 0, a = 255] = Buffer.from(text.slice(1), 'hex');
  return { r, g, b, a: a / 255 };
}
