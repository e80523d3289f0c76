import { match, type Pattern, type Received, type Reply, reply, route } from '../router';

/** The service's verdict on a version of the program. */
export interface Verdict {
  status: 'ok' | 'outdated' | 'unsupported';
  updateBy?: string;
  latest?: string;
  minimum?: string;
  downloadUrl?: string;
  note?: string;
}

/** Calls that a version no longer served may still make. */
const ALWAYS: Pattern[] = [
  'GET /api/client-status',
  'POST /api/crash-reports',
  'POST /api/bug-reports',
  'DELETE /api/auth/token',
];

/** Openings, crash reports, and which versions are still served. */
export function programPaths() {
  let verdict: Verdict = { status: 'ok' };
  return {
    routes: [
      route('POST /api/telemetry/open', () => reply(204)),
      route('POST /api/crash-reports', () => reply(202, { ok: true })),
      route('GET /api/client-status', () => reply(200, verdict)),
    ],
    /** From now on every answer says this of the version that asked. */
    judge(next: Verdict) {
      verdict = next;
    },
    headers: (): Record<string, string> => ({
      'x-tovrin-client-status': verdict.status,
      ...(verdict.updateBy && { 'x-tovrin-update-by': verdict.updateBy }),
      ...(verdict.latest && { 'x-tovrin-latest': verdict.latest }),
    }),
    refusal: ({ method, path }: Received): Reply | null =>
      verdict.status === 'unsupported' &&
      path.startsWith('/api/') &&
      !ALWAYS.some((pattern) => match(pattern, method, path))
        ? reply(426, { ...verdict, error: 'client_unsupported' })
        : null,
  };
}
