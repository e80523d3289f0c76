import type { WindowMode } from '../../../shared/settings';

/** The main window shows the panel or the companion; the player and the picture of the pet have hidden windows. */
export type PageMode = WindowMode | 'player' | 'peticon';

export function pageMode(): PageMode {
  const mode = new URLSearchParams(location.search).get('mode');
  return mode === 'companion' || mode === 'player' || mode === 'peticon' ? mode : 'panel';
}

/** How the main window's page begins, and stays: another mode is another window. */
export const initialMode = (): WindowMode => (pageMode() === 'companion' ? 'companion' : 'panel');

/** This window takes the place of another, and goes on where the user was in that. */
export const isHandedOver = (): boolean => new URLSearchParams(location.search).get('handoff') === '1';
