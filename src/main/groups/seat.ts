import type { DeviceId } from '../device';
import { to } from '../service/address';
import type { Forward, Row } from '../service/forward';
import type { MarkSession, Since } from '../service/since';

/** Where the user of this device sits in a room of a group: the others must not wait for somebody who is gone. */
export interface RoomSeat {
  /** The call that takes it; it counts as held from before the request leaves. */
  joining(id: unknown, roomId: unknown): Row;
  leaving(id: unknown, roomId: unknown): Row;
  isHeld(): boolean;
  /** The program ends. */
  releaseOnQuit(): Promise<void>;
  /** Gives back the seat of somebody who has signed out. */
  leave(): Promise<void>;
}

interface Parts {
  forward: Pick<Forward, 'run'>;
  markSession: MarkSession;
  deviceId: DeviceId;
}

export function createRoomSeat({ forward, markSession, deviceId }: Parts): RoomSeat {
  let held: { id: unknown; roomId: unknown; since: Since } | null = null;

  const rowOf = (id: unknown, roomId: unknown): Row => ({
    ...to`POST /api/groups/${id}/rooms/${roomId}/leave`,
    body: { device_id: deviceId() },
  });

  async function giveBack(): Promise<void> {
    if (!held) return;
    const { id, roomId, since } = held;
    held = null;
    const as = since.token ? { token: since.token } : undefined;
    await forward.run({ ...rowOf(id, roomId), as }).catch(() => {});
  }

  return {
    joining(id, roomId) {
      held = { id, roomId, since: markSession() };
      return { ...to`POST /api/groups/${id}/rooms/${roomId}/join`, body: { device_id: deviceId() } };
    },
    leaving(id, roomId) {
      if (held?.id === id && held?.roomId === roomId) held = null;
      return rowOf(id, roomId);
    },
    isHeld: () => held !== null,
    releaseOnQuit: giveBack,
    leave: async () => {
      if (held?.since.sameToken() === false) await giveBack();
    },
  };
}
