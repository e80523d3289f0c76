import { event, notice } from './operation';

/** Whether the web service can be reached. */
export const net = {
  /** Told once, until the service answers again. */
  onServerUnreachable: event<(cause: 'offline' | 'server' | 'unknown') => void>('net:server-unreachable'),
  onServerOnline: event<() => void>('net:server-online'),
  /** Send before the user tries again, so that a failure is told anew. */
  resetGuard: notice<() => void>('net:reset-guard'),
};
