/*
 * Checks the email and password rules against tables of examples, without any page. Each password
 * is listed with the names of the checks it passes.
 */
import { expect, test } from 'vitest';
import { looksLikeEmail, passwordChecks } from './rules';

test('an address has one @ and a dot inside what follows it', () => {
  const sound = ['a@b.c', ' lena@mail.example ', 'a@b.c.d'];
  const broken = ['', 'lena', 'lena@mail', 'lena@.example', 'lena@mail.', '@mail.example', 'a b@c.d', 'a@b@c.d'];
  expect([...sound, ...broken].filter(looksLikeEmail)).toEqual(sound);
});

test('a password is long, mixed and has a number, as the service counts', () => {
  // Six emoji pass the length because each counts as two UTF-16 units, which makes 12. Ä is no
  // capital here, as only A to Z count.
  const cases: [password: string, passing: string][] = [
    ['Abcdefghijk1', 'length mixed number'],
    ['Abcdefghij1', 'mixed number'],
    ['Äbcdefghijk1', 'length number'],
    ['Abcdefghijkl', 'length mixed'],
    ['            ', 'length'],
    ['😀😀😀😀😀😀', 'length'],
    ['', ''],
  ];
  for (const [password, passing] of cases) {
    const held = Object.entries(passwordChecks(password)).filter(([, holds]) => holds);
    expect([password, held.map(([name]) => name).join(' ')]).toEqual([password, passing]);
  }
});
