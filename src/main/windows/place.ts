import type { Bounds } from '../../bridge/window';
import { record } from '../../shared/read';
import type { Displays, ShellWindow, Size } from '../../shell/contract';
import type { StartupLog } from '../startup/log';
import { cutPanel, isOnScreen, placeOnScreen, px } from './geometry';

interface Places {
  displays: Displays;
  log: Pick<StartupLog, 'note'>;
}

/** Where a window opens that was closed at `saved`. */
export function placeFor(saved: unknown, grip: boolean, { displays, log }: Places): Bounds {
  const bounds = placeOnScreen(saved, displays.all(), displays.primary(), grip);
  const { x, y } = record(saved);
  if (bounds.x !== px(x) || bounds.y !== px(y)) {
    log.note('warn', 'window: its saved place is on no screen now, so it opens centred');
  }
  return bounds;
}

/** Where a panel opens that was closed at `saved`, or was never open and has only a size. */
export function placePanel(saved: Size & Partial<Bounds>, places: Places): Size & Partial<Bounds> {
  const { displays } = places;
  const main = displays.primary();
  if (saved.x === undefined) return { ...saved, height: Math.min(saved.height, main.height) };
  return cutPanel(placeFor(saved, true, places), displays.all(), main);
}

/** Fetches a window back whose screen has gone. */
export function bringOnScreen(window: ShellWindow, grip: boolean, { displays, log }: Places): void {
  if (isOnScreen(window.bounds, displays.all(), grip)) return;
  window.setBounds(placeOnScreen(window.bounds, [], displays.primary(), grip));
  log.note('warn', 'window: it was on no screen, moved onto the main one');
}
