import type { BuildFacts } from '../../shell/contract';
import { clientHeaders } from '../compat/gate';
import type { Settings } from '../settings';
import type { HangWatch } from '../startup/hangWatch';
import { CRASH_REPORTS, crashBody, mayReport } from './reporter';

interface Parts {
  hangWatch: Pick<HangWatch, 'allowReport'>;
  build: BuildFacts;
  settings: Pick<Settings, 'getSettings' | 'isFound'>;
  apiBase(): string;
}

/**
 * Hands the hang watch the report that this thread cannot send while it hangs, or takes it back. Call again when the user
 * has decided anew.
 */
export function prepareHangReport({ hangWatch, build, settings, apiBase }: Parts): void {
  if (!mayReport({ build, settings })) {
    hangWatch.allowReport(null);
    return;
  }
  const problem = {
    name: 'MainUnresponsive',
    message: 'The main process stopped responding',
    stack: null,
    isFatal: true,
    context: {},
  };
  hangWatch.allowReport({
    address: apiBase() + CRASH_REPORTS,
    headers: { 'content-type': 'application/json', accept: 'application/json', ...clientHeaders(build.version) },
    body: JSON.stringify(crashBody(problem, build)),
  });
}
