import { createHmac, randomInt } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { type Json, record, text } from '../../src/shared/read';
import type { Person } from './people';

/** The application's name on the live server, and its key for signing. */
export const KEY = 'stand-in';
const SECRET = 'kept-by-the-service';

interface Member {
  user_id: string;
  user_info: Json;
}

interface Caller {
  id: string;
  socket: WebSocket;
  /** The channels that it is in, with whom it is there as in presence channels. */
  channels: Map<string, Member | null>;
}

/** Lets a connection into a private channel, or into a presence channel as this member. */
export function grant(socketId: string, channel: string, member?: Member) {
  const channel_data = member && JSON.stringify(member);
  const signed = [socketId, channel, ...(channel_data ? [channel_data] : [])].join(':');
  const auth = `${KEY}:${createHmac('sha256', SECRET).update(signed).digest('hex')}`;
  return { auth, ...(channel_data && { channel_data }) };
}

/** The live channels, over the Pusher protocol. */
export type Live = ReturnType<typeof createLive>;

export function createLive() {
  const server = new WebSocketServer({ noServer: true });
  const callers = new Set<Caller>();
  let mood: 'well' | 'refusing' | 'silent' = 'well';

  function send({ socket }: Caller, event: string, data: unknown, channel?: string): void {
    if (mood !== 'silent') socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));
  }
  const inside = (channel: string) => [...callers].filter(({ channels }) => channels.has(channel));
  const membersOf = (channel: string) =>
    new Map(inside(channel).map(({ channels }) => [channels.get(channel)?.user_id ?? '', channels.get(channel)]));

  function tell(channel: string, event: string, data: unknown = {}): void {
    for (const caller of inside(channel)) send(caller, event, data, channel);
  }

  function join(caller: Caller, { channel: name, auth, channel_data }: Json): void {
    const channel = text(name);
    if (caller.channels.has(channel)) return;
    const member = channel_data ? (JSON.parse(text(channel_data)) as Member) : null;
    const open = !/^(private|presence)-/.test(channel);
    if (!open && auth !== grant(caller.id, channel, member ?? undefined).auth) {
      send(caller, 'pusher:error', { code: 4009, message: 'The signature is wrong.' });
      return;
    }
    const present = membersOf(channel);
    if (member && !present.has(member.user_id)) tell(channel, 'pusher_internal:member_added', member);
    caller.channels.set(channel, member);
    const members = [...membersOf(channel).entries()];
    const presence = {
      count: members.length,
      ids: members.map(([id]) => id),
      hash: Object.fromEntries(members.map(([id, there]) => [id, there?.user_info])),
    };
    send(caller, 'pusher_internal:subscription_succeeded', member ? { presence } : {}, channel);
  }

  function leave({ channels }: Caller, channel: string): void {
    const member = channels.get(channel);
    channels.delete(channel);
    // They may still be there with another device.
    if (member && !membersOf(channel).has(member.user_id)) {
      tell(channel, 'pusher_internal:member_removed', { user_id: member.user_id });
    }
  }

  server.on('connection', (socket) => {
    const caller: Caller = { id: `${randomInt(1e9)}.${randomInt(1e9)}`, socket, channels: new Map() };
    callers.add(caller);
    socket.on('message', (message) => {
      const { event, data } = record(JSON.parse(String(message)));
      if (event === 'pusher:ping') send(caller, 'pusher:pong', {});
      if (event === 'pusher:subscribe') join(caller, record(data));
      if (event === 'pusher:unsubscribe') leave(caller, text(record(data).channel));
    });
    socket.on('close', () => {
      callers.delete(caller);
      for (const channel of [...caller.channels.keys()]) leave(caller, channel);
    });
    send(caller, 'pusher:connection_established', { socket_id: caller.id, activity_timeout: 120 });
  });

  const cutOff = () => {
    for (const { socket } of callers) socket.terminate();
  };

  return {
    /** For the HTTP server's upgrades. */
    connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
      const { pathname } = new URL(request.url ?? '', 'http://service');
      if (mood === 'refusing' || pathname !== `/app/${KEY}`) socket.destroy();
      else server.handleUpgrade(request, socket, head, (open) => server.emit('connection', open, request));
    },

    /** Says something in any channel: `presence-room.4`. */
    tell,
    /** Tells all devices of a person. */
    toPerson: ({ id }: Pick<Person, 'id'>, kind: string, more: Json = {}) =>
      tell(`private-user.${id}`, 'signal', { kind, ...more }),
    /** Tells the members of a group. */
    toGroup: (id: number, kind: string, more: Json = {}) => tell(`private-group.${id}`, 'signal', { kind, ...more }),
    musicChanged: (trackId?: number) => tell('music', 'updated', { trackId }),
    backgroundsChanged: () => tell('backgrounds', 'updated'),

    /** The listeners of a channel: tests wait for it before they expect news to arrive. */
    listeners: (channel: string) => inside(channel).length,
    /** Ends every connection; a page that comes again is let in. */
    cutOff,
    /** From now on nobody is connected, or everybody hears nothing, until all is well again. */
    set(next: typeof mood): void {
      mood = next;
      if (mood === 'refusing') cutOff();
    },
  };
}
