import { useSyncExternalStore } from 'react';
import type { ThemePalette } from '../../lib/color/ink';
import type { Priority } from '../../shared/tasks';
import { onPageMark } from './pageMarks';

/** The colours of the theme, `#rrggbb`, for what is reckoned or drawn with them. */
export interface Palette extends ThemePalette {
  surface: string;
  accent2: string;
  focus: string;
  break: string;
  /** By priority. */
  bars: Readonly<Record<Priority, string>>;
}

const known = new Map<string | undefined, Palette>();

function current(): Palette {
  const { theme } = document.documentElement.dataset;
  const palette = known.get(theme) ?? read();
  // Before the styles are there, nothing is known of any theme.
  if (palette.canvas) known.set(theme, palette);
  return palette;
}

function read(): Palette {
  const style = getComputedStyle(document.documentElement);
  const value = (name: string) => style.getPropertyValue(name).trim();
  const color = (name: string) => value(`--color-${name}`);
  return {
    light: style.colorScheme === 'light',
    white: color('white'),
    canvas: color('canvas'),
    surface: color('surface'),
    accent: color('teal-400'),
    accent2: color('indigo-400'),
    focus: color('focus'),
    break: color('break'),
    bars: { low: value('--bar-low'), medium: value('--bar-medium'), high: value('--bar-high') },
  };
}

/** The theme's palette; components that use it are drawn again when the theme changes. */
export const usePalette = (): Palette => useSyncExternalStore(onPageMark, current);
