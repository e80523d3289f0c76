import { expect, test } from 'vitest';
import { capitalized, fold, initialOf, lettersOf, searchable } from './letters';

test('a letter is what people see as one, and its capital that of the language', () => {
  const cases: [name: string, lang: string, initial: string, capital: string][] = [
    ['ada', 'en', 'A', 'Ada'],
    ['ibrahim', 'tr', 'İ', 'İbrahim'],
    [' किरण', 'hi', 'कि', 'किरण'],
    ['👩‍🚀 mia', 'en', '👩‍🚀', '👩‍🚀 mia'],
    ['  ', 'en', '', ''],
  ];
  for (const [name, lang, initial, capital] of cases) {
    expect([initialOf(name, lang), capitalized(name, lang)], name).toEqual([initial, capital]);
  }
  expect(lettersOf('ไม่มีเวลา').slice(0, 2)).toEqual(['ไ', 'ม่']);
});

test('names differ by more than case and blanks; who searches need not know which i is which', () => {
  expect([fold(' İş  planı '), fold('IÑAKI'), fold('Ñ')]).toEqual(['iş planı', 'iñaki', 'ñ']);
  expect(fold('kır')).not.toBe(fold('kir'));
  expect(searchable('İş planı')).toContain(searchable('iş'));
  expect(searchable('ISPARTA')).toContain(searchable('ıspa'));
  expect(searchable('I-\u2060save ang plano')).toContain(searchable('i-save'));
});
