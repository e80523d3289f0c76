import { record, text } from '../../shared/read';

/** What the service says of why it refused a call. Empty texts where it says nothing. */
export interface Refusal {
  /** For the user to read. */
  message: string;
  /** The rule that was broken. A 429 without one is a rate limit. */
  reason: string;
  code: string;
  error: string;
  /** The first thing said of each field of the form, in the service's order. */
  fields: { field: string; message: string }[];
}

export function readRefusal(body: unknown): Refusal {
  const { message, reason, code, error, errors } = record(body);
  return {
    message: text(message),
    reason: text(reason),
    code: text(code),
    error: text(error),
    fields: Object.entries(record(errors)).map(([field, said]) => ({
      field,
      message: text(Array.isArray(said) ? said[0] : said),
    })),
  };
}
