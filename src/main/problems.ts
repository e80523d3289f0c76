/** A failure that may be told to the maker; the crash reporter decides whether it is sent. Never throws. */
export interface Problem {
  name: string;
  message: string;
  stack: string | null;
  isFatal: boolean;
  context: Record<string, unknown>;
}

export type ReportProblem = (problem: Problem) => Promise<boolean>;
