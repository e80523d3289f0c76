/*
 * Checks how a language is chosen and how the core's texts follow it, with a temporary folder as
 * the built texts. Only French and Brazilian Portuguese get a file there, so any other language
 * shows the fallback.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../test/support/storage';
import { createLanguage } from './language';
import type { SettingsDocument } from './settings';

const language = (setting: unknown, locale: string, texts: string) =>
  createLanguage({
    settings: { getSettings: () => ({ prefs: { language: setting } }) as unknown as SettingsDocument },
    locale: () => locale,
    texts,
  });

test('the core speaks the chosen language, or the system’s; where it has no texts, English', () => {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  for (const lang of ['fr', 'pt-BR']) writeFileSync(join(dataFolder, `${lang}.json`), '{"tray.quit":"Quitter {name}"}');
  // A choice without texts gives way to the system's language before English: 'nl' on a 'fr-BE'
  // system gives 'fr'. The region is dropped for 'fr-BE' but kept for 'pt-BR', which has a file of
  // its own.
  const cases: [setting: unknown, locale: string, wanted: string][] = [
    ['fr', 'en-GB', 'fr'],
    ['system', 'fr-BE', 'fr'],
    [undefined, 'pt-BR', 'pt-BR'],
    ['klingon', '', 'en'],
    ['nl', 'fr-BE', 'fr'],
    ['system', 'nl-BE', 'en'],
  ];
  for (const [setting, locale, wanted] of cases) {
    expect(language(setting, locale, dataFolder).resolveMainLang(), locale).toBe(wanted);
  }
  const { getLang, setLang, onLang, mt } = language('system', 'nl-BE', dataFolder);
  const spoken: unknown[] = [];
  onLang(() => spoken.push([getLang(), mt('tray.quit', { name: 'Mochi' })]));
  // Listeners hear each call, even one that changes nothing: 'de' and 'xx' both end in English,
  // yet both are reported.
  for (const lang of ['en', 'fr', 'de', 'xx']) setLang(lang);
  expect(spoken).toEqual([
    ['en', 'Quit Mochi'],
    ['fr', 'Quitter Mochi'],
    ['en', 'Quit Mochi'],
    ['en', 'Quit Mochi'],
  ]);
});
