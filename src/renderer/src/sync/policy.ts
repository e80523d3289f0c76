import type { SentPush } from '../../../shared/pending';
import type { PullResult, PushResult } from '../../../shared/sync';
import { retryDelayMs } from './retryDelay';

/** When the service is asked, and when it is left alone. */

/** After that, what other devices have done may have been missed. */
const WAKE_FRESH_MS = 30_000;

const PUSH_REFUSED_STEPS_MS = [30_000, 60_000, 2 * 60_000, 5 * 60_000, 10 * 60_000, 15 * 60_000];
const PUSH_REFUSED_CAP_MS = 15 * 60_000;

/**
 * The failure of a push that did not arrive. A network that fails blocks nothing: the next edit tries at once. A push
 * that the service refuses is not repeated until `dueAt`.
 */
export interface PushFailure {
  kind: 'network' | 'refused';
  /** 0 for the first of several that follow each other. */
  attempt: number;
  dueAt: number;
}

/** Undefined when nothing was sent. */
export function pushFailureKind(failure: PushResult['failure']): PushFailure['kind'] | undefined {
  if (!failure) return undefined;
  return failure === 'offline' || failure === 'timeout' ? 'network' : 'refused';
}

function pushRetryDelayMs(kind: PushFailure['kind'], attempt: number, retryAfterMs = 0): number {
  if (kind === 'network') return retryDelayMs(attempt);
  const step = PUSH_REFUSED_STEPS_MS[Math.min(attempt, PUSH_REFUSED_STEPS_MS.length - 1)] as number;
  return Math.min(Math.max(step, retryAfterMs), PUSH_REFUSED_CAP_MS);
}

export function nextPushFailure(
  before: PushFailure | null,
  kind: PushFailure['kind'],
  now: number,
  retryAfterMs?: number,
): PushFailure {
  const attempt = before ? before.attempt + 1 : 0;
  return { kind, attempt, dueAt: now + pushRetryDelayMs(kind, attempt, retryAfterMs) };
}

export const pushRetryDue = (failure: PushFailure | null, now: number): boolean =>
  failure !== null && now >= failure.dueAt;

export const pushHeld = (failure: PushFailure | null, now: number): boolean =>
  failure?.kind === 'refused' && now < failure.dueAt;

export type PullKind = 'refused' | 'signed-out' | 'failed' | 'data' | 'purged' | 'empty';

/** A document that this version cannot read is a failure: this device's must not replace it. */
export function classifyPull(pull: PullResult, readable: boolean): PullKind {
  if (pull.scopeMismatch) return 'refused';
  if (!pull.signedIn) return 'signed-out';
  if (!pull.ok) return 'failed';
  if (pull.payload !== null) return readable ? 'data' : 'failed';
  return pull.purgedAt ? 'purged' : 'empty';
}

/** The last edit that has reached the service with pushes whose answers have not come. */
export const landedSeq = (pushes: readonly SentPush[], applied: readonly string[] = []): number =>
  Math.max(0, ...pushes.filter(({ id }) => applied.includes(id)).map(({ seq }) => seq));

/** When the service was last asked, in milliseconds; 0 for never. */
export interface PullTimes {
  good: number;
  failed: number;
}

export const wakeNeedsPull = ({ good, failed }: PullTimes, pushDue: boolean, now: number): boolean =>
  pushDue || good === 0 || failed > good || now - good >= WAKE_FRESH_MS;
