import { record, text } from '../shared/read';

/** A failure that may be told to the maker; the crash reporter decides whether it is sent. Never throws. */
export interface Problem {
  name: string;
  message: string;
  stack: string | null;
  isFatal: boolean;
  context: Record<string, unknown>;
}

/** Whether the maker has been told. */
export type ReportProblem = (problem: Problem) => Promise<boolean>;

/** Describes whatever was thrown. */
export const problemOf = (thrown: unknown, isFatal: boolean, context: Problem['context'] = {}): Problem =>
  thrown instanceof Error
    ? { name: thrown.name, message: thrown.message, stack: thrown.stack ?? null, isFatal, context }
    : { name: 'NonError', message: String(thrown), stack: null, isFatal, context };

/** What a page says of a failure of its own. */
export function pageProblem(told: unknown): Problem {
  const { name, message, stack, isFatal, context } = record(told);
  return {
    name: text(name),
    message: text(message),
    stack: text(stack) || null,
    isFatal: isFatal !== false,
    context: { ...record(context), source: 'renderer' },
  };
}
