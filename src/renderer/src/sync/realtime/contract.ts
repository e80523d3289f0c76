/**
 * The live connection to the service
 *
 * `createRealtimeClient` is the one client of a page, `createLiveChannels` joins the channels of the signed-in user.
 * Nothing here fails: a subscriber gets the function that ends it, or null when there is no live connection to have,
 * and then the page lives by polling. Neither knows the store: what they need is handed in.
 */
import type { Json } from '../../../../shared/read';

export interface RealtimeConfig {
  enabled: boolean;
  /** Names the application to the server. */
  key: string;
  host: string;
  port: number | undefined;
  secure: boolean;
  /** Names the user's own channel; null when the service did not say it. */
  userId: string | null;
}

/** The core's part, since only the core has the account's token: `window.api.realtime`. */
export interface RealtimeCore {
  config(): Promise<unknown>;
  authChannel(socketId: string, channelName: string): Promise<unknown>;
}

export type Unsubscribe = () => void;

/** Hears a signal of a private channel: its name, "" when it has none, and its other fields. */
export type OnSignal = (kind: string, meta: Json) => void;

/** Somebody in a group's room. */
export interface PresentMember {
  id: unknown;
  name: string;
  avatar: string | null;
  petName: string | null;
  /** The look of their pet, as the service has it. */
  pet: Json | null;
}

/**
 * The events of a channel, by name. Once the channel is open, for the first time or again, it says `here`: events from
 * before are lost. A presence channel says it with everybody who is there, and `joined` and `left` with one of them.
 */
export type ChannelEvents = Record<string, (data: unknown) => void>;

export interface Connection {
  /** Several may listen to one channel: it is left when the last of them ends. */
  subscribe(channel: string, events: ChannelEvents): Unsubscribe;
  disconnect(): void;
}

export type Connect = (
  config: RealtimeConfig,
  authorise: RealtimeCore['authChannel'],
  /** Told the state of the connection, now and at every change. */
  onState: (state: string) => void,
) => Promise<Connection>;
