import { isRecord, map } from '../shared/read';

/**
 * Takes out of a text what names a person or opens an account, before the text is logged or leaves the machine: the
 * names of user folders, e-mail addresses and tokens. A folder's name may hold blanks, so without a slash or quote after
 * it the rest of the line goes too.
 */
export const scrubText = (text: string): string =>
  text
    .replace(/(^|[\\/])(users|home)([\\/]+)[^\\/"'`<>:\r\n]+/gi, '$1$2$3~')
    // Each run of letters is looked at once, with or without a domain: long runs stay cheap.
    .replace(/[\w.%+-]+(@(?:[a-z0-9-]+\.)+[a-z]{2,})?/gi, (run, domain?: string) => (domain ? '[email]' : run))
    .replace(/\b(bearer\s+)[\w.~+/=-]{8,}/gi, '$1[token]')
    .replace(/\b\d{1,10}\|[a-z0-9]{30,}\b/gi, '[token]');

/** Keys of values that name a person, an account or a device, or open one. */
const IDENTITY_KEY =
  /^(user|user_?id|username|e-?mail|token|auth|authorization|account|account_?id|device_?id|hostname|phone|firstname|lastname|fullname)$/i;

const LONGEST_LIST = 50;

/** Scrubs every text in a value of plain data, and leaves out who it is about. Below `depth` levels nothing is told. */
export function scrubValue(value: unknown, depth: number): unknown {
  if (typeof value === 'string') return scrubText(value);
  if (value === null || typeof value === 'number' || typeof value === 'boolean') return value;
  if (depth <= 0) return null;
  if (Array.isArray(value)) return value.slice(0, LONGEST_LIST).map((entry) => scrubValue(entry, depth - 1));
  if (!isRecord(value)) return null;
  return map(value, (entry, key) => (IDENTITY_KEY.test(key) ? undefined : scrubValue(entry, depth - 1)));
}
