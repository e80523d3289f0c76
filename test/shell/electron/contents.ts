import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { isAbsolute } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { WebPreferences } from 'electron';
import type { Page, Route } from 'playwright-core';
import { fromBrowser, openPage, toBrowser } from './browser';
import { type Kind, preloadScript, receive } from './messages';
import { acts, newEvent } from './moment';
import { answer } from './net';
import { pictureOf } from './picture';
import { args, platform } from './setting';

interface Size {
  width: number;
  height: number;
}

let lastId = 0;

/** All that the system's speller knows. */
const SPELLER: Record<string, string> = { fokus: 'focus' };

/** Runs in the page: Electron hears of a right click once no listener there has prevented its menu. */
function watchRightClicks(): void {
  const last = (event: Event) => {
    if (event.defaultPrevented) return;
    const [canCut, canCopy, canPaste] = ['cut', 'copy', 'insertText'].map((command) =>
      document.queryCommandEnabled(command),
    );
    const tell = (window as unknown as { standInMenu(flags: object, word: string): void }).standInMenu;
    tell({ canCut, canCopy, canPaste }, String(getSelection()));
  };
  addEventListener('contextmenu', () => addEventListener('contextmenu', last, { once: true }), true);
}

/** A window's page. After a crash another page of the browser takes its place. */
export class WebContents extends EventEmitter {
  readonly id = ++lastId;
  private page = this.open();
  /** The address that the program itself has asked for; everything else the page wants by itself. */
  private wanted = '';
  private url = '';
  private received = 0;
  private crashed = false;
  private destroyed = false;
  private openHandler: (details: { url: string }) => unknown = () => {};

  constructor(
    private readonly preferences: WebPreferences,
    private size: Size,
  ) {
    super();
  }

  private async open(): Promise<Page> {
    // The window's size is known only when it is made.
    await undefined;
    const { preload, javascript = true, additionalArguments = [] } = this.preferences;
    const page = await openPage(javascript, (route) => this.serve(route));
    await page.setViewportSize(this.size);
    if (preload) {
      if (!isAbsolute(preload)) throw new Error('preload needs an absolute path');
      await page.exposeFunction('standIn', (kind: Kind, channel: string, sent: unknown[]) => {
        this.received += 1;
        return receive(this, kind, channel, sent);
      });
      const process = { argv: [...args, ...additionalArguments], platform, sandboxed: true, contextIsolated: true };
      await page.addInitScript({ content: preloadScript(readFileSync(preload, 'utf8'), process) });
    }
    await page.exposeFunction('standInDoes', (name: string, ...given: never[]) => acts[name]?.(...given));
    await page.exposeFunction('standInOpens', (url: string) => void this.openHandler({ url }));
    await page.exposeFunction('standInMenu', (editFlags: object, word: string) => {
      const dictionarySuggestions = Object.keys(SPELLER).includes(word) ? [SPELLER[word]] : [];
      this.emit('context-menu', newEvent(), { editFlags, dictionarySuggestions, frame: null, x: 0, y: 0 });
    });
    await page.addInitScript(watchRightClicks);
    await page.addInitScript(() => {
      window.open = (address) => {
        const opens = (window as unknown as { standInOpens(address: string): void }).standInOpens;
        opens(new URL(String(address), location.href).href);
        return null;
      };
    });
    page.on('framenavigated', (frame) => {
      if (frame !== page.mainFrame() || frame.url() === 'about:blank') return;
      this.url = fromBrowser(frame.url());
      this.emit('did-navigate', newEvent(), this.url);
    });
    page.on('domcontentloaded', () => this.url && this.emit('dom-ready', newEvent()));
    page.on('load', () => this.url && this.emit('did-finish-load', newEvent()));
    page.on('crash', () => {
      this.crashed = true;
      this.emit('render-process-gone', newEvent(), { reason: 'crashed', exitCode: 5 });
    });
    return page;
  }

  /** Answers all that the page asks the network for. */
  private async serve(route: Route): Promise<void> {
    const request = route.request();
    const address = fromBrowser(request.url());
    if (address.endsWith('/stand-in')) {
      const [sent, channel, given] = request.postDataJSON();
      while (this.received < sent) await wait(1);
      return route.fulfill({ json: await receive(this, 'sendSync', channel, given) });
    }
    if (request.isNavigationRequest() && request.frame().parentFrame() === null && address !== this.wanted) {
      this.emit('did-start-navigation', newEvent({ url: address, isMainFrame: true, isSameDocument: false }));
      const event = newEvent({ url: address, isMainFrame: true });
      this.emit('will-frame-navigate', event);
      if (event.defaultPrevented) return route.fulfill({ status: 204 });
    }
    try {
      const response = await answer(address);
      const body = Buffer.from(await response.arrayBuffer());
      // Without a type the browser must not guess one.
      const headers = { 'content-type': '', ...Object.fromEntries(response.headers) };
      await route.fulfill({ status: response.status, headers, body });
    } catch {
      await route.abort().catch(() => {});
    }
  }

  getURL(): string {
    return this.url;
  }

  isDestroyed(): boolean {
    return this.destroyed;
  }

  async loadURL(address: string): Promise<void> {
    this.wanted = address;
    this.emit('did-start-navigation', newEvent({ url: address, isMainFrame: true, isSameDocument: false }));
    const page = await this.page;
    await page.goto(toBrowser(address)).catch((error: Error) => {
      this.emit('did-fail-load', newEvent(), -2, error.message, address, true);
    });
  }

  reload(): void {
    if (this.crashed) {
      this.crashed = false;
      const last = this.page;
      this.page = this.open();
      void last.then((page) => page.close());
    }
    void this.loadURL(this.url);
  }

  forcefullyCrashRenderer(): void {
    this.emit('render-process-gone', newEvent(), { reason: 'crashed', exitCode: 5 });
  }

  setWindowOpenHandler(handler: (details: { url: string }) => unknown): void {
    this.openHandler = handler;
  }

  /** Does what a menu item of this role does. */
  async edit(command: string): Promise<void> {
    const page = await this.page;
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command] });
  }

  replaceMisspelling(word: string): void {
    void this.page.then((page) => page.keyboard.insertText(word));
  }

  async setVisualZoomLevelLimits(): Promise<void> {}

  send(channel: string, ...payload: unknown[]): void {
    const told: [string, unknown[]] = [channel, structuredClone(payload)];
    const tell = ([name, values]: typeof told) =>
      (window as unknown as { standInHears?(name: string, values: unknown[]): void }).standInHears?.(name, values);
    void this.page.then((page) => page.evaluate(tell, told)).catch(() => {});
  }

  async capturePage() {
    return pictureOf(await (await this.page).screenshot({ omitBackground: true }));
  }

  /** Its window has another size now. */
  resize(size: Size): void {
    this.size = size;
    void this.page.then((page) => page.setViewportSize(size)).catch(() => {});
  }

  destroy(): void {
    this.destroyed = true;
    void this.page.then((page) => page.close()).catch(() => {});
    this.emit('destroyed');
  }
}
