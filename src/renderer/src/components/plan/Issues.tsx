import type { PlanIssue } from '../../../../shared/plan/read';

/** What is wrong with a plan, each with its place in the document. */
export const Issues = ({ issues }: { issues: readonly PlanIssue[] }) => (
  <ul className="plan-issues">
    {issues.map(({ path, message }, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a list is shown as it was found, and keeps nothing.
      <li key={at}>
        {path && <code>{path}</code>}
        {message}
      </li>
    ))}
  </ul>
);
