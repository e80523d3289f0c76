import { area, request } from './operation';

/**
 * The access that a page needs to hear of news at once. Null when signed out, refused or without an answer; neither
 * fails.
 */
export const realtime = area('realtime', {
  config: request<() => unknown>,
  authChannel: request<(socketId: string, channel: string) => unknown>,
});
