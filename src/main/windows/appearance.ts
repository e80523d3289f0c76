import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { own, text } from '../../shared/read';
import type { Preferences, WindowMode } from '../../shared/settings';
import type { Shell } from '../../shell/contract';
import type { Language } from '../language';

const DARK = '#0f1120';
const LIGHT_THEMES: Readonly<Record<string, string>> = {
  'tovrin-light': '#f6f5ff',
  solarized: '#fdf6e3',
  github: '#ffffff',
  latte: '#eff1f5',
};

/** The ground of the panel until its page draws its own. */
export function firstFrameColour(theme: unknown, systemIsDark: boolean): string {
  if (!theme) return systemIsDark ? DARK : '#f6f5ff';
  return own(LIGHT_THEMES, text(theme)) ?? DARK;
}

export function isDark({ theme, followSystemTheme }: Preferences, systemIsDark: boolean): boolean {
  return !theme || followSystemTheme ? systemIsDark : own(LIGHT_THEMES, text(theme)) === undefined;
}

/** The pet's name as the system shows it. On stream, nobody learns the name that the user gave it. */
export const osPetName = ({ streamerMode, petName }: Preferences): string =>
  (!streamerMode && text(petName).trim()) || 'Tovrin';

export function appTitle(prefs: Preferences, mt: Language['mt']): string {
  const name = osPetName(prefs);
  return name.toLowerCase() === 'tovrin' ? name : `${name} ${mt('main.titleSuffix')}`;
}

/** The companion's title never changes: streaming software finds the window by it. */
export const windowTitle = (mode: WindowMode, panelTitle: string): string =>
  mode === 'companion' ? 'Tovrin Pop-out' : panelTitle;

/** The program's own icon, where it ships with one. */
export function appIcon({ app, build }: Pick<Shell, 'app' | 'build'>): string | undefined {
  const names = build.platform === 'win32' ? ['icon.ico', 'icon.png'] : ['icon.png'];
  return names.map((name) => join(app.resources, name)).find((file) => existsSync(file));
}
