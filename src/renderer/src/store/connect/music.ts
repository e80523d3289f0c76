import type { PlayerState } from '../../../../shared/media/player';
import { useTovrin } from '../index';
import { quietly, type Source } from './source';

/** Follows the hidden player. */
export const followMusic: Source = () => {
  const { hearPlayer } = useTovrin.getState();
  // Changes that come while the whole state is on its way are newer.
  let news: Partial<PlayerState> | null = {};
  const end = window.api.music.onState((changed) => {
    if (news) news = { ...news, ...changed };
    hearPlayer(changed);
  });
  quietly(
    window.api.music
      .getState()
      .then((state) => state && hearPlayer({ ...state, ...news }, false))
      .finally(() => {
        news = null;
      }),
  );
  return end;
};
