import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../test/support/storage';
import { createLanguage } from './language';
import type { SettingsDocument } from './settings';

const language = (setting: unknown, locale = 'nl-BE', texts?: string) =>
  createLanguage({
    settings: { getSettings: () => ({ prefs: { language: setting } }) as unknown as SettingsDocument },
    locale: () => locale,
    texts,
  });

test('the core speaks the chosen language, or the system’s', () => {
  const cases: [setting: unknown, locale: string, wanted: string][] = [
    ['de', 'nl-BE', 'de'],
    ['system', 'nl-BE', 'nl'],
    [undefined, 'pt-BR', 'pt-BR'],
    ['klingon', '', 'en'],
  ];
  for (const [setting, locale, wanted] of cases) expect(language(setting, locale).resolveMainLang()).toBe(wanted);
});

test('texts follow the language; one that is unknown or has no texts is English', () => {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  writeFileSync(join(dataFolder, 'fr.json'), '{"tray.quit":"Quitter {name}"}');
  const { getLang, setLang, mt } = language('system', 'nl-BE', dataFolder);
  const spoken = ['en', 'fr', 'de', 'xx'].map((lang) => {
    setLang(lang);
    return [getLang(), mt('tray.quit', { name: 'Mochi' })];
  });
  expect(spoken).toEqual([
    ['en', 'Quit Mochi'],
    ['fr', 'Quitter Mochi'],
    ['de', 'Quit Mochi'],
    ['en', 'Quit Mochi'],
  ]);
});
