import type { WebContents } from 'electron';
import { listeners } from '../../lib/listeners';
import type { ProcessEnd, ShellPage } from '../contract';
import { channels } from './wire';

const DOCUMENT = 'data:text/html;charset=utf-8,';

/** A document without scripts is its own address. */
export const documentAddress = (html: string): string => DOCUMENT + encodeURIComponent(html);
export const isDocument = (address: string): boolean => address.startsWith(DOCUMENT);

/** `isOwn` tells the addresses that the page may load. */
export function createPage(contents: WebContents, isOwn: (address: string) => boolean): ShellPage {
  const { id } = contents;
  let crashed = false;
  let destroyed = false;
  const on = {
    loading: listeners(),
    documentReady: listeners(),
    loaded: listeners(),
    loadFailed: listeners<[number, string]>(),
    gone: listeners<[ProcessEnd]>(),
    destroyed: listeners(),
    unresponsive: listeners(),
    responsive: listeners(),
    leave: listeners<[string, 'navigate' | 'open']>(),
  };

  contents.on('did-start-navigation', ({ url, isMainFrame, isSameDocument }) => {
    // A navigation that is about to be refused begins too.
    if (!isMainFrame || isSameDocument || !isOwn(url)) return;
    crashed = false;
    on.loading.call();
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
    crashed = true;
    // The answer to this is often a reload, which has to wait until the engine has buried the old process.
    setImmediate(() => on.gone.call({ reason, exitCode }));
  });
  contents.on('destroyed', () => {
    destroyed = true;
    on.destroyed.call();
  });
  contents.on('unresponsive', on.unresponsive.call);
  contents.on('responsive', on.responsive.call);

  return {
    id,
    get crashed() {
      return crashed;
    },
    get destroyed() {
      return destroyed;
    },
    send(channel, ...args) {
      if (destroyed || crashed) return false;
      try {
        contents.send(channels.event, channel, ...args);
        return true;
      } catch {
        // between two documents there is nobody to tell
        return false;
      }
    },
    reload() {
      if (!destroyed) contents.reload();
    },
    load(html) {
      if (!destroyed) void contents.loadURL(documentAddress(html));
    },
    capture: async () => (await contents.capturePage()).toPNG(),
    onLoading: on.loading.add,
    onDocumentReady: on.documentReady.add,
    onLoaded: on.loaded.add,
    onLoadFailed: on.loadFailed.add,
    onGone: on.gone.add,
    onDestroyed: on.destroyed.add,
    onUnresponsive: on.unresponsive.add,
    onResponsive: on.responsive.add,
    onLeave: on.leave.add,
  };
}
