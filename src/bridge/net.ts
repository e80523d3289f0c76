import { event, notice, request } from './operation';

/** This machine has no network, the service's machine refused or failed, or nobody knows. */
export type Unreachable = 'offline' | 'server' | 'unknown';

/** Whether the web service can be reached. */
export const net = {
  /** Why it cannot; null while it can. For a page that came after it was told. */
  unreachable: request<() => Unreachable | null>('net:unreachable'),
  /** Told once, until the service answers again. */
  onServerUnreachable: event<(cause: Unreachable) => void>('net:server-unreachable'),
  onServerOnline: event<() => void>('net:server-online'),
  /** Send before the user tries again, so that a failure is told anew. */
  resetGuard: notice<() => void>('net:reset-guard'),
};
