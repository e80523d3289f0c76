import { IDLE, type PlayerState } from '../../../shared/media/player';
import { ALL } from '../../../shared/media/queue';
import { musicKept } from './kept';

/** Before anything has played in this run; also what a window shows until it has heard of the player. */
export const initialPlayer = (): PlayerState => ({
  ...IDLE,
  queue: [],
  scope: ALL,
  favoritesOnly: false,
  loopMode: musicKept.loop.read(),
  shuffle: musicKept.shuffle.read(),
  volume: musicKept.volume.read(),
  recents: musicKept.recents.read(),
  offline: null,
});
