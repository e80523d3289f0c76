/** The parts of the message of the error with which a request fails. */
export interface Failure {
  /** Of the service's answer; 0 when it has not answered. */
  status: number;
  /** After the status, or all of it. */
  said: string;
}

/** The words that the desktop shell puts before it. */
const WRAPPING = /^\s*(error invoking remote method '[^']*':\s*)?((uncaught )?error:\s*)?/i;

export function readFailure(error: unknown): Failure {
  const thrown = error instanceof Error ? error.message : error;
  const text = typeof thrown === 'string' ? thrown.replace(WRAPPING, '').trim() : '';
  const [, status = 0, said = text] = /^HTTP(\d{3})::(.*)$/s.exec(text) ?? [];
  return { status: Number(status), said: said.trim() };
}
