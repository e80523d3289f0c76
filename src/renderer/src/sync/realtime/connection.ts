/** The library that speaks the protocol, and the only file that knows it: loaded by itself, once somebody is signed in. */
import Pusher, { type Channel, type PresenceChannel } from 'pusher-js';
import { isRecord } from '../../../../shared/read';
import { retryDelayMs } from '../retryDelay';
import type { ChannelEvents, Connect, Unsubscribe } from './contract';

const TRIES_AGAIN = 5;

/** The library's names for the news of the channel itself, and the names under which they are told. */
const OWN: Record<string, string> = {
  'pusher:subscription_succeeded': 'here',
  'pusher:member_added': 'joined',
  'pusher:member_removed': 'left',
};

export const connectPusher: Connect = async ({ key, host, port, secure }, authorise, onState) => {
  const pusher = new Pusher(key, {
    // Asked for by the library, and without meaning beside a host.
    cluster: '',
    wsHost: host,
    wsPort: port,
    wssPort: port,
    forceTLS: secure,
    enabledTransports: ['ws', 'wss'],
    enableStats: false,
    channelAuthorization: {
      transport: 'ajax',
      endpoint: '',
      customHandler({ socketId, channelName }, answer) {
        void admit(socketId, channelName).then((grant) => {
          // After a new connection the library has asked anew.
          if (pusher.connection.socket_id !== socketId) return;
          if (grant) answer(null, grant);
          else answer(new Error('auth failed'), null);
        });
      },
    },
  });

  /** Asks again for a minute: right after a lost connection the core may not reach the service yet. */
  async function admit(socketId: string, channelName: string): Promise<{ auth: string } | null> {
    for (let attempt = 0; attempt <= TRIES_AGAIN; attempt += 1) {
      if (attempt) await new Promise((done) => setTimeout(done, retryDelayMs(attempt - 1)));
      if (pusher.connection.socket_id !== socketId) return null;
      const answer = await authorise(socketId, channelName).catch(() => null);
      if (isGrant(answer)) return answer;
    }
    return null;
  }

  onState(pusher.connection.state);
  pusher.connection.bind('state_change', ({ current }: { current: string }) => onState(current));

  const users = new Map<string, number>();
  const use = (name: string, more: number): number => {
    const count = (users.get(name) ?? 0) + more;
    if (count) users.set(name, count);
    else users.delete(name);
    return count;
  };

  return {
    subscribe(name, events) {
      const channel = pusher.subscribe(name);
      use(name, 1);
      const unbind = listen(channel, name, events);
      let over = false;
      return () => {
        if (over) return;
        over = true;
        unbind();
        if (!use(name, -1)) pusher.unsubscribe(name);
      };
    },
    disconnect: () => pusher.disconnect(),
  };
};

const isGrant = (answer: unknown): answer is { auth: string } => isRecord(answer) && typeof answer.auth === 'string';

function listen(channel: Channel, name: string, events: ChannelEvents): Unsubscribe {
  const everybody = () =>
    name.startsWith('presence-')
      ? Object.values((channel as PresenceChannel).members.members as Record<string, unknown>)
      : null;
  const hear = (event: string, data: unknown) => {
    const told = OWN[event];
    if (!told) events[event.replace(/^\./, '')]?.(data);
    else events[told]?.(told === 'here' ? everybody() : (data as Member).info);
  };
  channel.bind_global(hear);
  // A listener who comes later hears no greeting.
  if (channel.subscribed) hear('pusher:subscription_succeeded', null);
  return () => channel.unbind_global(hear);
}

interface Member {
  info: unknown;
}
