import { event, notice, request } from './operation';

/** The service's verdict on this version of the program, and how far the update that it asks for has come. */
export interface ClientCompatView {
  /** "outdated": still served, but to be updated. "unsupported": no longer served. */
  status: 'ok' | 'outdated' | 'unsupported';
  updateBy: string | null;
  latest: string | null;
  minimum: string | null;
  downloadUrl: string;
  note: string | null;
  /**
   * The state that the dialog of an unsupported version shows; "waiting" while a focus that was there first still runs.
   */
  phase: 'none' | 'waiting' | 'downloading' | 'ready' | 'failed';
  download: 'idle' | 'downloading' | 'ready' | 'failed';
  percent: number | null;
}

export const clientCompat = {
  get: request<() => ClientCompatView>('client-compat:get'),
  onChange: event<(view: ClientCompatView) => void>('client-compat:changed'),
  retry: notice<() => void>('client-compat:retry'),
  install: notice<() => void>('client-compat:install'),
  updateNow: notice<() => void>('client-compat:update-now'),
  openDownload: notice<() => void>('client-compat:open-download'),
};
