import { expect, test } from 'vitest';
import { listed, sentences } from './joined';

test('names and sentences are joined as the language does', () => {
  const names = ['Ana', 'Ben', 'Cleo'];
  const cases: [lang: string, list: string, text: string][] = [
    ['en', 'Ana, Ben, and Cleo', 'One. Two.'],
    ['de', 'Ana, Ben und Cleo', 'One. Two.'],
    ['ja', 'Ana、Ben、Cleo', 'One.Two.'],
    ['zh', 'Ana、Ben和Cleo', 'One.Two.'],
    ['not a language', 'Ana, Ben, Cleo', 'One. Two.'],
  ];
  for (const [lang, list, text] of cases) {
    expect([listed(names, lang), sentences(lang, 'One.', false, '', 'Two.')], lang).toEqual([list, text]);
  }
  expect(listed([], 'en') + listed(['Ana'], 'en')).toBe('Ana');
});
