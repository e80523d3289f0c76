import { useRef } from 'react';
import type { Template } from '../../../../shared/templates';

type Step = Template['chunks'][number];

export interface StepRow extends Step {
  id: string;
}

interface Named {
  steps: readonly Step[];
  ids: readonly string[];
}

const textOf = ({ title, minutes, tags = [] }: Step): string => JSON.stringify([title, minutes, tags]);

/** A step that is still there keeps its id; the others share the ids that are left. */
function keepIds({ steps: before, ids }: Named, steps: readonly Step[]): string[] {
  const left = ids.map((id, at) => ({ id, text: textOf(before[at] as Step) }));
  const take = (text?: string): string | undefined => {
    const at = left.findIndex((one) => text === undefined || one.text === text);
    return at < 0 ? undefined : left.splice(at, 1)[0]?.id;
  };
  return steps.map((step) => take(textOf(step))).map((id) => id ?? take() ?? crypto.randomUUID());
}

/**
 * The steps of a recurring task have no ids, as nothing refers to them. Their rows have some, so that each stays the same
 * while others change. An edit starts from the one before, whether or not that has come back.
 */
export function useStepRows(steps: readonly Step[], onChange: (steps: Step[]) => void) {
  const latest = useRef<Named>({ steps: [], ids: [] });
  if (latest.current.steps !== steps) latest.current = { steps, ids: keepIds(latest.current, steps) };
  const rows = (): readonly StepRow[] =>
    latest.current.steps.map((step, at) => ({ ...step, id: latest.current.ids[at] as string }));
  const edit = (change: (rows: readonly StepRow[]) => readonly StepRow[]) => {
    const before = rows();
    const next = change(before);
    if (next === before) return;
    const steps = next.map(({ id, ...step }) => step);
    latest.current = { steps, ids: next.map(({ id }) => id) };
    onChange(steps);
  };
  return { rows: rows(), edit };
}
