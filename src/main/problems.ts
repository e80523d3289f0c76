/** A failure that may be told to the maker; the crash reporter decides whether it is sent. Never throws. */
export interface Problem {
  name: string;
  message: string;
  stack: string | null;
  isFatal: boolean;
  context: Record<string, unknown>;
}

export type ReportProblem = (problem: Problem) => Promise<boolean>;

/** Describes whatever was thrown. */
export const problemOf = (thrown: unknown, isFatal: boolean, context: Problem['context'] = {}): Problem =>
  thrown instanceof Error
    ? { name: thrown.name, message: thrown.message, stack: thrown.stack ?? null, isFatal, context }
    : { name: 'NonError', message: String(thrown), stack: null, isFatal, context };
