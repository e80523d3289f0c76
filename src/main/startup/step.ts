import { problemOf, type ReportProblem } from '../problems';
import type { StartupLog } from './log';

interface StepParts {
  /** Hears which step runs, so that a hang can be placed. */
  watch: { stage(name: string): void };
  log: Pick<StartupLog, 'error'>;
  report: ReportProblem;
}

/** Runs a named step of the start; undefined when it failed. A failure never stops the steps after it. */
export type StartupStep = <T>(name: string, action: () => T) => T | undefined;

export const createStartupStep =
  ({ watch, log, report }: StepParts): StartupStep =>
  (name, action) => {
    watch.stage(name);
    try {
      return action();
    } catch (error) {
      log.error(name, error);
      void report(problemOf(error, false, { kind: 'startup-step', step: name }));
      return undefined;
    }
  };
