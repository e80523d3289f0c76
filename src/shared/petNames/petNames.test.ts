import { expect, test } from 'vitest';
import { isClean } from '../moderation/filter';
import { DEFAULT_PET_NAME } from '../pet/look';
import { drawName, petNamePool } from './draw';
import { PET_NAME_POOLS } from './pools';

/** How short and how long the names of a language are. */
const LENGTHS: Record<string, [number, number]> = { en: [3, 11] };

test.each(Object.entries(PET_NAME_POOLS))(
  'the names in %s are 30, fit for everybody, and written as names',
  (locale, names) => {
    expect(new Set(names.map((name) => name.toLowerCase())).size).toBe(30);
    const lengths = names.map((name) => [...name].length);
    expect([Math.min(...lengths), Math.max(...lengths)]).toEqual(LENGTHS[locale]);
    for (const name of names) {
      expect(name).toMatch(/^[\p{L}\p{M}]+( [\p{L}\p{M}]+)?$/u);
      expect(name).not.toMatch(/^\p{Ll}/u);
      expect(name.normalize('NFC')).toBe(name);
      expect(isClean(name)).toBe(true);
      expect(name === DEFAULT_PET_NAME).toBe(locale === 'en' && name === names[0]);
    }
  },
);

test('a language without names of its own offers the English ones', () => {
  const english = PET_NAME_POOLS.en;
  for (const locale of [undefined, '', 'xx', 'en-GB', 'toString']) expect(petNamePool(locale)).toBe(english);
});

test('two draws in a row differ, as long as there is another name', () => {
  const pool = ['Pip', 'Bean'];
  for (let n = 0; n < 30; n++) expect(drawName(pool, 'Pip')).toBe('Bean');
  expect(new Set(Array.from({ length: 60 }, () => drawName(pool, 'pip')))).toEqual(new Set(pool));
  expect([drawName(['Pip'], 'Pip'), drawName([])]).toEqual(['Pip', '']);
});
