import { problemOf, type ReportProblem } from '../problems';
import type { StartupLog } from './log';

/** An error that nobody caught must not end a running focus: it is written down and reported, and the core goes on. */
export function surviveErrors({ log, report }: { log: Pick<StartupLog, 'error'>; report: ReportProblem }): void {
  process.on('uncaughtException', (error) => {
    log.error('core', error);
    void report(problemOf(error, true));
  });
  process.on('unhandledRejection', (reason) => {
    log.error('core', reason);
    void report(problemOf(reason, false));
  });
}
