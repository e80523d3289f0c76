import type { Json } from '../../shared/read';
import type { ClientCompat } from './controller';
import { readStatusBody, readStatusHeaders } from './verdict';

/** Stands before every call to the service, which may no longer serve this version. */
export interface Gate {
  /** Goes with every request: the program's name and version. */
  readonly headers: Readonly<Record<string, string>>;
  /** The body of the refusal that takes the place of a request which this version may no longer send. */
  refusal(method: string, path: string): Json | null;
  /** Reads in an answer what the service says of this version. */
  observe(answer: { status: number; headers: Headers; body: unknown }): void;
}

const CLIENT_NAME = 'tovrin-desktop';

export function clientHeaders(version: string): Record<string, string> {
  const trimmed = version.trim();
  return { 'x-tovrin-client': trimmed ? `${CLIENT_NAME}/${trimmed}` : CLIENT_NAME };
}

/** Calls that a version no longer served may still make: to get an update, to report a fault, and to be forgotten. */
const ALWAYS = ['GET /api/client-status', 'POST /api/crash-reports', 'POST /api/bug-reports', 'DELETE /api/auth/token'];

interface Parts {
  version: string;
  compat: Pick<ClientCompat, 'get' | 'blocked' | 'report'>;
}

export const createGate = ({ version, compat }: Parts): Gate => ({
  headers: clientHeaders(version),
  refusal(method, path) {
    if (!compat.blocked() || ALWAYS.includes(`${method} ${path.replace(/\/*(\?.*)?$/s, '')}`)) return null;
    const { minimum, latest, downloadUrl, note } = compat.get();
    return { minimum, latest, downloadUrl, note, error: 'client_unsupported' };
  },
  observe({ status, headers, body }) {
    const verdict = status === 426 ? readStatusBody(body, status) : readStatusHeaders(headers);
    if (verdict) compat.report(verdict);
  },
});
