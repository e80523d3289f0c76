import type { Unreachable } from '../../bridge/net';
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
  /**
   * Whose call it is: the account's (the default: without a token nothing is sent), anybody's with or without a token,
   * nobody's, or that of a token which is not, or no longer, the stored one.
   */
  as?: 'account' | 'anybody' | 'nobody' | { token: string };
  /**
   * Covers sending and reading the whole answer. A `download` may take as long as it flows: so long without a piece ends it.
   */
  timeoutMs: number;
  /** The cool-down that the call heeds and that a 429 starts. Account and sync calls have none. */
  cooldown?: Bucket;
  /**
   * The end of the call says nothing of whether the service can be reached, as the AI behind it may be slow or busy; or
   * nobody needs to hear of it, as sounds and pictures are mostly on the disk.
   */
  aside?: boolean;
  /** Names the call in the log of recent requests where its path says too little. */
  label?: string;
  /**
   * The answer is a file: the `body` of a success is a list of its pieces, as long files are never in one. Told of each;
   * `total` is 0 while unknown.
   */
  download?: (received: number, total: number) => void;
}

/**
 * The callers that the service limits apart: the signed-in program, and the guest's free sky, counted by
 * address and day.
 */
export type Bucket = 'api' | 'constellation-guest';

export type Outcome =
  /**
   * Any answer of the service, refusals too. `body` is what its JSON says; undefined when a success says nothing, or when the
   * service is out of order.
   */
  | { kind: 'answer'; ok: boolean; status: number; body: unknown; headers: Headers }
  /** Nobody is signed in; nothing was sent. */
  | { kind: 'signed-out' }
  /** The service asked for a pause; nothing was sent. */
  | { kind: 'cooling-down' }
  /**
   * No answer, one that broke off, or one of somebody in between: of these the `status` is known. `sent` is false only when
   * the request surely never left this device.
   */
  | { kind: 'no-answer'; why: 'timeout' | Unreachable; sent: boolean; status: number | null; error: unknown };

/** The signed-in user, as far as calls need them. */
export interface Session {
  /** The bearer token, or null when signed out. */
  authToken(): string | null;
}
