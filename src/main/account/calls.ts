import type { AccountCallResult } from '../../shared/account';
import { type Json, record, text } from '../../shared/read';
import type { CallService, ServiceCall } from '../service/contract';
import { type Refusal, readRefusal } from '../service/refusal';
import { ACCOUNT_TIMEOUT_MS } from './record';

/** How a call ended that the user waits for. */
export interface Reply {
  ok: boolean;
  /** 0 where there was no answer. */
  status: number;
  /** Why there was none. */
  silence?: Silence;
  /** The answer of a success. */
  body: Json;
  /** The reason of a refusal, or of a broken connection. */
  refusal: Refusal;
}

export type Silence = 'signedOut' | 'network' | 'timeout' | 'unknown';

/** Asks the service something that the user waits for. It never fails. */
export type Ask = (call: Omit<ServiceCall, 'timeoutMs'> & { timeoutMs?: number }) => Promise<Reply>;

const silent = (silence: Silence, message = ''): Reply => ({
  ok: false,
  status: 0,
  silence,
  body: {},
  refusal: readRefusal({ message }),
});

export const NOBODY = silent('signedOut');

export const createAsk =
  (callService: CallService): Ask =>
  async (call) => {
    const outcome = await callService({ timeoutMs: ACCOUNT_TIMEOUT_MS, ...call });
    if (outcome.kind === 'answer') {
      const { ok, status, body } = outcome;
      return { ok, status, body: ok ? record(body) : {}, refusal: readRefusal(body) };
    }
    if (outcome.kind === 'signed-out') return NOBODY;
    if (outcome.kind === 'cooling-down') return silent('unknown');
    return silent(outcome.why === 'timeout' ? 'timeout' : 'network', text(Object(outcome.error).message));
  };

interface Wording {
  /** Whose refusal is named, the first before the next; without them the first field that the service names. */
  fields?: string[];
  unanswered?: AccountCallResult['messageKey'];
}

/** A reply that is no success, as the page hears of it. */
export function refused(
  { status, silence, refusal }: Reply,
  { fields = Object.keys(refusal.fields), unanswered = 'account.error.networkShort' }: Wording = {},
): AccountCallResult {
  if (silence) return { ok: false, messageKey: silence === 'signedOut' ? 'account.error.notSignedIn' : unanswered };
  return {
    ok: false,
    message: fields.map((name) => refusal.fields[name]).find(Boolean) || refusal.message || undefined,
    rateLimited: status === 429,
    codeRefused: status === 422 && Object.hasOwn(refusal.fields, 'code'),
  };
}
