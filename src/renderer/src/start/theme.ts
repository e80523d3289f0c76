import { own } from '../../../shared/read';

/** The ten themes of `styles/tokens.css`, and whether each is a light one. */
export const THEMES = {
  tovrin: { light: false },
  indigo: { light: false },
  dracula: { light: false },
  nord: { light: false },
  catppuccin: { light: false },
  gruvbox: { light: false },
  'tovrin-light': { light: true },
  solarized: { light: true },
  github: { light: true },
  latte: { light: true },
} as const;

export type ThemeId = keyof typeof THEMES;

const DEFAULT_THEME: ThemeId = 'tovrin-light';

const KEPT = 'tovrin-theme';

export const isThemeId = (value: unknown): value is ThemeId =>
  typeof value === 'string' && own(THEMES, value) !== undefined;

export function systemTheme(): ThemeId {
  try {
    return matchMedia('(prefers-color-scheme: dark)').matches ? 'tovrin' : 'tovrin-light';
  } catch {
    return DEFAULT_THEME;
  }
}

/**
 * The theme of the first frame, before anything is loaded: the saved one. While none was ever chosen, the system's. A page
 * that is loaded anew, or that does not know the saved one, shows what it showed last.
 */
export function cachedTheme(): ThemeId {
  const saved = window.startup?.theme;
  const [loaded] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (loaded?.type !== 'reload') {
    if (saved === null) return systemTheme();
    if (isThemeId(saved)) return saved;
  }
  try {
    const kept = localStorage.getItem(KEPT);
    if (isThemeId(kept)) return kept;
  } catch {
    // No storage: the system knows whether it is dark.
  }
  return systemTheme();
}

export function applyTheme(theme: ThemeId): void {
  document.documentElement.dataset.theme = theme;
  try {
    localStorage.setItem(KEPT, theme);
  } catch {
    // Only the first frame of a page without the core would want it.
  }
}
