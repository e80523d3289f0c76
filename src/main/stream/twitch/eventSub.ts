import WebSocket from 'ws';
import { finite, type Json, numeric, record, text } from '../../../shared/read';
import { createRepeats } from './repeats';

/**
 * Hears what happens on the streamer's channel. One connection counts. When Twitch asks to move, the new one is opened
 * beside it and takes its place once it is welcomed.
 *
 *     stopped ──start──▶ connecting ──welcome──▶ subscribing ──at least one──▶ up
 *                            ▲                        │                        │
 *                            └──── 1 s … 60 s ◀── lost, silent or nothing subscribed
 */
export interface EventSub {
  start(): void;
  stop(): void;
  readonly connected: boolean;
}

/** The streamer's, as the service issues them; never on the disk. */
export interface TwitchCreds {
  accessToken: string;
  clientId: string;
  userId: string;
}
/** With `force` a fresh one, for a token that Twitch has refused. */
export type AskCreds = (force?: boolean) => Promise<TwitchCreds>;

interface Parts {
  wsUrl: string;
  subscriptionsUrl: string;
  creds: AskCreds;
  onEvent(type: string, event: Json): void;
  onRevocation(type: string, status: string): void;
  onConnection(up: boolean): void;
  fetch: typeof fetch;
}

const WELCOME_TIMEOUT_MS = 15_000;
const KEEPALIVE_GRACE_MS = 2_000;
const KEEPALIVE_MS = 10_000;
/** The longest that Twitch offers. */
const KEEPALIVE_MAX_MS = 600_000;
const ANSWER_MS = 12_000;
const backoffMs = (attempt: number): number => Math.min(60_000, 1_000 * 2 ** attempt);

const byBroadcaster = (id: string) => ({ broadcaster_user_id: id });

type Subscription = readonly [type: string, version: string, condition: (userId: string) => Json];

const SUBSCRIPTIONS: readonly Subscription[] = [
  ['stream.online', '1', byBroadcaster],
  ['stream.offline', '1', byBroadcaster],
  // The streamer counts as a moderator of their own channel.
  ['channel.follow', '2', (id) => ({ broadcaster_user_id: id, moderator_user_id: id })],
  ['channel.subscribe', '1', byBroadcaster],
  ['channel.subscription.gift', '1', byBroadcaster],
  ['channel.cheer', '1', byBroadcaster],
  ['channel.raid', '1', (id) => ({ to_broadcaster_user_id: id })],
  ['channel.channel_points_custom_reward_redemption.add', '1', byBroadcaster],
];

interface Link {
  socket: WebSocket;
  isHandoff: boolean;
  /** Ends it when it is not welcomed, or silent for too long. */
  limit?: NodeJS.Timeout;
  /** Asks again for what got no answer. */
  rest?: NodeJS.Timeout;
  /** Twitch has answered for all that it should tell. */
  isComplete?: boolean;
}

export function createEventSub(parts: Parts): EventSub {
  const { wsUrl, subscriptionsUrl, creds, onEvent, onRevocation, onConnection } = parts;
  let current: Link | null = null;
  let next: Link | null = null;
  let retry: NodeJS.Timeout | undefined;
  let running = false;
  let up = false;
  let attempt = 0;
  let keepaliveMs = KEEPALIVE_MS;
  const isRepeated = createRepeats();
  const revoked = new Set<string>();

  function setUp(now: boolean): void {
    if (up === now) return;
    up = now;
    onConnection(up);
  }
  function close(link: Link | null, code: number): void {
    if (!link) return;
    clearTimeout(link.limit);
    clearTimeout(link.rest);
    link.socket.removeAllListeners();
    // One that is closed while it opens still says that it has failed.
    link.socket.on('error', () => {});
    link.socket.close(code);
  }

  /** Opens a connection: a fresh one, or the one that Twitch asked to move to. */
  function open(address: string, isHandoff = false): void {
    let socket: WebSocket;
    try {
      socket = new WebSocket(address);
    } catch {
      if (!isHandoff) again();
      return;
    }
    const link: Link = { socket, isHandoff };
    if (isHandoff) next = link;
    else current = link;
    link.limit = setTimeout(() => lose(link), WELCOME_TIMEOUT_MS);
    socket.on('message', (data) => hear(link, String(data)));
    socket.on('close', () => lose(link));
    // The close that follows does the work.
    socket.on('error', () => {});
  }
  function again(): void {
    if (!running) return;
    clearTimeout(retry);
    retry = setTimeout(() => open(wsUrl), backoffMs(attempt));
    attempt += 1;
  }
  function lose(link: Link): void {
    if (link === next) {
      next = null;
      close(link, 4000);
      return;
    }
    if (!running || link !== current) return;
    current = null;
    close(link, 4000);
    setUp(false);
    again();
  }
  function stillThere(link: Link): void {
    clearTimeout(link.limit);
    link.limit = setTimeout(() => lose(link), keepaliveMs + KEEPALIVE_GRACE_MS);
  }

  function hear(link: Link, frame: string): void {
    let message: Json;
    try {
      message = record(JSON.parse(frame));
    } catch {
      return;
    }
    const { message_type, message_id, subscription_type } = record(message.metadata);
    const { session, subscription, event } = record(message.payload);
    if ((typeof message_id === 'string' && isRepeated(message_id)) || (link !== current && link !== next)) return;
    if (message_type === 'session_welcome') return void welcome(link, record(session));
    stillThere(link);
    const type = text(subscription_type) || text(record(subscription).type);
    if (message_type === 'session_reconnect') {
      const address = text(record(session).reconnect_url);
      if (address && !next) open(address, true);
    } else if (message_type === 'notification') {
      if (type && event) onEvent(type, record(event));
    } else if (message_type === 'revocation') {
      revoked.add(type);
      onRevocation(type, text(record(subscription).status));
    }
  }

  async function welcome(link: Link, { id, keepalive_timeout_seconds }: Json): Promise<void> {
    const seconds = finite(numeric(keepalive_timeout_seconds), 0);
    keepaliveMs = seconds > 0 ? Math.min(seconds * 1000, KEEPALIVE_MAX_MS) : KEEPALIVE_MS;
    stillThere(link);
    if (link.isHandoff) {
      // The only one from here on: the old one has moved over, and no other has to be opened any more.
      clearTimeout(retry);
      const { isComplete } = current ?? {};
      close(current, 1000);
      current = link;
      next = null;
      link.isHandoff = false;
      link.isComplete = isComplete;
      setUp(true);
      if (!isComplete && typeof id === 'string') void subscribe(link, id, SUBSCRIPTIONS, 1);
      return;
    }
    const heard = typeof id === 'string' && (await subscribe(link, id));
    if (!running || link !== current) return;
    if (!heard) return lose(link);
    attempt = 0;
    setUp(true);
  }

  /** Whether there is at least one subscription. One that got no answer while others did is asked for again. */
  async function subscribe(link: Link, session: string, wanted = SUBSCRIPTIONS, nth = 0): Promise<boolean> {
    const unanswered: Subscription[] = [];
    let made = nth > 0;
    let own = await creds().catch(() => null);
    for (const subscription of wanted) {
      if (!running || link !== current) return made;
      if (revoked.has(subscription[0])) continue;
      let status = own ? await ask(own, session, subscription) : 0;
      if (status === 401) {
        own = await creds(true).catch(() => null);
        status = own ? await ask(own, session, subscription) : 0;
      }
      // One that exists already is as good.
      if ((status >= 200 && status < 300) || status === 409) made = true;
      else if (status === 0 || status === 429 || status >= 500) unanswered.push(subscription);
    }
    link.isComplete = unanswered.length === 0;
    if (made && unanswered.length > 0) {
      link.rest = setTimeout(() => void subscribe(link, session, unanswered, nth + 1), backoffMs(nth));
    }
    return made;
  }
  /** The status of Twitch's answer; 0 without one. */
  const ask = (by: TwitchCreds, session: string, [type, version, condition]: Subscription): Promise<number> =>
    parts
      .fetch(subscriptionsUrl, {
        method: 'POST',
        headers: {
          authorization: `Bearer ${by.accessToken}`,
          'client-id': by.clientId,
          'content-type': 'application/json',
        },
        body: JSON.stringify({
          type,
          version,
          condition: condition(by.userId),
          transport: { method: 'websocket', session_id: session },
        }),
        signal: AbortSignal.timeout(ANSWER_MS),
      })
      .then(
        ({ status }) => status,
        () => 0,
      );

  return {
    start() {
      if (running) return;
      running = true;
      attempt = 0;
      open(wsUrl);
    },
    stop() {
      running = false;
      clearTimeout(retry);
      const links = [current, next];
      current = null;
      next = null;
      for (const link of links) close(link, 1000);
      setUp(false);
    },
    get connected() {
      return up;
    },
  };
}
