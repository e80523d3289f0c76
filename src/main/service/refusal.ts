import { map, record, text } from '../../shared/read';
import type { Outcome } from './contract';

/** The service's reasons for refusing a call; empty texts where it gives none. */
export interface Refusal {
  /** For the user to read. */
  message: string;
  /** The rule that was broken. A 429 without one is a rate limit. */
  reason: string;
  code: string;
  error: string;
  /** The first thing said of each field of the form, in the service's order. */
  fields: Record<string, string>;
}

export function readRefusal(body: unknown): Refusal {
  const { message, reason, code, error, errors } = record(body);
  return {
    message: text(message),
    reason: text(reason),
    code: text(code),
    error: text(error),
    fields: map(errors, (said) => text(Array.isArray(said) ? said[0] : said)),
  };
}

/**
 * The answer of a success, an empty record when there was none. Else an error whose message tells a page what happened:
 * `HTTP<status>::<detail>`, the key `signIn` of a text, or the words of whatever broke the connection.
 */
export function answerOf(
  outcome: Outcome,
  signIn: string,
  detail: (refusal: Refusal, answer: Extract<Outcome, { kind: 'answer' }>) => string = ({ message }) => message,
): unknown {
  if (outcome.kind === 'signed-out') throw new Error(signIn);
  if (outcome.kind === 'cooling-down') throw new Error('HTTP429::Easy there, the server is catching up.');
  if (outcome.kind === 'no-answer') throw outcome.error;
  if (outcome.ok) return outcome.body ?? {};
  const refusal = readRefusal(outcome.body);
  const error = new Error(`HTTP${outcome.status}::${detail(refusal, outcome)}`);
  throw refusal.code ? Object.assign(error, { code: refusal.code }) : error;
}
