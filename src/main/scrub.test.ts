/*
 * Checks `scrubText` with pairs of input and expected output, then `scrubValue` on nested data
 * with its cuts by key, list length and depth.
 */
import { expect, test } from 'vitest';
import { scrubText, scrubValue } from './scrub';

/**
 * Its 32 characters satisfy the token pattern, which asks for 30 after the bar; `key.slice(3)`
 * leaves 29, so that text stays.
 */
const key = 'a1B2'.repeat(8);

test.each([
  // User folders keep everything but the user's name, blanks and brackets in it too.
  ['open C:\\Users\\Ann Lee\\AppData\\x.json', 'open C:\\Users\\~\\AppData\\x.json'],
  ["scandir '/home/ann (work)'", "scandir '/home/~'"],
  [
    'at run (file:///USERS/ann/app.js:10:4)\n    at go (/Users/ann/b.js)',
    'at run (file:///USERS/~/app.js:10:4)\n    at go (/Users/~/b.js)',
  ],
  ['home//ann/x, /homes/ann', 'home//~/x, /homes/ann'],
  // Addresses, also two that touch.
  ['from a.b+c@mail.example.org to x@y', 'from [email] to x@y'],
  ['a@b.com.x@y.org', '[email][email]'],
  // Tokens.
  ['authorization: BEARER  abc.DEF-123', 'authorization: BEARER  [token]'],
  ['bearer short', 'bearer short'],
  [`sent 42|${key} and 42|${key.slice(3)}`, `sent [token] and 42|${key.slice(3)}`],
])('%s', (text, scrubbed) => {
  expect(scrubText(text)).toBe(scrubbed);
});

test('a very long word is scrubbed at once', () => {
  // Without an @ the whole run is one match and comes back as it was. A pattern that demanded the
  // domain would start again at letter after letter.
  const word = 'x'.repeat(2_000_000);
  expect(scrubText(word)).toBe(word);
});

test('a value keeps its shape, without who it is about, long lists and deep ends', () => {
  const scrubbed = scrubValue(
    {
      text: 'bearer 12345678',
      Authorization: 'Basic x',
      USER_ID: 7,
      userAgent: 'kept',
      missing: undefined,
      run: () => {},
      flags: [true, null, 1],
      many: Array(80).fill(0),
    },
    6,
  );
  expect(scrubbed).toEqual({
    text: 'bearer [token]',
    userAgent: 'kept',
    missing: null,
    run: null,
    flags: [true, null, 1],
    many: Array(50).fill(0),
  });
  // The outer object is read at depth 3, `a` at 2, `b` at 1 and its entries at 0, where a text is
  // still kept but an object becomes null.
  expect(scrubValue({ a: { b: ['c', { d: 1 }] } }, 3)).toEqual({ a: { b: ['c', null] } });
});
