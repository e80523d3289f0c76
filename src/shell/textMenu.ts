import type { MenuItem } from './contract';

/** The actions at the place of a right click. */
export interface TextActions {
  cut: boolean;
  copy: boolean;
  paste: boolean;
}

/** The menu of a right click. `suggestions` are for the misspelt word under it, and `replace` puts one in its place. */
export const textMenu = (
  { cut, copy, paste }: TextActions,
  suggestions: string[] = [],
  replace: (word: string) => void = () => {},
): MenuItem[] => [
  ...suggestions.map((word) => ({ label: word, click: () => replace(word) })),
  ...(suggestions.length ? [{ role: 'separator' }] : []),
  { role: 'cut', enabled: cut },
  { role: 'copy', enabled: copy },
  { role: 'paste', enabled: paste },
];
