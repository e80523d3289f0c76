import type { Json } from '../../shared/read';

/** What every call to the service has to do with the versions that the service still serves. */
export interface Gate {
  /** Goes with every request: the program's name and version. */
  readonly headers: Readonly<Record<string, string>>;
  /** The body of the refusal that takes the place of a request which this version may no longer send. */
  refusal(method: string, path: string): Json | null;
  /** Reads in an answer what the service says of this version. `body` is undefined when it was no JSON. */
  observe(answer: { status: number; headers: Headers; body: unknown }): void;
}

const CLIENT_NAME = 'tovrin-desktop';

export function clientHeaders(version: string): Record<string, string> {
  const trimmed = version.trim();
  return { 'x-tovrin-client': trimmed ? `${CLIENT_NAME}/${trimmed}` : CLIENT_NAME };
}
