import type { ShellApp } from '../../shell/contract';
import type { ReportProblem } from '../problems';
import type { Windows } from '../windows/register';

interface Parts {
  app: Pick<ShellApp, 'onChildGone'>;
  windows: Pick<Windows, 'onPageGone'>;
  report: ReportProblem;
}

const BENIGN_GONE_REASONS = ['clean-exit', 'normal'];

/** Reports pages and helping processes that ended otherwise than in order. */
export function reportEndedProcesses({ app, windows, report }: Parts): void {
  windows.onPageGone(({ reason, exitCode }) => {
    if (BENIGN_GONE_REASONS.includes(reason)) return;
    void report({
      name: 'RenderProcessGone',
      message: `Renderer process gone: ${reason}`,
      stack: null,
      isFatal: reason === 'crashed' || reason === 'oom',
      context: { native: true, kind: 'render-process-gone', reason, exitCode },
    });
  });
  app.onChildGone(({ type, reason, exitCode, serviceName = null, name = null }) => {
    if (BENIGN_GONE_REASONS.includes(reason)) return;
    void report({
      name: 'ChildProcessGone',
      message: `${type} process gone: ${reason}`,
      stack: null,
      isFatal: false,
      context: { native: true, kind: 'child-process-gone', processType: type, reason, exitCode, serviceName, name },
    });
  });
}
