import type { Bounds } from '../../src/bridge/window';
import { listeners } from '../../src/lib/listeners';
import { createDesk, type Desk } from '../../src/shell/chromium/desk';
import type {
  BuildFacts,
  ProcessEnd,
  Shell,
  ShellPage,
  ShellWindow,
  Size,
  WindowOptions,
} from '../../src/shell/contract';
import { frameEvents, lifeEvents, pageEvents } from '../../src/shell/events';

export interface FakePage extends ShellPage {
  /** The events that the core told the page: channel and payload. */
  readonly told: unknown[][];
  /** The page that `load` put there, or the window was opened with. */
  readonly html: string | undefined;
  /** The document loads to its end, the first one until its first frame too. */
  finishLoading(): void;
  die(end?: ProcessEnd): void;
  hang(): void;
  wakeUp(): void;
  /** A link was followed, or a new window wanted. */
  leave(address: string, how?: 'navigate' | 'open'): void;
}

export interface FakeWindow extends ShellWindow {
  readonly page: FakePage;
  readonly options: WindowOptions;
  readonly title: string;
  readonly focused: boolean;
  held: boolean;
  readonly limits: { minimum: Size | undefined; maximum: Size | null };
  /** The user drags the window, or one of its edges. */
  drag(bounds: Partial<Bounds>): void;
}

export interface FakeShell extends Shell {
  /** Every window that was opened, the closed ones too. */
  readonly opened: readonly FakeWindow[];
  /** The core's acts on the system or the process, such as `['openInBrowser', address]`. */
  readonly did: readonly unknown[][];
  /** Tray, menus, dialogs and the like, as the user sees and clicks them. */
  readonly desk: Desk;
  /** The program was to quit, and nobody held it. */
  readonly ended: boolean;
  /** Displays come and go. */
  screens: Bounds[];
}

/**
 * A desktop without anything to see. It has windows, displays, a desk and what little else is written here; a test that
 * uses more of the contract adds it.
 */
export function fakeShell(build: Partial<BuildFacts> = {}): FakeShell {
  const opened: FakeWindow[] = [];
  const did: unknown[][] = [];
  const act =
    (name: string) =>
    (...args: unknown[]) => {
      did.push([name, ...args]);
    };
  const nothing = () => {};
  const beforeQuit = listeners<[{ hold(): void }]>();
  const quit = () => {
    did.push(['quit']);
    let held = false;
    const hold = () => {
      held = true;
    };
    beforeQuit.call({ hold });
    shell.ended = !held;
  };
  const desk = createDesk({ opensForReal: false, quit, activate: nothing, openLink: nothing, onDark: nothing });
  const displayChange = listeners();
  let screens = [{ x: 0, y: 0, width: 1920, height: 1040 }];
  const shell = {
    ...desk,
    desk,
    opened,
    did,
    ended: false,
    get screens() {
      return screens;
    },
    set screens(next) {
      screens = next;
      displayChange.call();
    },
    build: { packaged: true, appStore: false, version: '1.2.3', platform: 'linux', release: '6.1', ...build },
    app: {
      args: [],
      resources: '/nowhere',
      built: () => '/nowhere',
      dataFolder: '/data',
      quit,
      onBeforeQuit: beforeQuit.add,
      onOpenLink: () => nothing,
      exit: act('exit'),
      relaunch: act('relaunch'),
    },
    updates: null,
    system: { ...desk.system, openInBrowser: act('openInBrowser'), showInFolder: act('showInFolder') },
    displays: { all: () => screens, primary: () => screens[0], onChange: displayChange.add },
    windows: {
      open(options: WindowOptions) {
        const window = fakeWindow(options, opened.length + 1, shell.screens[0] as Bounds);
        opened.push(window);
        return window;
      },
    },
  };
  return shell as unknown as FakeShell;
}

function fakeWindow(options: WindowOptions, id: number, screen: Bounds): FakeWindow {
  const frame = frameEvents();
  const life = lifeEvents();
  const on = { ...frame.tell, ...life.tell };
  const state = {
    title: options.title,
    destroyed: false,
    visible: false,
    minimized: false,
    maximized: false,
    focused: false,
    bounds: { ...centre(options.bounds, screen), ...options.bounds },
    limits: { minimum: options.minimum, maximum: null as Size | null },
  };
  const page = fakePage(options, id, () => on.readyToShow.call());

  /** Changes one fact and tells of it, unless it was so already. */
  const turn = (fact: 'visible' | 'minimized' | 'maximized', to: boolean, tell: { call(): void }) => () => {
    if (state.destroyed || state[fact] === to) return;
    state[fact] = to;
    tell.call();
  };
  const setBounds = (bounds: Partial<Bounds>) => {
    if (state.destroyed) return;
    state.bounds = { ...state.bounds, ...bounds };
    on.bounds.call();
  };
  const destroy = () => {
    if (state.destroyed) return;
    Object.assign(state, { destroyed: true, visible: false });
    page.vanish();
    on.closed.call();
  };

  const window = {
    options,
    page,
    held: false,
    setBounds,
    setLimits(minimum: Size, maximum: Size | null) {
      state.limits = { minimum, maximum };
    },
    center: () => setBounds(centre(state.bounds, screen)),
    show: turn('visible', true, on.show),
    hide: turn('visible', false, on.hide),
    focus() {
      state.focused = true;
    },
    minimize: turn('minimized', true, on.minimize),
    restore: turn('minimized', false, on.restore),
    maximize: turn('maximized', true, on.maximize),
    unmaximize: turn('maximized', false, on.unmaximize),
    setTitle(title: string) {
      state.title = title;
    },
    setIcon() {},
    close() {
      let kept = false;
      on.close.call({
        keep() {
          kept = true;
        },
      });
      if (!kept) destroy();
    },
    destroy,
    drag(bounds: Partial<Bounds>) {
      if (bounds.width || bounds.height) on.userResize.call();
      setBounds(bounds);
    },
    ...frame.hear,
    ...life.hear,
  };
  return showing(state, window);
}

function fakePage(options: WindowOptions, id: number, firstFrame: () => void) {
  const { tell: on, hear } = pageEvents();
  const state = {
    crashed: false,
    destroyed: false,
    html: 'html' in options.content ? options.content.html : undefined,
  };
  const told: unknown[][] = [];
  let loading = false;
  let drawn = false;
  const begin = () => {
    if (state.destroyed) return;
    state.crashed = false;
    loading = true;
    on.loading.call();
  };
  const page = {
    id,
    told,
    send(channel: string, ...args: unknown[]) {
      if (state.crashed || state.destroyed) return false;
      told.push([channel, ...args]);
      return true;
    },
    reload: begin,
    load(html: string) {
      state.html = html;
      begin();
    },
    capture: async () => new Uint8Array(),
    finishLoading() {
      if (!loading) begin();
      loading = false;
      on.documentReady.call();
      if (!drawn) firstFrame();
      drawn = true;
      on.loaded.call();
    },
    die(end: ProcessEnd = { reason: 'crashed', exitCode: 5 }) {
      state.crashed = true;
      on.gone.call(end);
    },
    hang: () => on.unresponsive.call(),
    wakeUp: () => on.responsive.call(),
    leave: (address: string, how: 'navigate' | 'open' = 'navigate') => on.leave.call(address, how),
    vanish() {
      state.destroyed = true;
      on.destroyed.call();
    },
    ...hear,
  };
  return showing(state, page);
}

/** Gives the thing the state's properties, always with their value of the moment. */
function showing<S extends object, T extends object>(state: S, thing: T): T & Readonly<S> {
  const properties = Object.keys(state).map((key) => [key, { get: () => state[key as keyof S] }]);
  return Object.defineProperties(thing, Object.fromEntries(properties)) as T & Readonly<S>;
}

const centre = ({ width, height }: Size, area: Bounds): Bounds => ({
  x: area.x + Math.round((area.width - width) / 2),
  y: area.y + Math.round((area.height - height) / 2),
  width,
  height,
});
