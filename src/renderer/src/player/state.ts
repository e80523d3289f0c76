import type { PlayerState } from '../../../shared/media/player';
import { sameValue } from '../../../shared/same';
import { initialPlayer } from './initial';

/** The player's present state; every change is told as the fields that are not as they were. */
export interface Store {
  get(): PlayerState;
  set(change: Partial<PlayerState>): void;
}

export function createStore(onChange: (changed: Partial<PlayerState>, state: PlayerState) => void): Store {
  let state = initialPlayer();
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
