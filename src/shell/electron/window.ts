import { join } from 'node:path';
import { app, BrowserWindow, type BrowserWindowConstructorOptions, nativeImage, type WebPreferences } from 'electron';
import type { Bounds } from '../../bridge/window';
import { clamp } from '../../shared/read';
import type { ShellPage, ShellWindow, Size, WindowOptions } from '../contract';
import { frameEvents, lifeEvents } from '../events';
import { built, headless } from './run';
import { FACTS } from './wire';

const mac = process.platform === 'darwin';
const windows = process.platform === 'win32';

const looks: Record<WindowOptions['look'], BrowserWindowConstructorOptions> = {
  framed: mac ? { titleBarStyle: 'hiddenInset', trafficLightPosition: { x: 18, y: 18 } } : { titleBarStyle: 'hidden' },
  plain: {},
  floating: {
    frame: false,
    hasShadow: false,
    skipTaskbar: true,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
  },
  hidden: { frame: false, resizable: false, skipTaskbar: true },
};

export function createNativeWindow(options: WindowOptions): BrowserWindow {
  const { look, bounds, minimum, background, icon } = options;
  const window = new BrowserWindow({
    ...looks[look],
    ...bounds,
    ...(minimum && { ...within(bounds, minimum, null), minWidth: minimum.width, minHeight: minimum.height }),
    ...(icon && { icon }),
    title: options.title,
    backgroundColor: background,
    transparent: background === '#00000000',
    autoHideMenuBar: true,
    show: false,
    ...(headless && { opacity: 0, skipTaskbar: true }),
    webPreferences: preferences(options),
  });
  if (headless) window.setIgnoreMouseEvents(true);
  if (look === 'floating') {
    window.setAlwaysOnTop(true, 'screen-saver');
    window.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true });
  }
  // A floating window that stands above other programs' full screens takes the program out of the dock.
  if (look === 'framed' && app.dock?.isVisible() === false) void app.dock.show();
  window.on('page-title-updated', (event) => event.preventDefault());
  window.on('system-context-menu', (event) => event.preventDefault());
  return window;
}

function preferences({ content, inspector }: WindowOptions): WebPreferences {
  const page = { sandbox: true, contextIsolation: true, backgroundThrottling: false, devTools: inspector };
  if ('html' in content) return { ...page, javascript: false, spellcheck: false };
  return {
    ...page,
    preload: join(built(), 'core', 'preload.cjs'),
    additionalArguments: [FACTS + encodeURIComponent(JSON.stringify(content.facts))],
  };
}

/** Not every system holds a program to the limits that it holds the user to. */
const within = ({ width, height }: Size, minimum: Size, maximum: Size | null): Size => ({
  width: clamp(width, minimum.width, maximum?.width ?? Number.POSITIVE_INFINITY),
  height: clamp(height, minimum.height, maximum?.height ?? Number.POSITIVE_INFINITY),
});

const NOWHERE: Bounds = { x: 0, y: 0, width: 0, height: 0 };

export function wrapWindow(window: BrowserWindow, page: ShellPage, first: WindowOptions): ShellWindow {
  let minimum = first.minimum ?? { width: 0, height: 0 };
  let maximum: Size | null = null;
  /** The size that was last asked for. */
  let asked = within(first.bounds, minimum, maximum);
  const frame = frameEvents();
  const life = lifeEvents();
  const on = { ...frame.tell, ...life.tell };
  window.once('ready-to-show', on.readyToShow.call);
  // macOS says "hide" and "show" of a window that is minimised too, and late of one that the program itself shows.
  let visible = false;
  const turn = (now: boolean) => {
    if (visible === now) return;
    visible = now;
    (now ? on.show : on.hide).call();
  };
  /** It is leaving its full screen, to be hidden then. */
  let hiding = false;
  window.on('show', () => {
    if (!hiding) turn(true);
  });
  window.on('hide', () => {
    if (!window.isMinimized()) turn(false);
  });
  window.on('minimize', on.minimize.call);
  window.on('restore', on.restore.call);
  window.on('maximize', on.maximize.call);
  window.on('unmaximize', on.unmaximize.call);
  window.on('move', on.bounds.call);
  window.on('resize', on.bounds.call);
  window.on('will-resize', () => on.userResize.call());
  let dragged = false;
  window.on('will-move', () => {
    // A Mac says so of a mere click on the title bar too, and then tells of no end.
    dragged = windows;
  });
  window.on('moved', () => {
    dragged = false;
    on.bounds.call();
  });
  window.on('close', (event) => on.close.call({ keep: () => event.preventDefault() }));
  window.on('closed', on.closed.call);

  /** It closes as soon as it has left its full screen. */
  let leaving = false;
  const isGone = () => leaving || window.isDestroyed();
  /** A destroyed window answers nothing and does nothing. */
  const ask = <T>(question: () => T, otherwise: T): T => (isGone() ? otherwise : question());
  const act =
    <A extends unknown[]>(action: (...args: A) => void) =>
    (...args: A): void => {
      if (!isGone()) action(...args);
    };

  function readBounds(): Bounds {
    // The size of a full screen is nobody's choice.
    const bounds = window.isFullScreen() ? window.getNormalBounds() : window.getBounds();
    // Windows rounds up on scaled displays: asked for what it answers, a window would grow with every move.
    const side = (name: 'width' | 'height') => (Math.abs(bounds[name] - asked[name]) <= 1 ? asked[name] : bounds[name]);
    return { ...bounds, width: side('width'), height: side('height') };
  }

  /** On macOS a window that is hidden out of its full screen, or closed while it leaves it, leaves a black one behind. */
  function hide() {
    if (hiding) return;
    if (!mac || !window.isFullScreen()) return window.hide();
    hiding = true;
    window.once('leave-full-screen', () => {
      if (hiding) window.hide();
      hiding = false;
    });
    window.setFullScreen(false);
  }

  return {
    page,
    get destroyed() {
      return isGone();
    },
    get visible() {
      return visible && !isGone();
    },
    get minimized() {
      return ask(() => window.isMinimized(), false);
    },
    get maximized() {
      return ask(() => window.isMaximized(), false);
    },
    get held() {
      return ask(() => dragged || window.isFullScreen() || (windows && window.isSnapped()), false);
    },
    get bounds() {
      return ask(readBounds, NOWHERE);
    },
    setBounds: act((changes) => {
      const bounds = { ...readBounds(), ...changes };
      asked = within(bounds, minimum, maximum);
      window.setBounds({ ...bounds, ...asked });
    }),
    setLimits: act((smallest, largest) => {
      minimum = smallest;
      maximum = largest;
      window.setMinimumSize(minimum.width, minimum.height);
      // Nought is no limit.
      window.setMaximumSize(maximum?.width ?? 0, maximum?.height ?? 0);
    }),
    center: act(() => window.center()),
    show: act(() => {
      hiding = false;
      if (headless) window.showInactive();
      else window.show();
      turn(true);
    }),
    hide: act(() => {
      hide();
      turn(false);
    }),
    focus: act(() => {
      if (headless) return;
      // A window alone does not come before those of other programs there.
      if (mac) app.focus({ steal: true });
      window.focus();
    }),
    minimize: act(() => window.minimize()),
    restore: act(() => window.restore()),
    maximize: act(() => window.maximize()),
    unmaximize: act(() => window.unmaximize()),
    setTitle: act((title) => window.setTitle(title)),
    setIcon: act((png) => {
      const icon = nativeImage.createFromBuffer(Buffer.from(png));
      if (!mac && !icon.isEmpty()) window.setIcon(icon);
    }),
    close: act(() => window.close()),
    destroy: act(() => {
      leaving = hiding;
      if (leaving) window.once('leave-full-screen', () => window.destroy());
      else window.destroy();
    }),
    ...frame.hear,
    ...life.hear,
  };
}
