import type { Json } from '../../shared/read';
import type { BuildFacts } from '../../shell/contract';
import type { Problem, ReportProblem } from '../problems';
import { scrubText, scrubValue } from '../scrub';
import type { CallService } from '../service/contract';
import type { Settings } from '../settings';

interface Parts {
  build: BuildFacts;
  settings: Pick<Settings, 'getSettings' | 'isFound'>;
  callService: CallService;
}

const TIMEOUT_MS = 8_000;
const WINDOW_MS = 60_000;
const MOST_IN_WINDOW = 10;
const CONTEXT_DEPTH = 6;

/** Where reports go. */
export const CRASH_REPORTS = '/api/crash-reports';

/** An installed program tells its makers of its failures, unless its user said no. */
export const mayReport = ({ build, settings }: Pick<Parts, 'build' | 'settings'>): boolean =>
  build.packaged && settings.isFound() && settings.getSettings().prefs.crashReports !== false;

/** Sends what went wrong, without anything that names a person: ten reports a minute at most, none twice. */
export function createCrashReporter({ build, settings, callService }: Parts): ReportProblem {
  let windowStart = performance.now();
  let sentInWindow = 0;

  /** Counts a report, unless the minute is full. */
  function hasRoom(): boolean {
    if (performance.now() - windowStart > WINDOW_MS) {
      windowStart = performance.now();
      sentInWindow = 0;
    }
    if (sentInWindow >= MOST_IN_WINDOW) return false;
    sentInWindow += 1;
    return true;
  }

  return async (problem) => {
    try {
      if (!mayReport({ build, settings }) || !hasRoom()) return false;
      const body = crashBody(problem, build);
      const outcome = await callService({ path: CRASH_REPORTS, body, as: 'nobody', timeoutMs: TIMEOUT_MS });
      return outcome.kind === 'answer' && outcome.ok;
    } catch {
      // A failure here would be reported in turn.
      return false;
    }
  };
}

const SYSTEMS = { darwin: 'mac', win32: 'win', linux: 'linux' } as const;

export function crashBody({ name, message, stack, isFatal, context }: Problem, build: BuildFacts): Json {
  const scrubbed = (text: string | null) => text && scrubText(text);
  return {
    platform: 'desktop',
    app_version: build.version,
    os: SYSTEMS[build.platform],
    os_version: build.release,
    name: scrubbed(name),
    message: scrubbed(message),
    stack: scrubbed(stack),
    is_fatal: isFatal,
    context: scrubValue(context, CONTEXT_DEPTH),
  };
}
