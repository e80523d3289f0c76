import { music } from '../../bridge/music';
import { IDLE, type PlayerState } from '../../shared/media/player';
import { isRecord } from '../../shared/read';
import { type HandlersOf, tell } from '../bridge/serve';
import { isShown, type MainWindow } from '../windows/mainWindow';
import type { Windows } from '../windows/register';

type Relayed = 'remote' | 'pushState' | 'getState';

/** Carries commands to the player and tells the main window what it does; the last state is there for later windows. */
export interface Relay {
  handlers: Pick<HandlersOf<typeof music>, Relayed>;
}

interface Parts {
  windows: Pick<Windows, 'get' | 'tellMain' | 'onPageGone'>;
  main: Pick<MainWindow, 'onOpen'>;
}

const moves = (changed: object) => Object.keys(changed).every((field) => field === 'currentTime');

export function createRelay({ windows, main }: Parts): Relay {
  let state: PlayerState | null = null;
  /** The main window has not heard of the position yet: nobody would see it. */
  let isBehind = false;
  const player = () => windows.get('player')?.page;

  function change(changed: Partial<PlayerState>): void {
    state = { ...(state as PlayerState), ...changed };
    const window = windows.get('main');
    if (moves(changed) && !(window && isShown(window))) isBehind = true;
    else windows.tellMain(music.onState, changed);
  }
  function catchUp(): void {
    if (isBehind && state) windows.tellMain(music.onState, { currentTime: state.currentTime });
    isBehind = false;
  }
  main.onOpen((window) => {
    window.onShow(catchUp);
    window.onRestore(catchUp);
  });
  // The next player may take minutes to come, and silence must not be shown as music.
  windows.onPageGone(() => {
    if (state && player()?.crashed !== false) change(IDLE);
  });

  return {
    handlers: {
      remote: (command) => void tell(player(), music.onRemote, ...(command as never)),
      pushState([changed], { page }) {
        // The first word of a player is its whole state.
        if (player()?.id === page.id && isRecord(changed) && (state || 'queue' in changed)) change(changed);
      },
      getState: () => state,
    },
  };
}
