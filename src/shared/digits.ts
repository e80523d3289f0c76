/** Numbers as people type them: many keyboards and input methods write digits of their own script, or in full width. */

const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** In every script the digits follow each other, from 0 to 9. */
function western(digit: string): string {
  const code = digit.codePointAt(0) ?? 0;
  let before = 0;
  while (isDigit(code - before - 1)) before++;
  return String(before % 10);
}

/** The same text with Western digits, and with narrow signs: "＋８１" is "+81". */
export const plainDigits = (typed: string): string =>
  typed.replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)).replace(/\p{Nd}/gu, western);

/** The digits alone. */
export const digitsIn = (typed: string): string => plainDigits(typed).replace(/\D/g, '');

/** Digits with at most one point, which in many languages is a comma. */
export function decimalIn(typed: string): string {
  const [whole = '', ...rest] = plainDigits(typed)
    .replaceAll(',', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return rest.length > 0 ? `${whole}.${rest.join('')}` : whole;
}
