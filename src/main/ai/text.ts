import { cut, text } from '../../shared/read';

/** On one line, as every piece of the user's that goes into a prompt. */
export const oneLine = (value: unknown, max: number): string => cut(text(value).replace(/\s+/g, ' ').trim(), max);
