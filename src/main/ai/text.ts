import { text } from '../../shared/read';

/** No longer than this, and never with half of a character: nobody reads JSON that holds one. */
export const cut = (whole: string, max: number): string => whole.slice(0, max).replace(/\p{Surrogate}/gu, '');

/** On one line, as every piece of the user's that goes into a prompt. */
export const oneLine = (value: unknown, max: number): string => cut(text(value).replace(/\s+/g, ' ').trim(), max);
