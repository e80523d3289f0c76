import { useTovrin } from '../index';
import { quietly, type Source } from './source';

/** The service says at once what happens on the user's other devices, and to other people. For who is signed in. */
export const followLive: Source = () => {
  const { getState, subscribe } = useTovrin;
  let listener: number | null = null;
  let close = () => {};

  function follow({ account, hydrated }: ReturnType<typeof getState>): void {
    const id = (hydrated && account?.signedIn && account.id) || null;
    if (id === listener) return;
    close();
    listener = id;
    if (id === null) return;
    let isOver = false;
    close = () => {
      isOver = true;
    };
    quietly(
      import('./channels').then(({ openChannels }) => {
        if (!isOver) close = openChannels();
      }),
    );
  }

  follow(getState());
  const end = subscribe(follow);
  return () => {
    end();
    close();
  };
};
