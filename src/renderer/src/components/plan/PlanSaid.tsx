import type { PlanIntent } from '../../../../shared/plan/draft';

interface PlanSaidProps extends Pick<PlanIntent, 'problems'> {
  /** Further remarks; those that do not hold are left out. */
  lines: readonly (string | false | undefined)[];
}

/** The remarks of an import below a row: first its faults. */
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
