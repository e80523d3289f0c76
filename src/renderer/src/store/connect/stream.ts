import { firstFrame } from '../../start/firstFrame';
import { useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

/**
 * The user's scene on a stream, and the wishes of its viewers. It begins once the look and the seat are known: a scene
 * before would be one of nobody.
 */
export const followStream: Source = () => {
  let end = () => {};
  let isOver = false;
  async function begin(): Promise<void> {
    await firstFrame();
    const [{ tellScene }, { hearViewers }] = await Promise.all([
      import('../../stream/scene'),
      import('../../stream/viewers'),
    ]);
    if (!isOver) end = endAll(tellScene(), hearViewers());
  }
  const unsubscribe = useTovrin.subscribe(({ hydrated }) => {
    if (!hydrated) return;
    unsubscribe();
    requestIdleCallback(() => quietly(begin()));
  });
  return () => {
    isOver = true;
    unsubscribe();
    end();
  };
};
