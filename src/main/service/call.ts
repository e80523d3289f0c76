import type { System } from '../../shell/contract';
import type { Gate } from '../compat/gate';
import type { CallService, ServiceCall, Session } from './contract';
import type { RateLimits } from './rateLimits';
import type { Reachability } from './reachability';
import { readRefusal } from './refusal';

interface Parts {
  /** The service's base address, without a slash at its end. */
  apiBase(): string;
  session: Session;
  rateLimits: Pick<RateLimits, 'rateBlocked' | 'noteRateLimited' | 'trackRequest'>;
  reachability: Pick<Reachability, 'causeOf' | 'reportStatus' | 'reportUnreachable'>;
  gate: Gate;
  fetch: System['fetch'];
}

export function createCallService({ apiBase, session, rateLimits, reachability, gate, fetch }: Parts): CallService {
  return async (call) => {
    const { as = 'account', path, cooldown } = call;
    const method = call.method ?? (call.body ? 'POST' : 'GET');
    const token = typeof as === 'object' ? as.token : as === 'nobody' ? null : session.authToken();
    if (as === 'account' && !token) return { kind: 'signed-out' };
    if (cooldown && rateLimits.rateBlocked(cooldown)) return { kind: 'cooling-down' };
    const refusal = gate.refusal(method, path);
    if (refusal) return { kind: 'answer', ok: false, status: 426, body: refusal, headers: new Headers() };

    rateLimits.trackRequest(call.label ?? path);
    const patience = call.download ? whileItFlows(call.timeoutMs) : { signal: AbortSignal.timeout(call.timeoutMs) };
    const { signal } = patience;
    const download: ServiceCall['download'] =
      call.download &&
      ((...progress) => {
        patience.renew?.();
        call.download?.(...progress);
      });
    let response: Response | null = null;
    try {
      response = await fetch(apiBase() + path, {
        method,
        headers: headersOf(call, token, gate.headers),
        body: call.body && !(call.body instanceof FormData) ? JSON.stringify(call.body) : call.body,
        signal,
      });
      const { ok, status, headers } = response;
      const body =
        ok && download && !isPage(headers) ? await readPieces(response, download) : await readAnswer(response);
      if (!call.aside) reachability.reportStatus(status);
      gate.observe({ status, headers, body });
      if (status === 429 && cooldown && !readRefusal(body).reason) rateLimits.noteRateLimited(headers, cooldown);
      return { kind: 'answer', ok, status, body, headers };
    } catch (error) {
      const why = call.aside ? reachability.causeOf(error) : reachability.reportUnreachable(error);
      return {
        kind: 'no-answer',
        why: signal.aborted ? 'timeout' : why,
        sent: response !== null || !neverLeft(error),
        status: response?.status ?? null,
        error,
      };
    } finally {
      patience.end?.();
    }
  };
}

interface Patience {
  signal: AbortSignal;
  renew?(): void;
  end?(): void;
}

/** Waits as long as something comes. */
function whileItFlows(pauseMs: number): Patience {
  const stalled = new AbortController();
  const timer = setTimeout(() => stalled.abort(), pauseMs);
  return { signal: stalled.signal, renew: () => timer.refresh(), end: () => clearTimeout(timer) };
}

function headersOf({ body, headers, download }: ServiceCall, token: string | null, client: Gate['headers']): Headers {
  // In place of a file, too, a refusal is JSON.
  const all = new Headers({ accept: download ? 'application/json, */*' : 'application/json' });
  // A form names its own type, with the mark between its parts.
  if (body && !(body instanceof FormData)) all.set('content-type', 'application/json');
  if (token) all.set('authorization', `Bearer ${token}`);
  for (const [name, value] of Object.entries({ ...headers, ...client })) all.set(name, value);
  return all;
}

const isPage = (headers: Headers): boolean => headers.get('content-type')?.startsWith('text/html') ?? false;

/**
 * What the answer says as JSON; undefined when a success says nothing. Only who was asked can refuse or do something: this
 * fails when somebody in between has answered, such as a firewall or the log-in page of a network. Anybody on the way may
 * be out of order, ask for a pause, or find it too long.
 */
export async function readAnswer(response: Response): Promise<unknown> {
  const { ok, status } = response;
  const text = await response.text();
  if (ok && !text) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    if (status === 413 || status === 429 || status >= 500) return undefined;
    throw new Error(`network error: a page with status ${status} came in place of an answer`);
  }
}

async function readPieces({ body, headers }: Response, onPiece: (received: number, total: number) => void) {
  const total = Number(headers.get('content-length')) || 0;
  const pieces: Uint8Array[] = [];
  let received = 0;
  const reader = body?.getReader();
  for (let next = await reader?.read(); next && !next.done; next = await reader?.read()) {
    pieces.push(next.value);
    received += next.value.length;
    onPiece(received, total);
  }
  return pieces;
}

/** How a browser engine says that it found no way to the service. */
const NO_CONNECTION =
  /\bERR_(INTERNET_DISCONNECTED|NAME_NOT_RESOLVED|CONNECTION_(REFUSED|FAILED|TIMED_OUT)|(PROXY|TUNNEL)_CONNECTION_FAILED)\b/;

/**
 * Whether a request failed while its connection was still being made. The same codes also end connections that had carried
 * it, so what failed counts too. A connection is tried at each address of a name: then there are several errors.
 */
function neverLeft(error: unknown): boolean {
  const { code, message, syscall, cause, errors } = Object(error) as Record<string, unknown>;
  if (Array.isArray(errors)) return errors.length > 0 && errors.every(neverLeft);
  return (
    syscall === 'connect' ||
    syscall === 'getaddrinfo' ||
    code === 'UND_ERR_CONNECT_TIMEOUT' ||
    (typeof message === 'string' && NO_CONNECTION.test(message)) ||
    (cause instanceof Error && neverLeft(cause))
  );
}
