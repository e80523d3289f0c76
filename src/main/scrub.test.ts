import { expect, test } from 'vitest';
import { scrubText } from './scrub';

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
  const word = 'x'.repeat(2_000_000);
  expect(scrubText(word)).toBe(word);
});
