import type { PlanIssue } from '../../../../shared/plan/read';
import { LongList } from './LongList';

/** The faults of a plan, each with its place in the document. */
export const Issues = ({ issues }: { issues: readonly PlanIssue[] }) => (
  <LongList rows={issues} className="plan-issues">
    {({ path, message }) => (
      <>
        {path && <code>{path}</code>}
        {message}
      </>
    )}
  </LongList>
);
