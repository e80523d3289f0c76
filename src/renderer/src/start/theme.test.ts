import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { cachedTheme, THEMES } from './theme';

const fails = () => {
  throw new Error('not to be had');
};

test.each<[saved: string | null | typeof fails, kept: string | null | typeof fails, dark: boolean | null, string]>([
  ['nord', 'latte', false, 'nord'],
  // Never chosen: the system decides, whatever this page showed before.
  [null, 'latte', true, 'tovrin'],
  [null, 'latte', false, 'tovrin-light'],
  ['a theme of a later version', 'latte', true, 'latte'],
  [fails, 'latte', true, 'latte'],
  [fails, 'toString', true, 'tovrin'],
  [fails, fails, false, 'tovrin-light'],
  [fails, null, null, 'tovrin-light'],
])('saved %s, kept %s, dark %s: %s', (saved, kept, dark, theme) => {
  const answer = (value: unknown) => () => (value === fails ? fails() : value);
  vi.stubGlobal('window', { api: { prefs: { initialTheme: answer(saved) } } });
  vi.stubGlobal('localStorage', { getItem: answer(kept) });
  vi.stubGlobal('matchMedia', dark === null ? fails : () => ({ matches: dark }));
  expect(cachedTheme()).toBe(theme);
});

test('the style sheet has the same themes, light and dark', () => {
  const styles = readFileSync(new URL('../styles/tokens.css', import.meta.url), 'utf8');
  const named = (rule: string) => [...rule.matchAll(/data-theme="([^"]+)"/g)].map(([, name]) => name);
  for (const scheme of ['light', 'dark']) {
    const selectors = styles.match(new RegExp(`([^{}]*)\\{\\s*color-scheme: ${scheme}`))?.[1] ?? '';
    const themes = Object.entries(THEMES).filter(([, { light }]) => light === (scheme === 'light'));
    expect(named(selectors).sort()).toEqual(themes.map(([id]) => id).sort());
  }
});
