/*
 * Sends values through encoding and decoding and expects them back unchanged, above all those that
 * JSON alone would lose or that resemble the codec's own marks.
 */
import { expect, it } from 'vitest';
import { decode, encode } from './codec';

it.each<[string, unknown]>([
  ['nothing', undefined],
  ['null', null],
  ['a record with an empty field', { a: undefined, b: [undefined, null, 0] }],
  ['numbers that are not finite', [Number.NaN, Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY]],
  ['texts that look like marks', ['\0undefined', '\0', '\0text \0', '\\u0000', 'ü 👋']],
  ['a key that is a name of the language', JSON.parse('{"__proto__": {"a": null}, "constructor": 1}')],
  ['many bytes', Uint8Array.from({ length: 40_000 }, (_, at) => at % 256)],
  ['a buffer in a record', { picture: new Uint8Array([0, 255]).buffer }],
])('carries %s', (_, value) => {
  const carried = decode(encode(value));
  // The strict comparison tells a field that is undefined from one that is absent.
  expect(carried).toStrictEqual(value);
});

it('keeps a key of any name an ordinary key', () => {
  // The zero character has to be marked and unmarked, so the records around it are copied both
  // ways, and the copy must not set a prototype.
  const carried = decode(encode(JSON.parse('{"__proto__": {"a": "\\u0000"}}'))) as object;
  expect(Object.entries(carried)).toEqual([['__proto__', { a: '\0' }]]);
  expect(Object.getPrototypeOf(carried)).toBe(Object.prototype);
});

it('carries a part of a buffer as that part', () => {
  const whole = Buffer.from('0123456789');
  // The view covers bytes 2 to 4 of a longer buffer; only those three may travel.
  expect(decode(encode(whole.subarray(2, 5)))).toEqual(new Uint8Array(Buffer.from('234')));
});
