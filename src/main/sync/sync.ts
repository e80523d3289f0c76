import type { sync as area } from '../../bridge/sync';
import { accountIdentity } from '../../shared/account';
import { finite, isNumber, isRecord, type Json, record, text, texts } from '../../shared/read';
import type { PullResult, PushMeta, PushResult, SyncTrouble } from '../../shared/sync';
import type { Account } from '../account/account';
import type { HandlersOf } from '../bridge/serve';
import type { Ledger } from '../day/ledger';
import type { DeviceId } from '../device';
import type { FocusCap } from '../progression/focusCap';
import type { Progression } from '../progression/progression';
import type { CallService, Outcome, ServiceCall } from '../service/contract';
import type { Service } from '../service/service';
import type { MarkSession } from '../service/since';
import { travelMs } from '../service/slowLine';
import type { DataScope } from '../storage/scope';
import { createPast, type PastParts } from './past';

interface Parts extends PastParts {
  callService: CallService;
  markSession: MarkSession;
  invalidateCache: Service['invalidateCache'];
  account: Pick<Account, 'getAccount'>;
  scope: Pick<DataScope, 'onScopeChange' | 'scopeMatches' | 'writesSuspended'>;
  ledger: Pick<Ledger, 'load' | 'updateLater'>;
  deviceId: DeviceId;
  progression: Pick<Progression, 'getRaw' | 'noteServerEnergy'>;
  cap: Pick<FocusCap, 'noteServerFocusCap'>;
}

/** So long the service may take to answer, beside the time that long documents need on their way. */
const ANSWER_MS = 12_000;

/**
 * Carries the documents of an account to the service and back. Pages build, merge and apply them. A call never mixes two
 * accounts: it leaves only while the documents in use are those of the account, and its answer settles the ledger of the
 * place that it left from.
 */
export function createSync(parts: Parts): HandlersOf<typeof area> {
  const { callService, markSession, account, scope, ledger, deviceId, progression, cap } = parts;
  const past = createPast(parts);

  function isInPlace(): boolean {
    const { email, id } = account.getAccount();
    return scope.scopeMatches(accountIdentity(email, id), true) && !scope.writesSuspended();
  }
  const isConfirmed = (): boolean => account.getAccount().emailConfirmed;

  const call = (what: 'pull' | 'push', more: Partial<ServiceCall>) =>
    callService({
      path: '/api/sync',
      headers: { accept: 'application/json', 'x-tovrin-device': deviceId() },
      timeoutMs: ANSWER_MS,
      label: `/api/sync (${what})`,
      ...more,
    });

  async function pull(early: boolean): Promise<PullResult> {
    const nothing: PullResult = { signedIn: true, ok: false, payload: null, version: 0, purgedAt: null };
    const since = markSession();
    if (since.token === null) return { ...nothing, signedIn: false };
    const confirmed = isConfirmed();
    if (!isInPlace() || !(confirmed || early)) return { ...nothing, scopeMismatch: true };

    // In pieces, as nobody knows how long it takes on a slow line.
    const outcome = await call('pull', { download() {} });
    const answer = answerIn(outcome, jsonOf);
    const payload = answer?.payload ?? null;
    if (!answer || (payload !== null && typeof payload !== 'string')) return { ...nothing, ...troubleOf(outcome) };
    if (since.sameToken() && isConfirmed()) {
      const { idlePerMin, busySince } = record(answer.energy);
      progression.noteServerEnergy(idlePerMin, busySince);
      cap.noteServerFocusCap(record(answer.focus).maxBlockMinutes);
    }
    if (!since.sameUser()) return { ...nothing, scopeMismatch: true };
    const { purged_at, applied_push_ids } = answer;
    const version = finite(answer.version, 0);
    const at = outcome.kind === 'answer' ? Date.parse(outcome.headers.get('date') ?? '') : Number.NaN;
    return {
      signedIn: true,
      ok: true,
      payload: past.take(version, payload),
      version,
      purgedAt: purged_at ?? null,
      ...(!confirmed && { unconfirmed: true }),
      ...(isNumber(at) && { at }),
      ...(Array.isArray(applied_push_ids) && { appliedPushIds: texts(applied_push_ids) }),
    };
  }

  async function push(joined: string, base: number, { pushId, seq, dates }: Required<PushMeta>): Promise<PushResult> {
    const refused: PushResult = { ok: false, conflict: false, version: base };
    if (markSession().token === null || !isInPlace() || !isConfirmed()) return refused;
    const settle = ledger.updateLater();
    /** It changed nothing at the service. */
    const forget = () => settle({ pushes: { remove: [pushId] } });

    const whole = past.complete(base, joined, dates);
    if (!whole) {
      forget();
      return { ...refused, conflict: true };
    }
    const body = { payload: whole.text, base_version: base, push_id: pushId || undefined };
    const timeoutMs = ANSWER_MS + travelMs(Buffer.byteLength(whole.text));
    const outcome = await call('push', { method: 'PUT', body, timeoutMs });
    if (outcome.kind === 'answer' && outcome.status === 409) {
      forget();
      return { ok: false, conflict: true, version: finite(record(outcome.body).version, base) };
    }
    const answer = answerIn(outcome);
    if (!answer) {
      if (outcome.kind === 'no-answer' && !outcome.sent) forget();
      return { ...refused, ...troubleOf(outcome) };
    }
    if (seq > 0) settle({ edits: { clearUpTo: seq } });
    else forget();
    parts.invalidateCache(['skies:']);
    const version = finite(answer.version, base + 1);
    whole.landed(version);
    return { ok: true, conflict: false, version };
  }

  return {
    pull: ([options]) => pull(record(options).early === true),
    compare: ([version, listed]) => past.compare(finite(version, 0), texts(listed)),
    async push([payload, baseVersion, meta]) {
      const base = finite(baseVersion, 0);
      if (typeof payload !== 'string') return { ok: false, conflict: false, version: base };
      const { pushId, seq, dates } = record(meta);
      return push(payload, base, { pushId: text(pushId), seq: finite(seq, 0), dates: texts(dates) });
    },
  };
}

/** The answer of a success; null when there is none, or none of its kind. */
function answerIn(outcome: Outcome, read = (body: unknown) => body): Json | null {
  const answer = outcome.kind === 'answer' && outcome.ok && read(outcome.body);
  return isRecord(answer) ? answer : null;
}

/** What the pieces of an answer say together. */
function jsonOf(pieces: unknown): unknown {
  try {
    return JSON.parse(Buffer.concat(pieces as Uint8Array[]).toString());
  } catch {
    return undefined;
  }
}

/** The trouble with a call that brought no answer, or none that could be understood. */
function troubleOf(outcome: Outcome): SyncTrouble {
  if (outcome.kind === 'no-answer') {
    if (outcome.why === 'timeout') return { failure: 'timeout' };
    return { failure: outcome.status === null ? 'offline' : 'bad-response' };
  }
  // Nothing was sent.
  if (outcome.kind !== 'answer') return {};
  const { ok, status, headers } = outcome;
  if (ok) return { failure: 'bad-response' };
  if (status === 401) return { failure: 'unauthorized' };
  if (status === 403) return { failure: 'forbidden' };
  if (status === 429) return { failure: 'rate-limited', retryAfterMs: retryAfterMs(headers) };
  return { failure: status >= 500 ? 'server' : 'http' };
}

/** A number of seconds, or the date at which the wait is over. */
function retryAfterMs(headers: Headers): number | undefined {
  const wait = headers.get('retry-after')?.trim();
  if (!wait) return undefined;
  const seconds = Number(wait);
  if (isNumber(seconds) && seconds >= 0) return Math.round(seconds * 1000);
  // Every date of the web names this zone. Of another text the parser would make a date too.
  const until = wait.endsWith('GMT') ? Date.parse(wait) : Number.NaN;
  return isNumber(until) ? Math.max(0, until - Date.now()) : undefined;
}
