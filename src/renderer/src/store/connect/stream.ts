import { useTovrin } from '../index';
import { quietly, type Source } from './source';

/** What a stream shows of the user. It begins once the look and the seat are known: a scene before would be one of nobody. */
export const followStream: Source = () => {
  let end = () => {};
  let isOver = false;
  async function begin(): Promise<void> {
    const { tellScene } = await import('../../stream/scene');
    if (!isOver) end = tellScene();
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
