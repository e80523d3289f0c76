/*
 * Checks how a text is found and filled, and how a system's locale is mapped to a language. The
 * runtime tests of the lookup go through `look`, which puts English behind the given catalogs, so
 * each case shows what wins before the fallback. The function at the end is checked by types
 * alone.
 */
import { expect, test } from 'vitest';
import { catalog as english } from './en/index';
import { langFromLocale } from './languages';
import { type Catalog, type CatalogKey, type Translate, translator, type Vars } from './translate';

/**
 * Serves only the type checks at the end.
 */
const t = translator('en', english);

/** The lookup without its types, as a page calls it with a key that the service named. */
const look = (lang: string, key: string, vars?: Vars, ...catalogs: Catalog[]) =>
  (translator(lang, ...catalogs, english) as (key: string, vars?: Vars) => string)(key, vars);

test('the first number in the values chooses the form, `count` and `n` before others', () => {
  // There is no `#many`: Polish puts 5 there, so it falls to `#other`, while 3 finds `#few`. The
  // string '1' is no number and chooses no form, and an invalid language tag counts as `other`.
  const forms = { 'a.b#one': 'one {n} {x}', 'a.b#few': 'few', 'a.b#other': 'other {n} {x}' };
  const cases: [lang: string, vars: Vars | undefined, text: string][] = [
    ['en', { n: 1 }, 'one 1 {x}'],
    ['en', { n: 0 }, 'other 0 {x}'],
    ['en', undefined, 'other {n} {x}'],
    ['en', { n: '1' }, 'other 1 {x}'],
    ['en', { x: 5, n: 1 }, 'one 1 5'],
    ['en', { n: 5, count: 1 }, 'one 5 {x}'],
    ['en', { x: 'Ada', minutes: 1, total: 9 }, 'one {n} Ada'],
    ['fr', { n: 0 }, 'one 0 {x}'],
    ['pt', { n: 0 }, 'other 0 {x}'],
    ['pt-BR', { n: 0 }, 'other 0 {x}'],
    ['pl', { n: 3 }, 'few'],
    ['pl', { n: 5 }, 'other 5 {x}'],
    ['not a language', { n: 1 }, 'other 1 {x}'],
  ];
  for (const [lang, vars, text] of cases) expect(look(lang, 'a.b', vars, forms), lang).toBe(text);
});

test('what a language lacks comes from its own other form, then from English, then it is the key', () => {
  const dutch = { 'timer.sessionsToday#other': '{n} sessies vandaag', 'timer.stop': '' };
  // Dutch has no `#one` here, yet its `#other` comes before the English `#one`: a catalog is
  // searched through all forms before the next one.
  expect(look('nl', 'timer.sessionsToday', { n: 1 }, dutch)).toBe('1 sessies vandaag');
  expect(look('nl', 'growth.streakToday.days', { n: 1 }, dutch)).toBe('1 day');
  // English has plural forms for this key; a catalog with only the bare key still wins, as that is
  // the last entry tried in each.
  expect(look('nl', 'timer.sessionsToday', { n: 2 }, { 'timer.sessionsToday': 'Sessies' })).toBe('Sessies');
  // An empty text counts as found; only undefined moves the search on.
  expect(look('nl', 'timer.stop', undefined, dutch)).toBe('');
  expect(look('nl', 'no.such.key', { n: 1 })).toBe('no.such.key');
  // Every object inherits `constructor`, so only a catalog's own keys may count.
  expect(look('en', 'constructor')).toBe('constructor');
});

test('values are put in one after the other, as plain text', () => {
  const texts = { 'a.b': '{x} and {y}, {x}' };
  // `x` goes in first, so the `{y}` it brings is filled by the next value. `$&` stays as written
  // because the replacement is a function.
  expect(look('en', 'a.b', { x: '{y}$&', y: 2.5 }, texts)).toBe('2.5$& and 2.5, 2.5$&');
  expect(look('en', 'a.b', { y: '{x}', x: 1500 }, texts)).toBe('1500 and 1500, 1500');
  expect(look('en', 'a.b', { z: 1 }, texts)).toBe('{x} and {y}, {x}');
});

test('a system’s locale finds its language by the whole first subtag', () => {
  // `kok` must not pass for `ko`, nor `fil` for `fi`. Unsupported, empty and absent locales end at
  // English.
  const cases = {
    'pt-BR': ['pt-BR', 'pt_br', 'PT-Latn-BR'],
    pt: ['pt-PT', 'pt'],
    fil: ['fil-PH', 'tl', 'tl-PH'],
    fi: ['fi-FI'],
    zh: ['zh-Hant-TW'],
    ko: ['ko-KR'],
    en: ['en-GB', 'kok-IN', 'nb-NO', 'ar', 'xx-YY', '', undefined, null],
  };
  for (const [lang, locales] of Object.entries(cases)) {
    for (const locale of locales) expect(langFromLocale(locale), String(locale)).toBe(lang);
  }
});

// Compiled, never called: that keys exist and get their values is the compiler's job.
void ((anyKey: CatalogKey, some: Translate<'timer.stop' | 'timer.start'>) => {
  t('timer.stop');
  t('timer.sessionsToday', { n: 3 });
  t('plan.err.versionMissing', { version: 1 });
  // The English text does not name `days`; `UNNAMED` lets it through for other languages.
  t('timeoff.welcome.body', { days: 3 });
  t(anyKey, { n: 3 });
  some('timer.start', { n: 25 });
  // @ts-expect-error no such key
  t('timer.stopp');
  // @ts-expect-error a form is no key
  t('timer.sessionsToday#one', { n: 1 });
  // @ts-expect-error the text names {n}
  t('timer.start');
  // @ts-expect-error the text does not name {m}
  t('timer.start', { m: 3 });
  // @ts-expect-error not among these texts
  some('timer.pause');
});
