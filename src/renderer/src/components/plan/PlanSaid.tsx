import type { PlanIntent } from '../../../../shared/plan/draft';

interface PlanSaidProps extends Pick<PlanIntent, 'problems'> {
  /** What else the user should know; what does not hold is left out. */
  lines: readonly (string | false | undefined)[];
}

/** What an import says below a row: first what is wrong with it. */
export const PlanSaid = ({ problems, lines }: PlanSaidProps) => (
  <>
    {problems.map(({ path, message }) => (
      <p key={path + message} className="plan-small is-wrong">
        {message}
      </p>
    ))}
    {lines.map(
      (line) =>
        line && (
          <p key={line} className="plan-small">
            {line}
          </p>
        ),
    )}
  </>
);
