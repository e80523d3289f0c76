import type { PlayerState } from '../../../shared/media/player';
import { ALL } from '../../../shared/media/queue';
import { sameValue } from '../sync/same';
import { musicKept } from './kept';

/** What the player does now; every change is told as the fields that are not as they were. */
export interface Store {
  get(): PlayerState;
  set(change: Partial<PlayerState>): void;
}

/** Nothing is loaded, or on its way. */
export const IDLE = {
  track: null,
  playing: false,
  currentTime: 0,
  duration: 0,
  loadingId: null,
  loadingPct: null,
  error: null,
  pendingStop: false,
} satisfies Partial<PlayerState>;

export function createStore(onChange: (changed: Partial<PlayerState>, state: PlayerState) => void): Store {
  let state: PlayerState = {
    ...IDLE,
    queue: [],
    scope: ALL,
    favoritesOnly: false,
    loopMode: musicKept.loop.read(),
    shuffle: musicKept.shuffle.read(),
    volume: musicKept.volume.read(),
    recents: musicKept.recents.read(),
    offline: null,
  };
  return {
    get: () => state,
    set(change) {
      const fields = Object.entries(change).filter(
        ([field, value]) => !sameValue(state[field as keyof PlayerState], value),
      );
      if (fields.length === 0) return;
      const changed: Partial<PlayerState> = Object.fromEntries(fields);
      state = { ...state, ...changed };
      onChange(changed, state);
    },
  };
}
