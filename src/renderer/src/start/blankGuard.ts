import type { CrashReport } from '../../../bridge/app';
import { breadcrumbs, crumb } from './breadcrumbs';
import { reportCrash, route } from './crashReports';

/**
 * Reloads a window that has gone blank without an error.
 *
 *   waiting ──shows something──▶ armed ──blank twice in a row──▶ reloads, once per life of the page
 */
export interface Guard {
  armed: boolean;
  emptyRuns: number;
  reloaded: boolean;
}

export function guardStep(guard: Guard, hasContent: boolean): { guard: Guard; reload: boolean } {
  if (hasContent) return { guard: { ...guard, armed: true, emptyRuns: 0 }, reload: false };
  if (!guard.armed) return { guard: { ...guard, emptyRuns: 0 }, reload: false };
  const emptyRuns = guard.emptyRuns + 1;
  const reload = emptyRuns >= 2 && !guard.reloaded;
  return { guard: { ...guard, emptyRuns, reloaded: guard.reloaded || reload }, reload };
}

export interface GuardedPage {
  /** The element that holds all that the page shows. */
  root(): Element | null;
  reload(): void;
  report(failure: Omit<CrashReport, 'isFatal'>): void;
}

export function installBlankGuard(page: GuardedPage, everyMs = 5000): () => void {
  let guard: Guard = { armed: false, emptyRuns: 0, reloaded: false };
  const check = () => {
    const step = guardStep(guard, (page.root()?.childElementCount ?? 0) > 0);
    guard = step.guard;
    if (!step.reload) return;
    // First of all: whatever becomes of the report, the page comes back.
    setTimeout(() => page.reload(), 250);
    crumb('blank:detected');
    page.report({
      name: 'BlankWindow',
      message: 'The window went blank with no error — recovering by reloading.',
      stack: null,
      context: { kind: 'blank-guard', breadcrumbs: breadcrumbs(), route: route() },
    });
  };
  const timer = setInterval(() => {
    try {
      check();
    } catch {
      // The next check is as good.
    }
  }, everyMs);
  return () => clearInterval(timer);
}

export const installDefaultBlankGuard = (): (() => void) =>
  installBlankGuard({
    root: () => document.getElementById('root'),
    reload: () => location.reload(),
    report: (failure) => void reportCrash({ ...failure, isFatal: true }),
  });
