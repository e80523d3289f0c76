import { expect, test } from 'vitest';
import { catalog } from '../../i18n/en/index';
import { translator } from '../../i18n/translate';
import { CONTINENTS } from './continents';
import { countries, countryByIso, countryOfLocale } from './dialling';
import { countryDisplayName, flagEmoji, regionLabel } from './names';

const isoOf = (list: readonly { iso: string }[]) => list.map(({ iso }) => iso).join(' ');

test('every country can be called, and stands where its name does', () => {
  expect(new Set(countries.map(({ iso }) => iso)).size).toBe(199);
  const byName = countries.toSorted((a, b) => a.name.localeCompare(b.name, 'en'));
  expect(isoOf(countries)).toBe(isoOf(byName));
  expect(countries.filter(({ dial }) => !/^[1-9]\d{0,3}$/.test(dial))).toEqual([]);

  // A calling code is one country's, but for these.
  const ofLength = (length: number) => countries.filter(({ dial }) => dial.length === length);
  expect(ofLength(1).map(({ iso, dial }) => iso + dial)).toEqual(['CA1', 'KZ7', 'RU7', 'US1']);
  expect(isoOf(ofLength(4))).toBe('AG BS BB DM DO GD JM KN LC VC TT');
  expect(ofLength(4).every(({ dial }) => dial.startsWith('1'))).toBe(true);
  const shared = countries.filter(({ iso, dial }) =>
    countries.some((other) => other.iso !== iso && other.dial === dial),
  );
  expect(isoOf(shared)).toBe('CA IT KZ RU US VA');
});

test('continents hold every country once', () => {
  expect(CONTINENTS.map(({ countries }) => countries.length)).toEqual([54, 49, 45, 23, 12, 14]);
  const placed = CONTINENTS.flatMap(({ countries }) => countries);
  const names = new Map(placed.map(({ code, name }) => [code, name]));
  expect(names.size).toBe(197);
  expect(countries.filter(({ iso }) => !names.has(iso)).map(({ iso }) => iso)).toEqual(['AW', 'HK', 'MO']);
  const renamed = countries.filter(({ iso, name }) => names.has(iso) && names.get(iso) !== name);
  expect(renamed.map(({ iso }) => names.get(iso))).toEqual([
    'Cabo Verde',
    'Congo',
    'Congo (DRC)',
    'Myanmar',
    'Palestine',
  ]);
});

test('the system tells where the user telephones', () => {
  const cases = { 'en-GB': 'GB', en: 'US', 'zh-Hant-TW': 'US', 'pt-br': 'BR', 'sq-XK': 'US', 'es-419': 'US', '': 'US' };
  for (const [tag, country] of Object.entries(cases)) expect([tag, countryOfLocale(tag)]).toEqual([tag, country]);
  expect(countryByIso(' gb ')?.dial).toBe('44');
});

test('countries have a flag, and a name in the language of the page', () => {
  expect([flagEmoji('gb'), flagEmoji(' GB '), flagEmoji('GBR'), flagEmoji(' g ')]).toEqual(['🇬🇧', '🇬🇧', 'GBR', ' g ']);

  const t = translator('en', catalog);
  const cases = {
    europe: 'Europe',
    FR: 'Frankreich',
    XK: 'Kosovo',
    fr: 'Global',
    AW: 'Global',
    global: 'Global',
    '': 'Global',
  };
  for (const [code, label] of Object.entries(cases)) expect([code, regionLabel(t, 'de', code)]).toEqual([code, label]);
  for (const lang of ['xx', 'no language']) expect(countryDisplayName(lang, 'FR', 'France')).toBe('France');
  expect(countryDisplayName('de', '??', 'Somewhere')).toBe('Somewhere');
});
