import type { Json } from '../../../src/shared/read';
import { type Channel, createChannels, describeRedemption } from './channels';
import { createEventSub } from './eventSub';
import { helixRoutes } from './helix';

const REDEEMED = 'channel.channel_points_custom_reward_redemption.add';

/** Events of a channel besides wishes. */
const HAPPENINGS = {
  follow: ['channel.follow', { user_name: 'mo' }],
  sub: ['channel.subscribe', { user_name: 'mo', is_gift: false }],
  gift: ['channel.subscription.gift', { user_name: 'mo', total: 5 }],
  bits: ['channel.cheer', { user_name: 'mo', bits: 100 }],
  raid: ['channel.raid', { from_broadcaster_user_name: 'mo', viewers: 12 }],
} as const satisfies Record<string, [type: string, event: Json]>;
export type Happening = keyof typeof HAPPENINGS;

/** Twitch, as strict as it is: its channels and their viewers, what it tells programs, and what they may ask of it. */
export type Twitch = ReturnType<typeof createTwitch>;

export function createTwitch() {
  const channels = createChannels();
  const events = createEventSub();
  return {
    channels,
    events,
    routes: helixRoutes(channels, events),
    /** The stream begins or ends. */
    setLive(on: Channel, live: boolean): void {
      on.live = live;
      events.tell(live ? 'stream.online' : 'stream.offline', on, {
        broadcaster_user_id: on.id,
        ...(live && { type: 'live' }),
      });
    },
    happen(on: Channel, what: Happening): void {
      const [type, event] = HAPPENINGS[what];
      events.tell(type, on, event);
    },
    redeem(on: Channel, title: string, input?: string, viewer?: string) {
      const redemption = channels.redeem(on, title, input, viewer);
      events.tell(REDEEMED, on, describeRedemption(redemption, on));
      return redemption;
    },
    /** The streamer takes back at Twitch what they have allowed. */
    revoke(on: Channel): void {
      channels.revoke(on);
      events.revoke(on);
    },
  };
}
