import { retryDelayMs } from '../retryDelay';
import type { RealtimeClient } from './client';
import type { OnSignal, Unsubscribe } from './contract';

export interface LiveChannelsNeeds {
  client: RealtimeClient;
  onUserSignal: OnSignal;
  /** The user's channel is open, for the first time or again. Signals from before are to be caught up on. */
  onOpen(): void;
  onGroupSignal(groupId: number, ...signal: Parameters<OnSignal>): void;
  /** The catalogue of music has changed, in this track or, with null, anywhere. Also called at the start. */
  onMusic(trackId: number | null): void;
  onBackgrounds(): void;
  /** The ids of the groups that the user is in. */
  groups(): Promise<number[]>;
  /** The user's channel is up after it had failed: signals sent meanwhile are to be caught up on. */
  onRecovered(): void;
}

/** The channels of who is signed in: their own, one for each of their groups, and two that are public. */
export function createLiveChannels({ client, groups, onRecovered, ...on }: LiveChannelsNeeds) {
  /** Subscriptions for one sign-in, which end with it; null while no channels are wanted. */
  interface Stay {
    user: Unsubscribe | null;
    music: Unsubscribe | null;
    backgrounds: Unsubscribe | null;
    /** Without an end while the channel is being joined. */
    groups: Map<number, { end?: Unsubscribe }>;
  }
  let stay: Stay | null = null;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;
  let retryAttempt = 0;

  /** Joins a channel once. Answers whether it is up. */
  async function join(
    mine: Stay,
    channel: 'user' | 'music' | 'backgrounds',
    subscribe: () => Promise<Unsubscribe | null>,
  ): Promise<boolean> {
    if (mine[channel]) return true;
    const end = await subscribe();
    if (stay === mine && !mine[channel]) mine[channel] = end;
    else end?.();
    return stay === mine && mine[channel] !== null;
  }

  const joinUser = (mine: Stay) => join(mine, 'user', () => client.subscribeUser(on.onUserSignal, on.onOpen));
  const joinPublic = (mine: Stay) =>
    Promise.all([
      join(mine, 'music', () => client.subscribeMusic(on.onMusic)),
      join(mine, 'backgrounds', () => client.subscribeBackgrounds(on.onBackgrounds)),
    ]);

  /** Joins and leaves until the channels are those of these groups; without a list, those that the user is in. */
  async function syncGroupSubscriptions(ids?: readonly number[]): Promise<void> {
    const mine = stay;
    if (!mine) return;
    const wanted = ids ?? (await groups().catch(() => null));
    if (stay !== mine || !wanted) return;
    for (const [id, place] of mine.groups) {
      if (wanted.includes(id)) continue;
      mine.groups.delete(id);
      place.end?.();
    }
    for (const id of wanted) {
      if (mine.groups.has(id)) continue;
      // Taken before the wait, so that another run does not join it too.
      const place: { end?: Unsubscribe } = {};
      mine.groups.set(id, place);
      const end = await client.subscribeGroup(id, (...signal) => on.onGroupSignal(id, ...signal));
      if (stay !== mine || mine.groups.get(id) !== place) end?.();
      else if (end) place.end = end;
      else mine.groups.delete(id);
      if (stay !== mine) return;
    }
  }

  const failed = (mine: Stay) => stay === mine && !mine.user && client.realtimeConfigState() === 'failed';

  function scheduleRealtimeRetry(): void {
    if (retryTimer !== undefined || !stay || !failed(stay)) return;
    retryTimer = setTimeout(() => {
      retryTimer = undefined;
      void retryRealtime();
    }, retryDelayMs(retryAttempt));
    retryAttempt += 1;
  }

  function forgetRetries(): void {
    clearTimeout(retryTimer);
    retryTimer = undefined;
    retryAttempt = 0;
  }

  /** Tries again what failed for want of the settings, and does nothing otherwise. */
  async function retryRealtime(): Promise<void> {
    const mine = stay;
    if (!mine || !failed(mine)) return;
    const up = await joinUser(mine);
    if (stay !== mine) return;
    if (!up) return scheduleRealtimeRetry();
    forgetRetries();
    await joinPublic(mine);
    await syncGroupSubscriptions();
    if (stay === mine) onRecovered();
  }

  return {
    /** Opens the channels of the user who is signed in now. Does nothing while the channels are wanted already. */
    async setupRealtime(): Promise<void> {
      if (stay) return;
      const mine: Stay = { user: null, music: null, backgrounds: null, groups: new Map() };
      stay = mine;
      on.onMusic(null);
      on.onBackgrounds();
      void joinPublic(mine);
      if (!(await joinUser(mine))) scheduleRealtimeRetry();
      await syncGroupSubscriptions();
    },
    /** After a sign-out, and before the channels of another account. */
    teardownRealtime(): void {
      const old = stay;
      stay = null;
      forgetRetries();
      for (const { end } of old?.groups.values() ?? []) end?.();
      for (const end of [old?.user, old?.music, old?.backgrounds]) end?.();
      client.resetRealtimeClient();
    },
    retryRealtime,
    syncGroupSubscriptions,
  };
}
