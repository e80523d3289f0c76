import type { Json } from '../../shared/read';

/**
 * Every call of the core to the product's web service goes through one function. It knows the address, the account's
 * token, the client header, the time-out, the cool-down after "too many requests", whether the service can be reached,
 * and what the answer says of this version of the program. A caller states only path and body, and reads the outcome.
 * It never throws.
 */
export type CallService = (call: ServiceCall) => Promise<Outcome>;

export interface ServiceCall {
  /** GET without a body, else POST. */
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** From `/api/…` on; whatever a page or a file had a say in is percent-encoded by the caller. */
  path: string;
  /** Sent as JSON, or as it is when it is a form. */
  body?: Json | FormData;
  headers?: Record<string, string>;
  /** Whose call it is: the account's (the default: without a token nothing is sent), anybody's with or without a token, or nobody's. */
  as?: 'account' | 'anybody' | 'nobody';
  /** Covers sending and reading the whole answer. */
  timeoutMs: number;
  /** The cool-down that the call heeds and that a 429 starts. Account and sync calls have none. */
  cooldown?: 'api' | 'constellation-guest';
}

export type Outcome =
  /** Any answer, refusals too. `body` is what its JSON says, an empty record when it has none. */
  | { kind: 'answer'; ok: boolean; status: number; body: unknown; headers: Headers }
  /** Nobody is signed in; nothing was sent. */
  | { kind: 'signed-out' }
  /** The service asked for a pause; nothing was sent. */
  | { kind: 'cooling-down' }
  /** No answer, or only part of one. `sent` is false only when the request surely never left this device. */
  | { kind: 'no-answer'; why: 'timeout' | 'offline' | 'server' | 'unknown'; sent: boolean; error: unknown };

/** Who is signed in, as far as calls need it. */
export interface Session {
  /** The bearer token, or null when signed out. */
  authToken(): string | null;
}
