import type { Session } from './people';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** A method and a path in which `:name` stands for one segment: `POST /api/friends/:id/accept`. */
export type Pattern = `${Method} /${string}`;

type Names<P extends string> = P extends `${string}:${infer Name}/${infer Rest}`
  ? Name | Names<Rest>
  : P extends `${string}:${infer Name}`
    ? Name
    : never;

/** A request as it arrived. */
export interface Received {
  method: string;
  /** Without the query. */
  path: string;
  query: URLSearchParams;
  headers: Headers;
  /** Its JSON, the form, or undefined when there is neither. */
  body: unknown;
}

export interface Reply {
  status: number;
  /** Sent as JSON, or as it is when it is bytes. */
  body?: unknown;
  headers?: Record<string, string>;
}

/** A refusal says something, however little. */
export const reply = (
  status: number,
  body: unknown = status < 400 ? undefined : {},
  headers?: Record<string, string>,
): Reply => ({
  status,
  body,
  headers,
});

/** Refuses what was sent, field by field. */
export const invalid = (fields: Record<string, string>): Reply =>
  reply(422, {
    message: Object.values(fields)[0],
    errors: Object.fromEntries(Object.entries(fields).map(([name, said]) => [name, [said]])),
  });

/** A refusal in the service's own words. */
export const refuse = (status: number, message: string): Reply => reply(status, { message });

export const gone = (message = 'Not found.'): Reply => refuse(404, message);

/** A rate limit, or with a reason the refusal of a rule. */
export const tooMany = ({ retryAfter, reason }: { retryAfter?: number | string; reason?: string } = {}): Reply =>
  reply(
    429,
    { message: 'Too many requests.', ...(reason && { reason }) },
    {
      'x-ratelimit-limit': '60',
      'x-ratelimit-remaining': '0',
      ...(retryAfter !== undefined && { 'retry-after': String(retryAfter) }),
    },
  );

interface Caller {
  /** Whose token came along; null when none did, or one that is no longer good. */
  session: Session | null;
}

export interface Route {
  pattern: Pattern;
  answer(request: Received & Caller & { params: Record<string, string> }): Reply | Promise<Reply>;
}

/** Answers whoever asks. */
export const route = <P extends Pattern>(
  pattern: P,
  answer: (request: Received & Caller & { params: Record<Names<P>, string> }) => Reply | Promise<Reply>,
): Route => ({ pattern, answer });

/** Answers those who are signed in; everybody else gets a 401. */
export const memberRoute = <P extends Pattern>(
  pattern: P,
  answer: (request: Received & { session: Session; params: Record<Names<P>, string> }) => Reply | Promise<Reply>,
): Route =>
  route(pattern, (request) => {
    const { session } = request;
    return session ? answer({ ...request, session }) : reply(401, { message: 'Unauthenticated.' });
  });

/** The values of the pattern's names; null when the request is another. */
export function match(pattern: Pattern, method: string, path: string): Record<string, string> | null {
  const [wantedMethod, wantedPath = ''] = pattern.split(' ');
  const wanted = wantedPath.split('/');
  const given = path.replace(/\/+$/, '').split('/');
  if (wantedMethod !== method || wanted.length !== given.length) return null;
  const params: Record<string, string> = {};
  for (const [index, segment] of wanted.entries()) {
    const value = decodeURIComponent(given[index] ?? '');
    if (segment.startsWith(':')) params[segment.slice(1)] = value;
    else if (segment !== value) return null;
  }
  return params;
}
