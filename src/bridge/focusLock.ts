import type { TimerKind } from '../shared/timer';
import { event, request } from './operation';

/** The service's own name of a focus session, passed on as it came. */
export type FocusSessionId = string | number | null;

export interface FocusClaim {
  ok: boolean;
  sessionId: FocusSessionId;
}

export interface OtherDevice {
  otherDeviceLocked: boolean;
  otherSessionId: FocusSessionId;
}

/** A user focuses on one device at a time. Signed out, refused or unreachable: the answers say no, and nothing fails. */
export const focusLock = {
  claim: request<(kind?: TimerKind) => FocusClaim>('focus-lock:claim'),
  release: request<(seconds?: number) => void>('focus-lock:release'),
  /** Where it finds that this device has lost what it holds, `onDiscarded` follows. */
  current: request<() => OtherDevice>('focus-lock:current'),
  deviceId: request<() => string>('focus-lock:device-id'),
  /** Asks the service to end another device's session; true when it will. */
  remoteCancel: request<(sessionId: FocusSessionId) => boolean>('focus-lock:remote-cancel'),
  /** Another device has ended what runs here. One that slept meanwhile has not heard it from the service. */
  onDiscarded: event<() => void>('focus-lock:discarded'),
};
