import type { CrashReport } from '../../../bridge/app';

/** Where in the program the page is. */
export const route = (): string => location.hash || location.pathname;

/** Tells the core of a failure; whether that was sent on. A failure to tell is not told. */
export async function reportCrash(report: CrashReport): Promise<boolean> {
  try {
    return await window.crashReporter.report(report);
  } catch {
    // Reporting this one too would never end.
    return false;
  }
}

const reportError = (failure: Omit<CrashReport, 'isFatal'>): void => void reportCrash({ ...failure, isFatal: false });

const ofError = ({ name, message, stack }: Error) => ({ name, message, stack: stack ?? null });

/** Reports what nothing in the page has caught. */
export function installRendererCrashReporting(): void {
  window.addEventListener('error', ({ error, message, filename }) => {
    if (error instanceof Error) reportError({ ...ofError(error), context: { route: route() } });
    else {
      reportError({
        name: 'Error',
        message: message || 'Unknown renderer error',
        stack: null,
        context: { route: route(), filename },
      });
    }
  });
  window.addEventListener('unhandledrejection', ({ reason }) => {
    reportError({
      ...(reason instanceof Error
        ? ofError(reason)
        : { name: 'UnhandledRejection', message: String(reason), stack: null }),
      context: { route: route() },
    });
  });
}
