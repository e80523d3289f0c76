/*
 * Asks the service for a code, then sends that code back to set the day on which the account ends.
 * Both calls judge the reply with `isDone` and turn anything else into a refusal through
 * `refused`. `confirm` also signs out here, but only while the session that asked is still the
 * current one.
 */
import type { DeletionCode, DeletionReason, DeletionRefusal, DeletionResult } from '../../shared/account';
import { isNumber, own, text } from '../../shared/read';
import type { MarkSession } from '../service/since';
import type { Account } from './account';
import type { Ask, Reply } from './calls';

/** Ends the account, after a code and some days of grace. */
export interface Deletion {
  requestCode(): Promise<DeletionCode>;
  confirm(code: string): Promise<DeletionResult>;
}

interface Parts {
  ask: Ask;
  account: Pick<Account, 'getAccount' | 'signOut'>;
  markSession: MarkSession;
  apiBase(): string;
}

/** Much hangs on an account, and a user who hears nothing would not know whether it ends. */
const CONFIRM_TIMEOUT_MS = 30_000;
const CODE_MINUTES = 15;
const GRACE_DAYS = 30;

/**
 * Keyed by the code that the service sends. It is read through `own`, so that a code such as
 * `toString` finds nothing.
 */
const REFUSALS: Record<string, DeletionReason> = {
  throttled: 'throttled',
  no_verified_contact: 'noContact',
  code_wrong: 'codeWrong',
  code_used_up: 'codeUsedUp',
};

export function createDeletion({ ask, account, markSession, apiBase }: Parts): Deletion {
  function refused({ status, silence, refusal }: Reply): DeletionRefusal {
    const because = (reason: DeletionReason) => ({ ok: false as const, reason });
    // The order decides: silence, then the telling statuses, then the named code, and the bare 429
    // after that. So a 429 with `code_wrong` is a wrong code, while a 404 with it is
    // `unavailable`.
    if (silence) return because(silence);
    if (status === 404 || status === 405) {
      return { ...because('unavailable'), websiteUrl: `${apiBase()}/dashboard/settings?tab=security` };
    }
    if (status === 401) return because('signedOut');
    // A success that does not say what it did is none, whatever else it says.
    if (status === 200) return because('server');
    const named = own(REFUSALS, refusal.code);
    if (named) return { ...because(named), message: refusal.message.trim() ? refusal.message : undefined };
    if (status === 429) return because('throttled');
    return because(status >= 500 ? 'server' : 'unknown');
  }
  const isDone = ({ status, body }: Reply) => status === 200 && body.ok === true;

  return {
    async requestCode() {
      const reply = await ask({ path: '/api/account/delete/code', body: {} });
      if (!isDone(reply)) return refused(reply);
      const { channel, expiresInMinutes } = reply.body;
      return {
        ok: true,
        channel: channel === 'phone' ? 'phone' : 'email',
        expiresInMinutes: positive(expiresInMinutes, CODE_MINUTES),
      };
    },
    async confirm(code) {
      // Taken before the request leaves, since the user may change during the wait, which can last
      // 30 seconds.
      const since = markSession();
      const reply = await ask({ path: '/api/account/delete', body: { code }, timeoutMs: CONFIRM_TIMEOUT_MS });
      const scheduledFor = text(reply.body.scheduledFor);
      // An unreadable date on an otherwise good reply also goes to `refused`, where its status 200
      // gives `server`.
      if (!isDone(reply) || Number.isNaN(Date.parse(scheduledFor))) {
        return { ...refused(reply), account: account.getAccount() };
      }
      // A user who has signed in meanwhile stays.
      const view = since.sameToken() ? account.signOut() : account.getAccount();
      return { ok: true, scheduledFor, graceDays: positive(reply.body.graceDays, GRACE_DAYS), account: view };
    },
  };
}

/**
 * Zero, negative and non-numeric values all take the fallback: -1 days of grace become 30.
 */
const positive = (value: unknown, otherwise: number): number => (isNumber(value) && value > 0 ? value : otherwise);
