import type { createRealtimeClient } from '../../sync/realtime/client';
import { type Tovrin, useTovrin } from '../index';
import { seldom } from '../pulses';

/** Hears who comes into the user's room, and who goes; answers the function that ends it. */
export function followRoomPresence({
  joinRoomPresence,
}: Pick<ReturnType<typeof createRealtimeClient>, 'joinRoomPresence'>): () => void {
  let room: unknown = null;
  /** Only the last one counts: the user may be back in a room before they have joined it the first time. */
  let joins = 0;
  let leave = () => {};

  function follow({ groupRoom }: Pick<Tovrin, 'groupRoom'>): void {
    const id = groupRoom?.id ?? null;
    if (id === room) return;
    room = id;
    joins += 1;
    const nth = joins;
    leave();
    leave = () => {};
    useTovrin.setState({ roomPresence: [] });
    if (id === null) return;
    const isWanted = () => nth === joins;
    let present: Tovrin['roomPresence'] = [];
    const show = () => void (isWanted() && useTovrin.setState({ roomPresence: present }));
    // With each change, the service is asked who they are.
    const showChange = seldom(show);
    const join = joinRoomPresence(Number(id), (members) => {
      const isFirst = present.length === 0;
      present = members;
      if (isFirst) show();
      else showChange();
    });
    void join
      .then((unsubscribe) => {
        if (!unsubscribe) return;
        if (isWanted()) leave = unsubscribe;
        else unsubscribe();
      })
      .catch(() => undefined);
  }

  follow(useTovrin.getState());
  const end = useTovrin.subscribe(follow);
  return () => {
    end();
    follow({ groupRoom: null });
  };
}
