import { expect, test } from 'vitest';
import { createLanguage } from './language';
import type { SettingsDocument } from './settings';

const language = (setting: unknown, locale = 'nl-BE') =>
  createLanguage({
    settings: { getSettings: () => ({ prefs: { language: setting } }) as unknown as SettingsDocument },
    locale: () => locale,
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

test('texts follow the language; an unknown one is English', () => {
  const { getLang, setLang, mt } = language('system');
  expect(getLang()).toBe('en');
  setLang('fr');
  expect(getLang()).toBe('fr');
  setLang('xx');
  expect(getLang()).toBe('en');
  expect(mt('tray.quit', { name: 'Mochi' })).toBe('Quit Mochi');
});
