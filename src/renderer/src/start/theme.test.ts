import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { cachedTheme, THEMES } from './theme';

const fails = () => {
  throw new Error('not to be had');
};

test.each<[saved: string | null | undefined, kept: string | null | typeof fails, dark: boolean | null, string]>([
  ['nord', 'latte', false, 'nord'],
  // Never chosen: the system decides, whatever this page showed before.
  [null, 'latte', true, 'tovrin'],
  [null, 'latte', false, 'tovrin-light'],
  ['a theme of a later version', 'latte', true, 'latte'],
  [undefined, 'latte', true, 'latte'],
  [undefined, 'toString', true, 'tovrin'],
  [undefined, fails, false, 'tovrin-light'],
  [undefined, null, null, 'tovrin-light'],
])('saved %s, kept %s, dark %s: %s', (saved, kept, dark, theme) => {
  const answer = (value: unknown) => () => (value === fails ? fails() : value);
  vi.stubGlobal('window', { startup: { theme: saved } });
  vi.stubGlobal('localStorage', { getItem: answer(kept) });
  vi.stubGlobal('matchMedia', dark === null ? fails : () => ({ matches: dark }));
  expect(cachedTheme()).toBe(theme);
});

test('a page that is loaded anew keeps the theme that was chosen since its window opened', () => {
  vi.stubGlobal('window', { startup: { theme: 'nord' } });
  vi.stubGlobal('localStorage', { getItem: () => 'latte' });
  vi.stubGlobal('performance', { getEntriesByType: () => [{ type: 'reload' }] });
  expect(cachedTheme()).toBe('latte');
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
