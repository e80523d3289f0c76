import { EventEmitter } from 'node:events';
import type { BrowserWindowConstructorOptions, Rectangle, VisibleOnAllWorkspacesOptions } from 'electron';
import { app } from './app';
import { WebContents } from './contents';
import { acts, asks, needsReady, newEvent, note, openWindows } from './moment';
import { platform } from './setting';
import { SCREEN } from './system';

function needsWholeNumbers(bounds: object): void {
  for (const value of Object.values(bounds)) {
    if (!Number.isInteger(value)) throw new TypeError(`conversion failure from ${value}`);
  }
}

const windows = () => [...openWindows].filter((window) => window instanceof BrowserWindow);

/** How much larger the system makes what it is asked for. */
let rounding = 0;
/** Windows rounds up on scaled displays. */
acts.scaleDisplay = () => {
  rounding = 1;
};
/** A Mac takes a mere click on the title bar for the beginning of a move. */
acts.clickTitleBar = () => {
  if (platform === 'darwin') for (const window of windows()) window.emit('will-move', newEvent(), window.getBounds());
};
acts.goFullScreen = () => {
  for (const window of windows()) window.setFullScreen(true);
};
acts.shutDown = () => {
  for (const window of windows()) window.emit('session-end', newEvent());
};

export class BrowserWindow extends EventEmitter {
  private readonly contents: WebContents;
  private bounds: Rectangle;
  private visible = false;
  private minimized = false;
  private maximized = false;
  private fullScreen = false;
  private turning = false;
  private destroyed = false;

  constructor(readonly options: BrowserWindowConstructorOptions) {
    super();
    needsReady('BrowserWindow');
    const { width = 800, height = 600, x, y, webPreferences = {} } = options;
    this.bounds = { x: 0, y: 0, width, height };
    this.center();
    if (x !== undefined && y !== undefined) Object.assign(this.bounds, { x, y });
    needsWholeNumbers(this.bounds);
    this.contents = new WebContents(webPreferences, { width, height });
    this.contents.once('did-finish-load', () => setImmediate(() => this.emit('ready-to-show')));
    openWindows.add(this);
    app.emit('browser-window-created', newEvent(), this);
  }

  static fromWebContents = (contents: WebContents) => windows().find((window) => window.contents === contents) ?? null;

  get webContents(): WebContents {
    if (this.destroyed) throw new TypeError('Object has been destroyed');
    return this.contents;
  }

  /** Changes by the user or the program are told a moment later. */
  private later(...names: string[]): void {
    setImmediate(() => {
      for (const name of names) if (!this.destroyed) this.emit(name, newEvent());
    });
  }

  isDestroyed = () => this.destroyed;
  isVisible = () => this.visible;
  isMinimized = () => this.minimized;
  isMaximized = () => this.maximized;
  isFullScreen = () => this.fullScreen;
  isSnapped = () => false;
  getTitle = () => this.options.title;
  getNormalBounds = (): Rectangle => ({ ...this.bounds });
  getBounds = (): Rectangle => (this.fullScreen ? { ...SCREEN } : { ...this.bounds });
  getContentSize = () => [this.bounds.width, this.bounds.height];

  setBounds(changes: Partial<Rectangle>): void {
    needsWholeNumbers(changes);
    Object.assign(this.bounds, changes);
    this.bounds.width += rounding;
    this.bounds.height += rounding;
    this.contents.resize(this.bounds);
    this.later('resize', 'move');
  }

  center(): void {
    const { width, height } = this.bounds;
    this.bounds.x = Math.round((SCREEN.width - width) / 2);
    this.bounds.y = Math.round((SCREEN.height - height) / 2);
  }

  show(): void {
    if (this.visible) return;
    this.visible = true;
    this.later('show');
  }

  showInactive = () => this.show();

  hide(): void {
    if (!this.visible) return;
    // macOS would keep the full screen, with nothing in it.
    const leavesScreen = platform === 'darwin' && this.fullScreen;
    note(leavesScreen ? 'leave a black screen' : 'hide')(this.getTitle());
    this.visible = false;
    this.later('hide');
  }

  setFullScreen(on: boolean): void {
    this.turning = true;
    setTimeout(() => {
      this.fullScreen = on;
      this.turning = false;
      this.later(on ? 'enter-full-screen' : 'leave-full-screen', 'resize');
    }, 100);
  }

  minimize(): void {
    this.minimized = true;
    this.later('minimize');
  }

  restore(): void {
    this.minimized = false;
    this.later('restore');
  }

  maximize(): void {
    this.maximized = true;
    this.later('maximize');
  }

  unmaximize(): void {
    this.maximized = false;
    this.later('unmaximize');
  }

  setVisibleOnAllWorkspaces(_on: boolean, options: VisibleOnAllWorkspacesOptions = {}): void {
    // A program whose windows stand above full screens is taken out of the dock.
    if (app.dock && options.visibleOnFullScreen && !options.skipTransformProcessType) app.dock.hide();
  }

  setTitle(title: string): void {
    this.options.title = title;
  }

  setMinimumSize(): void {}
  setMaximumSize(): void {}
  setAlwaysOnTop(): void {}
  setIgnoreMouseEvents(): void {}
  setIcon(): void {}
  focus(): void {}

  close(): void {
    if (this.destroyed || !asks(this, 'close')) return;
    this.destroy();
  }

  destroy(): void {
    if (this.destroyed) return;
    if (platform === 'darwin' && this.turning) console.log('An empty window stays');
    this.destroyed = true;
    openWindows.delete(this);
    this.contents.destroy();
    this.emit('closed');
    if (openWindows.size === 0) app.emit('window-all-closed');
  }
}
