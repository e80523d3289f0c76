import { randomUUID } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Json } from '../../../src/shared/read';
import type { Channel } from './channels';

interface Session {
  id: string;
  socket: WebSocket;
  /** The events that it hears, and of which channel. */
  hears: Map<string, Channel>;
  timers: NodeJS.Timeout[];
}

export const EVENTS_PATH = '/eventsub/ws';
/** A connection that subscribes to nothing has to go. */
const UNUSED_MS = 10_000;
/** So long the old connection stays after it was asked to move. */
const MOVE_MS = 30_000;

/** Tells programs what happens on channels, over WebSocket. */
export type EventSub = ReturnType<typeof createEventSub>;

export function createEventSub() {
  const server = new WebSocketServer({ noServer: true });
  const sessions = new Set<Session>();
  let opened = 0;
  const manner = {
    /** No connection is welcomed; or none hears anything from now on, not even that it is alive. */
    mood: 'well' as 'well' | 'refusing' | 'silent',
    saysTwice: false,
    keepaliveSeconds: 10,
  };

  function send({ socket }: Session, type: string, payload: Json, more: Json = {}): void {
    if (manner.mood === 'silent') return;
    const metadata = { message_id: randomUUID(), message_type: type, message_timestamp: new Date().toISOString() };
    const message = JSON.stringify({ metadata: { ...metadata, ...more }, payload });
    for (let time = 0; time < (manner.saysTwice ? 2 : 1); time += 1) socket.send(message);
  }

  function begin(socket: WebSocket, from?: Session): void {
    opened += 1;
    const session: Session = { id: from?.id ?? randomUUID(), socket, hears: from?.hears ?? new Map(), timers: [] };
    sessions.add(session);
    const later = (ms: number, act: () => void) => session.timers.push(setTimeout(act, ms));
    socket.on('close', () => {
      sessions.delete(session);
      for (const timer of session.timers) clearTimeout(timer);
    });
    socket.on('message', () => socket.close(4001, 'client sent inbound traffic'));
    later(UNUSED_MS, () => session.hears.size === 0 && socket.close(4003, 'connection unused'));
    const alive = () => {
      send(session, 'session_keepalive', {});
      later(manner.keepaliveSeconds * 1000, alive);
    };
    const { id } = session;
    send(session, 'session_welcome', {
      session: { id, status: 'connected', keepalive_timeout_seconds: manner.keepaliveSeconds, reconnect_url: null },
    });
    later(manner.keepaliveSeconds * 1000, alive);
  }

  server.on('connection', (socket: WebSocket, { url = '' }: IncomingMessage) => {
    const moved = new URL(url, 'http://twitch').searchParams.get('from');
    const from = moved ? [...sessions].find(({ id }) => id === moved) : undefined;
    if (moved && !from) socket.close(4007, 'invalid reconnect');
    else begin(socket, from);
  });

  /** Of a channel, once for each program: the newest connection of a session counts. */
  const listeners = (type: string, on: Channel): Session[] => [
    ...new Map(
      [...sessions].filter(({ hears }) => hears.get(type) === on).map((session) => [session.id, session]),
    ).values(),
  ];

  return {
    manner,
    connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
      if (manner.mood === 'refusing') socket.destroy();
      else server.handleUpgrade(request, socket, head, (open) => server.emit('connection', open, request));
    },
    /** The status that the question for a subscription is answered with. */
    subscribe(id: unknown, type: string, on: Channel): number {
      const session = [...sessions].find((session) => session.id === id);
      if (!session) return 400;
      if (session.hears.get(type) === on) return 409;
      session.hears.set(type, on);
      return 202;
    },
    tell(type: string, on: Channel, event: Json): void {
      for (const session of listeners(type, on)) {
        const payload = { subscription: { type, status: 'enabled' }, event };
        send(session, 'notification', payload, { subscription_type: type, subscription_version: '1' });
      }
    },
    /** The user has taken back what they allowed, or has changed their password. */
    revoke(on: Channel, status = 'authorization_revoked'): void {
      for (const session of sessions) {
        for (const [type, channel] of session.hears) {
          if (channel !== on) continue;
          session.hears.delete(type);
          send(session, 'revocation', { subscription: { type, status } }, { subscription_type: type });
        }
      }
    },
    /** Asks everybody to move; `address` is where to. */
    askToMove(address: string): void {
      for (const session of sessions) {
        const reconnect_url = `${address}?from=${session.id}`;
        send(session, 'session_reconnect', { session: { id: session.id, status: 'reconnecting', reconnect_url } });
        session.timers.push(setTimeout(() => session.socket.close(4004, 'reconnect grace time expired'), MOVE_MS));
      }
    },
    talkNonsense(): void {
      for (const { socket } of sessions) for (const said of ['', '{', '[]', '{"metadata":7}']) socket.send(said);
    },
    cutOff(): void {
      for (const { socket } of sessions) socket.terminate();
    },
    /** How many connections are open now, and how many ever were. */
    open: () => sessions.size,
    opened: () => opened,
    hears: (type: string, on: Channel) => listeners(type, on).length > 0,
  };
}
