import { listeners } from '../../../../lib/listeners';
import { finite, isNumber, isRecord, type Json, record, text } from '../../../../shared/read';
import type {
  Connect,
  Connection,
  OnSignal,
  PresentMember,
  RealtimeConfig,
  RealtimeCore,
  Unsubscribe,
} from './contract';

/**
 * The settings of the live connection
 *
 *     unknown ──> enabled | disabled
 *        └──────> failed ──> (the next call reads the settings again)
 *
 * A reset forgets them; calls under way for the old account end without effect.
 */
type ConfigState = 'unknown' | 'enabled' | 'disabled' | 'failed';

export type RealtimeClient = ReturnType<typeof createRealtimeClient>;

/** Connected before, and connected again: signals sent in between are lost, so a page reads anew. */
const isReconnect = (everConnected: boolean, next: string): boolean => everConnected && next === 'connected';

export function createRealtimeClient(
  core: RealtimeCore,
  // The library is loaded only for a signed-in user.
  connect: Connect = async (...args) => (await import('./connection')).connectPusher(...args),
) {
  let generation = 0;
  let configState: ConfigState = 'unknown';
  let config: RealtimeConfig | null = null;
  let configInFlight: Promise<RealtimeConfig | null> | null = null;
  let setup: Promise<Connection | null> | null = null;
  let connState = 'initial';
  const reconnected = listeners();

  async function readConfig(): Promise<RealtimeConfig | null> {
    const mine = generation;
    const answer = await core.config().catch(() => null);
    if (mine !== generation) return null;
    configInFlight = null;
    if (!isRecord(answer)) {
      configState = 'failed';
      return null;
    }
    config = configOf(answer);
    configState = config.enabled && config.key ? 'enabled' : 'disabled';
    return config;
  }

  async function getConfig(): Promise<RealtimeConfig | null> {
    if (config) return config;
    configInFlight ??= readConfig();
    return configInFlight;
  }

  async function build(): Promise<Connection | null> {
    const mine = generation;
    const settings = await getConfig();
    if (mine !== generation) return null;
    if (!settings) {
      setup = null;
      return null;
    }
    if (configState !== 'enabled') return null;
    let everConnected = false;
    const follow = (state: string) => {
      if (mine !== generation) return;
      connState = state;
      if (isReconnect(everConnected, state)) reconnected.call();
      everConnected ||= state === 'connected';
    };
    try {
      const connection = await connect(settings, core.authChannel, follow);
      if (mine === generation) return connection;
      connection.disconnect();
    } catch {
      // The library could not be loaded; the next call tries again.
      if (mine === generation) setup = null;
    }
    return null;
  }

  /** Null when there is no live connection to have. */
  function getRealtimeClient(): Promise<Connection | null> {
    setup ??= build();
    return setup;
  }

  async function subscribe(channel: string, events: Record<string, (data: unknown) => void>) {
    const connection = await getRealtimeClient();
    try {
      return connection?.subscribe(channel, events) ?? null;
    } catch {
      return null;
    }
  }

  /** `channel` is a private channel's name without its prefix: `group.7`. */
  const subscribePrivate = (
    channel: string,
    onSignal: OnSignal,
    onOpen: () => void = () => {},
  ): Promise<Unsubscribe | null> =>
    subscribe(`private-${channel}`, {
      here: onOpen,
      signal(data) {
        const { kind, ...meta } = record(data);
        onSignal(text(kind), meta);
      },
    });

  return {
    getConfig,
    realtimeConfigState: () => configState,
    getRealtimeClient,
    isRealtimeConnected: () => connState === 'connected',
    /** Told each time that the connection is back, not when it comes up first. */
    onRealtimeReconnect: reconnected.add,

    /** For a change of user. Channels end with it; listeners for reconnects stay. */
    resetRealtimeClient() {
      const old = setup;
      generation += 1;
      setup = null;
      config = null;
      configInFlight = null;
      configState = 'unknown';
      connState = 'initial';
      void old?.then((connection) => connection?.disconnect());
    },

    subscribePrivate,
    /**
     * The channel of the signed-in user. `onOpen` is called each time that it is open: signals from before are lost.
     */
    async subscribeUser(onSignal: OnSignal, onOpen?: () => void): Promise<Unsubscribe | null> {
      const settings = await getConfig();
      if (!settings?.enabled || settings.userId === null) return null;
      return subscribePrivate(`user.${settings.userId}`, onSignal, onOpen);
    },
    subscribeGroup: (groupId: number, onSignal: OnSignal) => subscribePrivate(`group.${groupId}`, onSignal),

    /** Takes a seat in a room, for all who are there to see, until the returned function is called. */
    joinRoomPresence(roomId: number, onSync: (members: PresentMember[]) => void): Promise<Unsubscribe | null> {
      let members: PresentMember[] = [];
      const without = ({ id }: PresentMember) => members.filter((member) => member.id !== id);
      const change = (next: PresentMember[]) => {
        members = next;
        onSync(members);
      };
      return subscribe(`presence-room.${roomId}`, {
        here: (present) => change(Array.isArray(present) ? present.map(memberOf) : []),
        joined(data) {
          const member = memberOf(data);
          change([...without(member), member]);
        },
        left: (data) => change(without(memberOf(data))),
      });
    },

    /** `onUpdate` gets the track that has changed, or null when it may be any. */
    subscribeMusic: (onUpdate: (trackId: number | null) => void) =>
      subscribe('music', { updated: (data) => onUpdate(finite(record(data).trackId, null)) }),
    subscribeBackgrounds: (onUpdate: () => void) => subscribe('backgrounds', { updated: () => onUpdate() }),
  };
}

function configOf({ enabled, key, host, port, scheme, userId }: Json): RealtimeConfig {
  return {
    enabled: enabled === true,
    key: text(key),
    host: text(host),
    port: isNumber(Number(port)) && Number(port) > 0 ? Number(port) : undefined,
    secure: scheme === 'wss',
    userId: isNumber(userId) || text(userId) ? String(userId) : null,
  };
}

function memberOf(data: unknown): PresentMember {
  const { id, name, avatar, petName, pet } = record(data);
  return {
    id,
    name: text(name),
    avatar: text(avatar) || null,
    petName: text(petName) || null,
    pet: isRecord(pet) ? pet : null,
  };
}
