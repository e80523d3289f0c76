/*
 * Asks the service about skies and reduces each outcome to a few kinds, so that callers need not
 * know about statuses or broken bodies. Shapes are asked for with the account first and as a guest
 * only when nobody is signed in. The catalogue is the one answer kept here, and it is dropped when
 * the scope changes.
 */
import { type Day, isDay } from '../../shared/days';
import { finite, isRecord, record, text } from '../../shared/read';
import { parseShape } from '../../shared/sky/read';
import type { SkyCatalogue, SkyQuote, SkyShape, SkyStatus } from '../../shared/sky/sky';
import type { CallService, Outcome } from '../service/contract';
import type { MarkSession } from '../service/since';
import type { DataScope } from '../storage/scope';

/** The service's side of skies. Nothing here fails its caller. */
export interface SkyService {
  /** The shape of a day: the account's own, or without one that of a guest who has found so many before. */
  fetchShape(date: Day, discovered: number): Promise<ShapeAnswer>;
  /** "gone": there is nothing to be told, now or later. */
  markDiscovered(date: Day): Promise<'ok' | 'gone' | 'retry'>;
  /** Remembered for a minute, unless `force` asks anew. */
  catalogue(force: boolean): Promise<SkyCatalogue | null>;
  quote(date: unknown): Promise<SkyQuote | null>;
}

/**
 * There is no `retryAt` here: when to ask again is worked out by the pacing, from `kind`.
 */
export interface ShapeAnswer extends Omit<SkyStatus, 'retryAt'> {
  shape?: SkyShape;
  /** The service was not asked: it wants a pause. */
  held?: true;
}

const TIMEOUT_MS = 12_000;
const CATALOGUE_TTL_MS = 60_000;

export interface ServiceParts {
  callService: CallService;
  markSession: MarkSession;
  scope: Pick<DataScope, 'onScopeChange'>;
  /** The service counts the installations of guests. */
  installId(): string;
}

export function createSkyService({ callService, markSession, scope, installId }: ServiceParts): SkyService {
  let known: { catalogue: SkyCatalogue; at: number } | null = null;
  scope.onScopeChange(() => {
    known = null;
  });

  // Every failure becomes null, so a caller cannot tell a missing connection from a refusal.
  async function getJson(path: string): Promise<unknown> {
    const outcome = await callService({ path, timeoutMs: TIMEOUT_MS, cooldown: 'api' });
    return outcome.kind === 'answer' && outcome.ok ? outcome.body : null;
  }

  return {
    async fetchShape(date, discovered) {
      const account = await callService({
        path: `/api/constellation/today?date=${encodeURIComponent(date)}`,
        timeoutMs: TIMEOUT_MS,
        cooldown: 'api',
      });
      // Only "signed-out" leads on to the guest's question. An account that is offline or refused
      // gets that answer, not a guest's shape.
      if (account.kind !== 'signed-out') return shapeAnswer(account);
      const guest = await callService({
        path: `/api/constellation/free-today?date=${encodeURIComponent(date)}&discovered=${discovered}`,
        as: 'nobody',
        headers: { 'x-tovrin-install': installId(), 'x-tovrin-platform': 'desktop' },
        timeoutMs: TIMEOUT_MS,
        cooldown: 'constellation-guest',
      });
      return shapeAnswer(guest);
    },
    async markDiscovered(date) {
      const outcome = await callService({
        path: '/api/constellation/discovered',
        body: { date },
        timeoutMs: TIMEOUT_MS,
      });
      // The caller strikes the day off its list for "gone" as for "ok"; only "retry" keeps it
      // there for a later call.
      if (outcome.kind === 'signed-out') return 'gone';
      if (outcome.kind !== 'answer') return 'retry';
      if (outcome.ok) return 'ok';
      // These two statuses are final for this day. Others, such as 500, may pass.
      return outcome.status === 404 || outcome.status === 422 ? 'gone' : 'retry';
    },
    async catalogue(force) {
      // An answer 59,999 ms old is still used, one of 60,000 ms is not. A clock that was set back
      // makes the age negative, which also leads to a new question.
      const age = known ? Date.now() - known.at : -1;
      if (known && !force && age >= 0 && age < CATALOGUE_TTL_MS) return known.catalogue;
      // Marked before the wait: if the user changes meanwhile, the late answer is neither returned
      // nor remembered for the next one. A failed question leaves `known` alone, so an older
      // catalogue may still serve until its minute is over.
      const { sameUser } = markSession();
      const body = await getJson('/api/constellation/catalogue');
      if (!isRecord(body) || !sameUser()) return null;
      const { unlocked, total, discovered, endless } = body;
      const catalogue = {
        unlocked: count(unlocked),
        total: count(total),
        discovered: count(discovered),
        endless: endless === true,
      };
      known = { catalogue, at: Date.now() };
      return catalogue;
    },
    quote: async (date) =>
      isDay(date) ? readQuote(await getJson(`/api/constellation/quote?date=${encodeURIComponent(date)}`)) : null,
  };
}

/**
 * Makes a whole number from zero up: 3.7 becomes 3, -2 becomes 0, and what is no finite number
 * becomes 0.
 */
const count = (value: unknown): number => Math.max(0, Math.floor(finite(value, 0)));

function shapeAnswer(outcome: Outcome): ShapeAnswer {
  if (outcome.kind === 'no-answer') return { kind: 'offline' };
  // `held` lets the pacing keep the status it is already waiting on, instead of counting a failure
  // for a question that was never sent.
  if (outcome.kind === 'cooling-down') return { kind: 'server', held: true };
  if (outcome.kind !== 'answer') return { kind: 'server' };
  const { status, body } = outcome;
  if (status === 429) return { kind: 'rate' };
  // The pacing sets no end to this pause; it lasts until its pauses are cleared.
  if (status === 401 || status === 403) return { kind: 'auth' };
  if (status === 404) {
    const { reason } = record(body);
    // Other reasons are left out, so only these two reach the status of a day.
    return reason === 'not_ready' || reason === 'exhausted' ? { kind: 'unavailable', reason } : { kind: 'unavailable' };
  }
  // A good status with a body that is no shape counts as a failure of the service, and is asked
  // for again later.
  const shape = outcome.ok ? parseShape(body) : null;
  return shape ? { kind: 'ok', shape } : { kind: 'server' };
}

function readQuote(body: unknown): SkyQuote | null {
  const { name, quoteId, text: words, author } = record(body);
  const called = text(name).trim();
  // Without a name there is no quote at all. With a name but no words the name is still answered,
  // while id, text and author are all null.
  if (!called) return null;
  const said = text(words).trim() || null;
  return {
    name: called,
    quoteId: said === null ? null : count(quoteId),
    text: said,
    author: said && (text(author).trim() || null),
  };
}
