import type { Shell } from '../../shell/contract';
import type { Ending } from '../ending';
import type { PageOptions } from './mainWindow';
import type { Windows } from './register';

interface Parts {
  shell: Pick<Shell, 'windows'>;
  windows: Pick<Windows, 'get' | 'set'>;
  ending: Pick<Ending, 'quitting'>;
  pages: PageOptions;
}

/** After a life of this length a death has nothing to do with the one before. */
const GOOD_LIFE_MS = 60_000;
const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 5 * 60_000;

/**
 * Opens the hidden window whose page plays music and soundscapes, whatever happens to the main window. When its page
 * dies, another takes its place at once; one that keeps dying comes back after longer and longer pauses.
 */
export function openPlayer({ shell, windows, ending, pages }: Parts): void {
  let pause = 0;

  function open() {
    if (ending.quitting || windows.get('player')) return;
    const openedAt = performance.now();
    const window = shell.windows.open({
      title: 'Tovrin',
      look: 'hidden',
      background: '#000000',
      bounds: { width: 360, height: 180 },
      content: { query: { mode: 'player' }, facts: pages.facts() },
      inspector: pages.inspector,
    });
    windows.set('player', window);
    window.page.onGone(() => {
      if (ending.quitting) return;
      window.destroy();
      if (performance.now() - openedAt >= GOOD_LIFE_MS) pause = 0;
      setTimeout(open, pause);
      pause = Math.min(pause * 2 || FIRST_PAUSE_MS, LONGEST_PAUSE_MS);
    });
  }
  open();
}
