import { type Json, record, text } from '../../../src/shared/read';
import { grant, KEY } from '../live';
import type { Person } from '../people';
import { memberRoute, reply } from '../router';

/** The rules for who may listen where. */
interface Doors {
  inGroup(person: Person, groupId: number): boolean;
  /** As whom a person is seen in a room; undefined when it is not theirs to enter. */
  inRoom(person: Person, roomId: number): Json | undefined;
}

/** Where the live channels are, and who is let in. */
export function realtimePaths({ inGroup, inRoom }: Doors) {
  let enabled = true;
  return {
    routes: [
      memberRoute('GET /api/realtime/config', ({ session: { person }, headers }) => {
        const { hostname: host, port } = new URL(`http://${headers.get('host')}`);
        return reply(200, { enabled, key: KEY, host, port: Number(port), scheme: 'ws', userId: person.id });
      }),
      memberRoute('POST /broadcasting/auth', ({ session: { person }, body }) => {
        const { socket_id, channel_name } = record(body);
        const [socket, channel] = [text(socket_id), text(channel_name)];
        const [, kind, digits] = /^(private-user|private-group|presence-room)\.(\d+)$/.exec(channel) ?? [];
        const id = Number(digits);
        if (kind === 'private-user' && id === person.id) return reply(200, grant(socket, channel));
        if (kind === 'private-group' && inGroup(person, id)) return reply(200, grant(socket, channel));
        const seen = kind === 'presence-room' ? inRoom(person, id) : undefined;
        if (!seen) return reply(403, { message: 'This channel is not yours.' });
        return reply(200, grant(socket, channel, { user_id: String(person.id), user_info: seen }));
      }),
    ],
    /** Whether the service has live channels at all. */
    offer(next: boolean) {
      enabled = next;
    },
  };
}
