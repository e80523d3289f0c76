import { event, notice, request } from './operation';

/** Download found updates and install them at the next quit; download them and wait for the user; neither. */
export type UpdateMode = 'auto' | 'notify' | 'off';

export interface UpdateStatus {
  /** "available": found, but not downloaded. */
  state: 'idle' | 'checking' | 'available' | 'downloading' | 'downloaded' | 'none' | 'error';
  /** False where the program cannot update itself. */
  supported: boolean;
  error?: string;
  /** The update's. */
  version?: string;
  /** Whole, 0 to 100. */
  percent?: number;
  lastCheckedAt?: number;
  /** Of the last check; or that what it found could not be installed. */
  lastResult?: 'available' | 'none' | 'error' | 'not-installed';
}

export const updater = {
  getMode: request<() => UpdateMode>('updater:get-mode'),
  setMode: request<(mode: UpdateMode) => void>('updater:set-mode'),
  getStatus: request<() => UpdateStatus>('updater:get-status'),
  /** Answers when the check has ended; a download that it starts goes on. */
  check: request<() => void>('updater:check'),
  /** Quits and installs what is downloaded; a running focus is asked about first. */
  install: notice<() => void>('updater:install'),
  /** Installs what is downloaded at the next quit. */
  installOnQuit: notice<() => void>('updater:install-on-quit'),
  onStatus: event<(status: UpdateStatus) => void>('updater:status'),
};
