import { describe, expect, test } from 'vitest';
import { catalogFaults, fillGaps } from './gaps';
import { LANGS } from './languages';
import type { Catalog } from './translate';

const catalogs = import.meta.glob<Catalog>('./*/index.ts', { eager: true, import: 'catalog' });
const files = import.meta.glob<Record<string, Catalog>>(['./*/*.ts', '!./*/index.ts'], { eager: true });
const english = catalogs['./en/index.ts'] ?? {};
const coreOf = (lang: string): Catalog => files[`./${lang}/core.ts`]?.core ?? {};

describe.each(LANGS.filter((lang) => `./${lang}/index.ts` in catalogs))('%s', (lang) => {
  const catalog = catalogs[`./${lang}/index.ts`] ?? {};

  test('has every text, in the form of the English one', () => {
    expect(catalogFaults(lang, catalog, english)).toEqual([]);
    expect(catalogFaults(lang, coreOf(lang), coreOf('en'))).toEqual([]);
  });

  test('has no text in two files, and no file that its catalog leaves out', () => {
    const own = Object.entries(files).filter(([file]) => file.startsWith(`./${lang}/`));
    const entries = own.flatMap(([, areas]) => Object.values(areas).flatMap((area) => Object.keys(area)));
    expect(entries.filter((entry, at) => entries.indexOf(entry) !== at)).toEqual([]);
    expect(new Set(entries)).toEqual(new Set(Object.keys(catalog)));
  });
});

const model = {
  'timer.stop': 'Stop',
  'timer.start': 'Start · {n}m',
  'timer.today#one': '1 session today',
  'timer.today#other': '{n} sessions today',
  'onboard.point': 'am a *gentle* buddy.\nYours',
};

const polish = {
  'timer.stop': 'Zatrzymaj',
  'timer.start': 'Start · {n}m',
  'timer.today#one': '{n} sesja dzisiaj',
  'timer.today#few': '{n} sesje dzisiaj',
  'timer.today#many': '{n} sesji dzisiaj',
  'timer.today#other': '{n} sesji dzisiaj',
  'onboard.point': 'jestem *łagodnym* kumplem.\nTwoim',
};

test('a catalog is told what it lacks and what differs from English', () => {
  const { 'timer.stop': _stop, 'timer.today#few': _few, ...gaps } = polish;
  const cases: [catalog: Catalog, faults: string[]][] = [
    [polish, []],
    [gaps, ['timer.stop has no text', 'timer.today#few has no text']],
    [{ ...polish, 'timer.start': 'Start · {m}m' }, ['timer.start has {m}, English has not', 'timer.start lacks {n}']],
    [{ ...polish, 'timer.today#few': 'sesje dzisiaj' }, ['timer.today#few lacks {n}']],
    [{ ...polish, 'timer.today': 'Sesje' }, ['timer.today is no entry']],
    [{ ...polish, 'timer.go': 'Start' }, ['timer.go is no entry']],
    [{ ...polish, 'timer.stop': ' ' }, ['timer.stop is empty or begins or ends with a blank']],
  ];
  for (const [catalog, faults] of cases) expect(catalogFaults('pl', catalog, model)).toEqual(faults);
  expect(catalogFaults('pl', { ...polish, 'onboard.point': 'jestem łagodnym kumplem. Twoim' }, model)).toHaveLength(4);
});

test('a form for one names its number where the language uses it for more', () => {
  const model = { 'timer.today#one': '{n} session', 'timer.today#other': '{n} sessions' };
  const faults = (lang: string, forms: string[]) =>
    catalogFaults(lang, { 'timer.today#one': '1', ...Object.fromEntries(forms.map((form) => [form, '{n}'])) }, model);
  expect(faults('de', ['timer.today#other'])).toEqual([]);
  const ukrainian = ['timer.today#few', 'timer.today#many', 'timer.today#other'];
  expect(faults('uk', ukrainian)).toEqual(['timer.today#one lacks {n}']);
});

test('English stands in for a missing text, never beside forms of the other language', () => {
  const half = { 'timer.stop': 'Zatrzymaj', 'timer.today#other': '{n} sesji dzisiaj' };
  expect(fillGaps(half, model)).toEqual({
    'timer.stop': 'Zatrzymaj',
    'timer.today#other': '{n} sesji dzisiaj',
    'timer.start': model['timer.start'],
    'onboard.point': model['onboard.point'],
  });
});
