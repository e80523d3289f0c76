import { app, BrowserWindow, type WebContents } from 'electron';
import type { ShellPage, WindowOptions } from '../contract';
import { pageEvents } from '../events';
import { textMenu } from '../textMenu';
import { buildMenu } from './menu';
import { isProgramPage, programPage } from './pages';
import { blockDevShortcuts } from './shortcuts';
import { channels } from './wire';

/** A document without scripts is its own address. */
const DOCUMENT = 'data:text/html;charset=utf-8,';
const documentAddress = (html: string): string => DOCUMENT + encodeURIComponent(html);
const isDocument = (address: string): boolean => address.startsWith(DOCUMENT);

export function createPage(contents: WebContents, content: WindowOptions['content']): ShellPage {
  const { id } = contents;
  const isOwn = 'html' in content ? isDocument : isProgramPage;
  let hasDocument = false;
  let crashed = false;
  let destroyed = false;
  let hung = false;
  /** A hung page's process was ended for its reload, not by accident. */
  let reviving = false;
  let loading: NodeJS.Immediate | undefined;
  const isGone = () => destroyed || contents.isDestroyed();
  const { tell: on, hear } = pageEvents();

  if (app.isPackaged) blockDevShortcuts(contents);
  contents.on('did-start-navigation', ({ url, isMainFrame, isSameDocument }) => {
    // A navigation that is about to be refused begins too.
    if (!isMainFrame || isSameDocument || !isOwn(url)) return;
    crashed = false;
    on.loading.call();
  });
  contents.on('did-navigate', () => {
    hasDocument = true;
  });
  contents.on('will-frame-navigate', (event) => {
    if (isOwn(event.url)) return;
    event.preventDefault();
    on.leave.call(event.url, 'navigate');
  });
  contents.setWindowOpenHandler(({ url }) => {
    on.leave.call(url, 'open');
    return { action: 'deny' };
  });
  contents.on('dom-ready', () => {
    contents.setVisualZoomLevelLimits(1, 1).catch(() => {});
    on.documentReady.call();
  });
  contents.on('did-finish-load', on.loaded.call);
  contents.on('did-fail-load', (_event, code, description, _address, isMainFrame) => {
    if (isMainFrame) on.loadFailed.call(code, description);
  });
  contents.on('render-process-gone', (_event, { reason, exitCode }) => {
    hung = false;
    hasDocument = false;
    if (reviving) {
      reviving = false;
      return;
    }
    crashed = true;
    // The answer to this is often a reload, which has to wait until the engine has buried the old process.
    setImmediate(() => on.gone.call({ reason, exitCode }));
  });
  contents.on('context-menu', (_event, { editFlags, dictionarySuggestions, frame, menuSourceType, x, y }) => {
    const { canCut: cut, canCopy: copy, canPaste: paste } = editFlags;
    const items = textMenu({ cut, copy, paste }, dictionarySuggestions, (word) => contents.replaceMisspelling(word));
    const window = BrowserWindow.fromWebContents(contents) ?? undefined;
    buildMenu(items).popup({ window, frame: frame ?? undefined, sourceType: menuSourceType, x, y });
  });
  contents.on('destroyed', () => {
    destroyed = true;
    on.destroyed.call();
  });
  contents.on('unresponsive', () => {
    hung = true;
    on.unresponsive.call();
  });
  contents.on('responsive', () => {
    hung = false;
    on.responsive.call();
  });

  /** The opener of a window listens to its page only after that. */
  function loadSoon(address: string) {
    clearImmediate(loading);
    loading = setImmediate(() => {
      if (!isGone()) void contents.loadURL(address);
    });
  }
  loadSoon('html' in content ? documentAddress(content.html) : programPage(content.query));

  return {
    id,
    get crashed() {
      return crashed;
    },
    get destroyed() {
      return isGone();
    },
    send(channel, ...args) {
      if (isGone() || !hasDocument) return false;
      try {
        contents.send(channels.event, channel, ...args);
        return true;
      } catch {
        // between two documents there is nobody to tell
        return false;
      }
    },
    reload() {
      if (isGone()) return;
      crashed = false;
      if (hung) {
        reviving = true;
        contents.forcefullyCrashRenderer();
      }
      contents.reload();
    },
    load: (html) => loadSoon(documentAddress(html)),
    async capture() {
      const picture = await contents.capturePage();
      // A fine display draws several points where the page counts one.
      const [width, height] = BrowserWindow.fromWebContents(contents)?.getContentSize() ?? [];
      return picture.resize({ width, height }).toPNG();
    },
    ...hear,
  };
}
