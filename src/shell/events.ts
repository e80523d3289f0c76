import { listeners } from '../lib/listeners';
import type { ProcessEnd } from './contract';

/** The events that a host has to tell of a page, and the contract's functions that listen to it. */
export function pageEvents() {
  const tell = {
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
  const hear = {
    onLoading: tell.loading.add,
    onDocumentReady: tell.documentReady.add,
    onLoaded: tell.loaded.add,
    onLoadFailed: tell.loadFailed.add,
    onGone: tell.gone.add,
    onDestroyed: tell.destroyed.add,
    onUnresponsive: tell.unresponsive.add,
    onResponsive: tell.responsive.add,
    onLeave: tell.leave.add,
  };
  return { tell, hear };
}

/** The same of a window's place and state. */
export function frameEvents() {
  const tell = {
    show: listeners(),
    hide: listeners(),
    minimize: listeners(),
    restore: listeners(),
    maximize: listeners(),
    unmaximize: listeners(),
    bounds: listeners(),
    userResize: listeners(),
  };
  const hear = {
    onShow: tell.show.add,
    onHide: tell.hide.add,
    onMinimize: tell.minimize.add,
    onRestore: tell.restore.add,
    onMaximize: tell.maximize.add,
    onUnmaximize: tell.unmaximize.add,
    onBounds: tell.bounds.add,
    onUserResize: tell.userResize.add,
  };
  return { tell, hear };
}

/** The same of a window's life. */
export function lifeEvents() {
  const tell = {
    readyToShow: listeners(),
    close: listeners<[{ keep(): void }]>(),
    closed: listeners(),
  };
  return { tell, hear: { onReadyToShow: tell.readyToShow.add, onClose: tell.close.add, onClosed: tell.closed.add } };
}
