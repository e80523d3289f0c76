import { record } from '../shared/read';

/** A failure that may be told to the maker; the crash reporter decides whether it is sent. */
export interface Problem {
  /** Null when a page told none. */
  name: string | null;
  message: string | null;
  stack: string | null;
  isFatal: boolean;
  context: Record<string, unknown> | null;
}

/** Answers whether the maker has been told. Never fails. */
export type ReportProblem = (problem: Problem) => Promise<boolean>;

/** Describes whatever was thrown. */
export const problemOf = (thrown: unknown, isFatal: boolean, context: Problem['context'] = null): Problem =>
  thrown instanceof Error
    ? { name: thrown.name, message: thrown.message, stack: thrown.stack ?? null, isFatal, context }
    : { name: 'NonError', message: String(thrown), stack: null, isFatal, context };

/** A failure that a page reports of itself. */
export function pageProblem(told: unknown): Problem {
  const { name, message, stack, isFatal, context } = record(told);
  const said = (value: unknown) => (typeof value === 'string' ? value : null);
  return {
    name: said(name),
    message: said(message),
    stack: said(stack),
    isFatal: isFatal !== false,
    context: { ...record(context), source: 'renderer' },
  };
}
