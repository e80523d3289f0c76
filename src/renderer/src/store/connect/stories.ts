import { firstFrame } from '../../start/firstFrame';
import { pageMode } from '../../start/mode';
import { useTovrin } from '../index';
import { quietly, type Source } from './source';

/**
 * The stories that can be played again. Nobody waits for them: they are looked up, and kept for later versions, while
 * nothing else goes on.
 */
export const followStories: Source = () => {
  if (pageMode() !== 'panel') return () => {};
  const { getState, setState, subscribe } = useTovrin;
  let ended = false;
  async function look(): Promise<void> {
    await firstFrame();
    const { keepStories } = await import('../archive/archive');
    const stories = await keepStories();
    if (ended) return;
    setState({ stories });
    getState().refreshStoriesUnseen();
  }
  const end = subscribe((state, before) => {
    if (state.hydrated && !before.hydrated) requestIdleCallback(() => quietly(look()));
  });
  return () => {
    ended = true;
    end();
  };
};
