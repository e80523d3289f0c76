import type { WindowMode } from '../shared/settings';
import { event, notice, request } from './operation';

export type PopoutView = 'pet' | 'room' | 'list';

export interface Bounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const window = {
  getMode: request<() => WindowMode>('window:get-mode'),
  setMode: request<(mode: WindowMode) => void>('window:set-mode'),
  getBounds: request<() => Bounds>('window:get-bounds'),
  move: notice<(x: number, y: number) => void>('window:move'),
  /** Only the first number counts: the wanted outer height of the companion. */
  resize: notice<(height: number, same?: number) => void>('window:resize'),
  setPopoutView: notice<(view: PopoutView) => void>('window:popout-view'),
  resetSize: request<() => void>('window:reset-size'),
  openSoundscapes: request<() => void>('window:open-soundscapes'),
  consumePendingSoundscapes: request<() => boolean>('window:consume-pending-soundscapes'),
  minimize: notice<() => void>('window:minimize'),
  maximizeToggle: notice<() => void>('window:maximize-toggle'),
  close: notice<() => void>('window:close'),
  isMaximized: request<() => boolean>('window:is-maximized'),
  onMaximizedChange: event<(maximized: boolean) => void>('window:maximized-change'),
  isShown: request<() => boolean>('window:is-shown'),
  onShownChange: event<(shown: boolean) => void>('window:shown-change'),
};

/** The bridge's own small protocols between a window and its page; pages do not see them. */
export const handshake = {
  blank: event<() => void>('window:blank'),
  unblank: event<() => void>('window:unblank'),
  blanked: notice<() => void>('window:blanked'),
  /** A page that hangs does not answer this. */
  ping: event<() => void>('window:ping'),
  pong: notice<() => void>('window:pong'),
  flushSaves: event<() => void>('window:flush-saves'),
  flushed: notice<() => void>('window:flushed'),
};
