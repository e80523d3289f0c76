import type { Bounds } from '../../bridge/window';
import type { ShellWindow, Size, WindowOptions } from '../contract';
import { frameEvents } from '../events';

type Members =
  | 'visible'
  | 'minimized'
  | 'maximized'
  | 'bounds'
  | 'setBounds'
  | 'setLimits'
  | 'center'
  | 'show'
  | 'hide'
  | 'minimize'
  | 'restore'
  | 'maximize'
  | 'unmaximize'
  | 'onShow'
  | 'onHide'
  | 'onMinimize'
  | 'onRestore'
  | 'onMaximize'
  | 'onUnmaximize'
  | 'onBounds'
  | 'onUserResize';

/** Place and state of a window in the browser's words. A state other than "normal" comes without a place. */
export interface BrowserBounds {
  left?: number;
  top?: number;
  width?: number;
  height?: number;
  windowState?: 'normal' | 'minimized' | 'maximized' | 'fullscreen';
}

/** The part of a window that the desktop around it sees. */
export interface Frame extends Pick<ShellWindow, Members> {
  /** The first frame is drawn; a window that nobody has shown by then leaves the screen. */
  drawn(): void;
  /** The browser says how the window is now. */
  observe(real: BrowserBounds): void;
  /** The window is no more: nothing changes it, and it tells of nothing. */
  end(): void;
  /** Counts the program's own changes, so that an older observation can be told from a newer one. */
  readonly changes: number;
}

/** The browser may still correct a place for this long after the program has chosen it. */
const CORRECTION_MS = 1000;

export interface FrameParts {
  bounds: WindowOptions['bounds'];
  minimum?: Size;
  screen(): Bounds;
  /** Changes the real window. */
  put(bounds: BrowserBounds): unknown;
  /** Brings the real window to the front. */
  raise(): unknown;
}

/**
 * The browser knows no hidden windows: a hidden one is minimised. So whether it is shown is kept here, and what the real
 * window does is compared with it.
 */
export function createFrame({ put, raise, screen, ...start }: FrameParts): Frame {
  const { tell: events, hear } = frameEvents();
  let minimum = start.minimum ?? { width: 1, height: 1 };
  let maximum: Size | null = null;
  const { x, y, ...size } = start.bounds;
  let bounds = limited({ ...size, x: x ?? 0, y: y ?? 0 });
  if (x === undefined || y === undefined) bounds = centred(bounds, screen());
  /** Where the window returns to from maximised. */
  let ordinary = bounds;
  let visible = false;
  let minimized = false;
  let maximized = false;
  let drawn = false;
  let real: BrowserBounds['windowState'] = 'normal';
  let moved = false;
  let changes = 0;
  let placedAt = Date.now();
  /** The code that opens a window may still be adding its listeners. */
  let opened = false;
  setImmediate(() => {
    opened = true;
  });
  let over = false;
  const act =
    <A extends unknown[]>(change: (...args: A) => void) =>
    (...args: A): void => {
      if (!over) change(...args);
    };
  const tell = (event: keyof typeof events) => {
    if (opened) events[event].call();
    else setImmediate(events[event].call);
  };

  function limited(wanted: Bounds): Bounds {
    const within = (side: 'width' | 'height') =>
      Math.round(Math.max(minimum[side], Math.min(wanted[side], maximum?.[side] ?? wanted[side])));
    return { x: Math.round(wanted.x), y: Math.round(wanted.y), width: within('width'), height: within('height') };
  }

  /** Makes the real window what it should be. */
  function settle() {
    changes += 1;
    const hidden = minimized || (!visible && drawn);
    const state = hidden ? 'minimized' : maximized ? 'maximized' : 'normal';
    if (state !== real) {
      // The browser changes from one special state to another only by way of the normal one.
      if (real !== 'normal') put({ windowState: 'normal' });
      if (state !== 'normal') put({ windowState: state });
      real = state;
    }
    if (moved && state === 'normal') {
      put(toBrowser(bounds));
      moved = false;
    }
  }

  function place(next: Bounds) {
    const old = bounds;
    bounds = limited(next);
    if (isSame(old, bounds)) return;
    moved = true;
    placedAt = Date.now();
    settle();
    tell('bounds');
  }

  function observe({ left = 0, top = 0, width = 0, height = 0, windowState = 'normal' }: BrowserBounds) {
    real = windowState;
    const news: (keyof typeof events)[] = [];
    if (windowState === 'minimized') {
      if (!visible || minimized) return;
      minimized = true;
      return tell('minimize');
    }
    if (minimized) news.push('restore');
    if (!visible && drawn) news.push('show');
    const large = windowState !== 'normal';
    if (large !== maximized) news.push(large ? 'maximize' : 'unmaximize');
    if (large && !maximized) ordinary = bounds;
    minimized = false;
    visible ||= drawn;
    maximized = large;

    const now = { x: left, y: top, width, height };
    if (!isSame(now, bounds)) {
      const resized = now.width !== bounds.width || now.height !== bounds.height;
      if (resized && !large && Date.now() - placedAt > CORRECTION_MS) news.push('userResize');
      news.push('bounds');
      bounds = large ? now : limited(now);
    }
    if (!large && !isSame(now, bounds)) {
      moved = true;
      settle();
    }
    news.forEach(tell);
  }

  return {
    get visible() {
      return visible;
    },
    get minimized() {
      return minimized;
    },
    get maximized() {
      return maximized;
    },
    get bounds() {
      return { ...bounds };
    },
    get changes() {
      return changes;
    },
    setBounds: act((wanted) => place({ ...bounds, ...wanted })),
    setLimits: act((least, most) => {
      minimum = least;
      maximum = most;
      place(bounds);
    }),
    center: act(() => place(centred(bounds, screen()))),
    show: act(() => {
      if (visible) return;
      visible = true;
      settle();
      if (drawn && !minimized) raise();
      tell('show');
    }),
    hide: act(() => {
      if (!visible) return;
      visible = false;
      settle();
      tell('hide');
    }),
    minimize: act(() => {
      if (minimized) return;
      minimized = true;
      settle();
      tell('minimize');
    }),
    restore: act(() => {
      if (!minimized) return;
      minimized = false;
      settle();
      tell('restore');
    }),
    maximize: act(() => {
      if (maximized) return;
      maximized = true;
      ordinary = bounds;
      bounds = screen();
      settle();
      tell('maximize');
    }),
    unmaximize: act(() => {
      if (!maximized) return;
      maximized = false;
      bounds = ordinary;
      settle();
      tell('unmaximize');
    }),
    drawn: act(() => {
      drawn = true;
      settle();
    }),
    observe: act(observe),
    end() {
      over = true;
    },
    ...hear,
  };
}

export const toBrowser = ({ x, y, width, height }: Bounds): BrowserBounds => ({ left: x, top: y, width, height });

export const isSame = (a: Bounds, b: Bounds): boolean =>
  a.x === b.x && a.y === b.y && a.width === b.width && a.height === b.height;

const centred = (size: Size, area: Bounds): Bounds => ({
  ...size,
  x: area.x + Math.round((area.width - size.width) / 2),
  y: area.y + Math.round((area.height - size.height) / 2),
});
