import { music } from '../../bridge/music';
import type { PlayerState } from '../../shared/media/player';
import { isRecord } from '../../shared/read';
import type { ShellPage } from '../../shell/contract';
import { type HandlersOf, tell } from '../bridge/serve';
import { isShown, type MainWindow } from '../windows/mainWindow';
import type { Windows } from '../windows/register';

type Relayed = 'remote' | 'pushState' | 'pushPosition' | 'getState';

/** Carries commands to the player and tells the main window what it does; the last state is there for later windows. */
export interface Relay {
  handlers: Pick<HandlersOf<typeof music>, Relayed>;
}

interface Parts {
  windows: Pick<Windows, 'get' | 'tellMain' | 'onPageGone'>;
  main: Pick<MainWindow, 'onOpen'>;
}

export function createRelay({ windows, main }: Parts): Relay {
  let state: PlayerState | null = null;
  /** The main window has not heard of the position yet: nobody would see it. */
  let isBehind = false;
  const player = () => windows.get('player')?.page;
  const isPlayer = (page: ShellPage) => player()?.id === page.id;

  function tellState(next: PlayerState): void {
    state = next;
    windows.tellMain(music.onState, next);
    isBehind = false;
  }
  function tellPosition(): void {
    if (!state) return;
    const window = windows.get('main');
    isBehind = !window || !isShown(window);
    const { currentTime, duration } = state;
    if (!isBehind) windows.tellMain(music.onPosition, { currentTime, duration });
  }
  const catchUp = () => {
    if (isBehind) tellPosition();
  };
  main.onOpen((window) => {
    window.onShow(catchUp);
    window.onRestore(catchUp);
  });
  // The next player may take minutes to come, and silence must not be shown as music.
  windows.onPageGone(() => {
    if (state && player()?.crashed !== false) tellState({ ...state, ...SILENCE });
  });

  return {
    handlers: {
      remote: (command) => void tell(player(), music.onRemote, ...(command as never)),
      pushState([next], { page }) {
        if (isPlayer(page) && isRecord(next)) tellState(next as unknown as PlayerState);
      },
      pushPosition([next], { page }) {
        if (!state || !isPlayer(page) || !isRecord(next)) return;
        state = { ...state, ...next };
        tellPosition();
      },
      getState: () => state,
    },
  };
}

const SILENCE = {
  track: null,
  playing: false,
  currentTime: 0,
  duration: 0,
  loadingId: null,
  loadingPct: null,
  error: null,
  pendingStop: false,
} satisfies Partial<PlayerState>;
