/*
 * Holds the catalogs of all language folders against the English one, then tries the checks
 * themselves on small made-up catalogs. The first tests read the real texts from disk, so a fault
 * there lies in a translation. The later ones pass a short English model and a Polish catalog
 * through catalogFaults, missingTexts and fillGaps, so a failure there points to the rules.
 */
import { expect, test } from 'vitest';
import { checkLanguage, languageFolders, readFiles, readSources } from '../../scripts/texts.mjs';
import { catalog as english } from './en/index';
import { catalogFaults, fillGaps, missingTexts } from './gaps';
import { isLang } from './languages';
import type { Catalog } from './translate';

const sources = await readSources();

test('English has the form that all languages keep', () => {
  expect([...missingTexts('en', english, english), ...catalogFaults('en', english, english)]).toEqual([]);
  const entries = Object.values<Catalog>(sources.files).flatMap((texts) => Object.keys(texts));
  // An object holds a key once, so an entry written in two files would hide one of its texts. Only
  // the list across files shows it.
  expect(entries.filter((entry, at) => entries.indexOf(entry) !== at)).toEqual([]);
  expect(new Set(entries)).toEqual(new Set(Object.keys(english)));
});

test.each(languageFolders())('%s has every text, in the form of the English one', (lang) => {
  const { faults, missing } = checkLanguage(lang, readFiles(lang), sources);
  expect(isLang(lang)).toBe(true);
  expect([...faults, ...missing]).toEqual([]);
});

test('the soundscapes that viewers are told to ask for can be found: by their English names', () => {
  const prompts = languageFolders().map((lang) => readFiles(lang).core['twitch.points.soundscapePrompt']);
  // A prompt that is absent is listed too: the pattern then runs on the word "undefined" and finds
  // nothing.
  expect(prompts.filter((prompt) => !/rain.+forest/.test(prompt))).toEqual([]);
});

const model = {
  'timer.stop': 'Stop',
  'timer.start': 'Start · {n}m',
  'timer.today#one': '1 session today',
  'timer.today#other': '{n} sessions today',
  'onboard.point': 'am a *gentle* buddy.\nYours',
};

/**
 * Polish needs four plural forms where English has two, so few and many are measured against the
 * English #other.
 */
const polish: Catalog = {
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
    [{ ...polish, 'timer.start': 'Start · {m}m' }, ['timer.start has {m}, English has not', 'timer.start lacks {n}']],
    [{ ...polish, 'timer.today#few': 'sesje dzisiaj' }, ['timer.today#few lacks {n}']],
    [{ ...polish, 'timer.today': 'Sesje' }, ['timer.today is no entry']],
    [{ ...polish, 'timer.go': 'Start' }, ['timer.go is no entry']],
    [{ ...polish, 'timer.stop': ' ' }, ['timer.stop is empty or begins or ends with a blank']],
    [{ ...polish, 'timer.stop': 'Zatrzymaj...' }, ['timer.stop has ..., which is …']],
    [{ ...polish, 'timer.stop': 'Zatrzymaj 🌱' }, ['timer.stop has 🌱, English has not']],
  ];
  for (const [catalog, faults] of cases) expect(catalogFaults('pl', catalog, model)).toEqual(faults);
  // Two marks differ, and each counts twice: the text has 0 line breaks and 0 asterisks, which
  // English has not, and lacks 1 line break and 2 asterisks.
  expect(catalogFaults('pl', { ...polish, 'onboard.point': 'jestem łagodnym kumplem. Twoim' }, model)).toHaveLength(4);
  expect(missingTexts('pl', gaps, model)).toEqual(['timer.stop has no text', 'timer.today#few has no text']);
});

test('where the form for one stands beside other numbers too, it names them', () => {
  const texts = { 'timer.today#one': 'one session', 'timer.today#other': '{n} sessions' };
  const lacks = (lang: string) => catalogFaults(lang, texts, model).length;
  // In the first three, "one" is for 1 alone, so the number may be left out. Ukrainian uses it for
  // 21 too, French for 0, so there {n} is missed.
  expect(['en', 'de', 'pl', 'uk', 'fil', 'fr', 'hi', 'bn'].map(lacks)).toEqual([0, 0, 0, 1, 1, 1, 1, 1]);
});

test('English stands in for a missing text, never beside forms of the other language', () => {
  const half = { 'timer.stop': 'Zatrzymaj', 'timer.today#other': '{n} sesji dzisiaj' };
  // The English timer.today#one stays out, because the catalog has its own #other for that key.
  expect(fillGaps(half, model)).toEqual({
    'timer.stop': 'Zatrzymaj',
    'timer.today#other': '{n} sesji dzisiaj',
    'timer.start': model['timer.start'],
    'onboard.point': model['onboard.point'],
  });
});
