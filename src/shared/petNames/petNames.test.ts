/*
 * Holds the name pools to their rules and checks how names are drawn from them. Each pool is
 * tested by itself, then the set of languages as a whole, then the fallback and the draw.
 */
import { expect, test } from 'vitest';
import { isLang } from '../../i18n/languages';
import { LANG_OPTIONS } from '../../i18n/options';
import { isClean } from '../moderation/filter';
import { DEFAULT_PET_NAME } from '../pet/look';
import { drawName, petNamePool } from './draw';
import { BOT_ONLY_PET_NAME_LOCALES, PET_NAME_POOLS } from './pools';

/** How short and how long the names of a language are. */
const LENGTHS: Record<string, readonly [number, number]> = {
  ...{ en: [3, 11], es: [4, 9], fr: [4, 9], de: [4, 10], it: [4, 9], nl: [4, 10], pt: [4, 8], 'pt-BR': [3, 10] },
  ...{ pl: [4, 9], tr: [3, 7], sv: [4, 7], fi: [4, 9], da: [3, 10], nb: [3, 10], cs: [4, 9], ro: [4, 11] },
  ...{ uk: [4, 9], ru: [4, 10], ar: [3, 6], zh: [2, 2], ja: [2, 4], ko: [2, 3], th: [3, 8], hi: [4, 8], bn: [3, 8] },
  ...{ vi: [1, 9], id: [3, 6], ms: [3, 7], fil: [3, 8] },
};

test.each(Object.entries(PET_NAME_POOLS))(
  'the names in %s are 30, fit for everybody, and written as names',
  (locale, names) => {
    // Names that differ only in capitals count as one.
    expect(new Set(names.map((name) => name.toLowerCase())).size).toBe(30);
    // Spreading counts code points, so a combining vowel sign adds to the length.
    const lengths = names.map((name) => [...name].length);
    // Both ends must match exactly: a new shortest or longest name needs its entry in `LENGTHS`
    // changed too.
    expect([Math.min(...lengths), Math.max(...lengths)]).toEqual(LENGTHS[locale]);
    for (const name of names) {
      expect(name).toMatch(/^[\p{L}\p{M}]+( [\p{L}\p{M}]+)?$/u);
      // Only a small first letter is refused, since many scripts have no capitals to ask for.
      expect(name).not.toMatch(/^\p{Ll}/u);
      expect(name.normalize('NFC')).toBe(name);
      expect(isClean(name)).toBe(true);
      // The default name must open the English list and appear nowhere else.
      expect(name === DEFAULT_PET_NAME).toBe(locale === 'en' && name === names[0]);
    }
  },
);

test('every language of the program has names, and those that only the service gives come on top', () => {
  // The service's digest follows the order.
  expect(Object.keys(PET_NAME_POOLS)).toEqual(Object.keys(LENGTHS));
  const others = Object.keys(PET_NAME_POOLS).filter((locale) => !isLang(locale));
  expect(others).toEqual(BOT_ONLY_PET_NAME_LOCALES);
  for (const { code } of LANG_OPTIONS) if (isLang(code)) expect(PET_NAME_POOLS).toHaveProperty([code]);
});

test('a language without names of its own offers the English ones', () => {
  const english = PET_NAME_POOLS.en;
  // `toBe` asks for the same array, not a copy; `toString` must not find an inherited member.
  for (const locale of [undefined, '', 'xx', 'en-GB', 'toString']) expect(petNamePool(locale)).toBe(english);
});

test('two draws in a row differ, as long as there is another name', () => {
  const pool = ['Pip', 'Bean'];
  for (let n = 0; n < 30; n++) expect(drawName(pool, 'Pip')).toBe('Bean');
  // `pip` equals neither name, so nothing is avoided and both should turn up; 60 draws miss one
  // with a chance of about 1 in 2^59.
  expect(new Set(Array.from({ length: 60 }, () => drawName(pool, 'pip')))).toEqual(new Set(pool));
  expect([drawName(['Pip'], 'Pip'), drawName([])]).toEqual(['Pip', '']);
});
