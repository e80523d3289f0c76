import { area, request } from './operation';

/**
 * Focusing with a stranger, with an account or as a guest: `join` decides which, and what follows keeps to it. Answers are
 * the service's. Failures are those of `friends`; at the limits for guests their text holds
 * `STRANGER_LIMIT::<reason>::<seconds>`.
 */
export const stranger = area('stranger', {
  join: request<(minutes: number) => unknown>,
  poll: request<() => unknown>,
  leaveQueue: request<() => unknown>,
  /** `token` names the session, here and below. */
  sync: request<(token: string, leave?: boolean) => unknown>,
  extend: request<(token: string, minutes: number, requestId?: string) => unknown>,
  replacement: request<(token: string, wants: boolean, endHold?: boolean) => unknown>,
  /** The two never meet again, unless `neverAgain` is false. */
  report: request<(token: string, neverAgain?: boolean) => unknown>,
});
