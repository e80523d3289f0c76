/**
 * How plain values cross between a page and the core. They travel as JSON; values that JSON cannot hold (`undefined`,
 * numbers that are not finite, bytes) travel as a text that begins with a zero character.
 */
const MARK = '\0';

export const encode = (value: unknown): string => JSON.stringify(replace(value, pack));

export function decode(text: string): unknown {
  const value: unknown = JSON.parse(text);
  return text.includes('\\u0000') ? replace(value, unpack) : value;
}

/** Replaces the single values within lists and records; copies only what changes. */
function replace(value: unknown, single: (value: unknown) => unknown): unknown {
  if (typeof value !== 'object' || value === null || value instanceof ArrayBuffer || ArrayBuffer.isView(value)) {
    return single(value);
  }
  const whole = value as Record<string, unknown>;
  let copy = whole;
  for (const key of Object.keys(whole)) {
    const replaced = replace(whole[key], single);
    if (replaced === whole[key]) continue;
    if (copy === whole) copy = (Array.isArray(value) ? [...value] : { ...whole }) as Record<string, unknown>;
    copy[key] = replaced;
  }
  return copy;
}

function pack(value: unknown): unknown {
  if (value === undefined) return `${MARK}undefined`;
  if (typeof value === 'number' && !Number.isFinite(value)) return `${MARK}number ${value}`;
  if (typeof value === 'string' && value.startsWith(MARK)) return `${MARK}text ${value}`;
  if (value instanceof ArrayBuffer) return `${MARK}buffer ${toBase64(new Uint8Array(value))}`;
  if (value instanceof Uint8Array) return `${MARK}bytes ${toBase64(value)}`;
  return value;
}

function unpack(value: unknown): unknown {
  if (typeof value !== 'string' || !value.startsWith(MARK)) return value;
  const end = value.indexOf(' ');
  const rest = value.slice(end + 1);
  switch (value.slice(1, end < 0 ? undefined : end)) {
    case 'number':
      return Number(rest);
    case 'text':
      return rest;
    case 'buffer':
      return fromBase64(rest).buffer;
    case 'bytes':
      return fromBase64(rest);
    default:
      return undefined;
  }
}

const CHUNK = 0x8000;

function toBase64(bytes: Uint8Array): string {
  let binary = '';
  for (let at = 0; at < bytes.length; at += CHUNK) binary += String.fromCharCode(...bytes.subarray(at, at + CHUNK));
  return btoa(binary);
}

const fromBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
