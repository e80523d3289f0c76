import { notice } from './operation';

export const tray = {
  /** A PNG picture of the pet as a data address. The program has no tray before the first one. */
  setIcon: notice<(dataUrl: string) => void>('tray:set-icon'),
};
