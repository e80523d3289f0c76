import { randomBytes, randomUUID } from 'node:crypto';
import type { Json } from '../../../src/shared/read';

/** A reward on which viewers can spend points. */
export interface Reward {
  id: string;
  title: string;
  cost: number;
  needsInput: boolean;
  prompt: string;
  /** The application that made it and may answer for it; null for one that the streamer made by hand. */
  madeBy: string | null;
  /** Nobody can wish for it now. */
  paused?: boolean;
}

export interface Redemption {
  id: string;
  reward: Reward;
  viewer: string;
  input: string;
  status: 'UNFULFILLED' | 'FULFILLED' | 'CANCELED';
}

export interface Channel {
  id: string;
  login: string;
  /** Affiliates and partners have channel points. */
  isAffiliate: boolean;
  live: boolean;
  rewards: Reward[];
  redemptions: Redemption[];
  markers: string[];
  /** The posts of the product's bot, the newest last. */
  chat: string[];
}

export const CLIENT = 'stand-in-app';
const POINTS = 5_000;

const channel = (id: string, login: string, isAffiliate: boolean): Channel => ({
  ...{ id, login, isAffiliate },
  live: false,
  rewards: [],
  redemptions: [],
  markers: [],
  chat: [],
});

/** Twitch as streamers and viewers know it: channels, who may act on them, and what the viewers' points are spent on. */
export type Channels = ReturnType<typeof createChannels>;

export function createChannels() {
  const lena = channel('7001', 'lena_studies', true);
  const kit = channel('7002', 'quiet_kit', false);
  const all = [lena, kit];
  const tokens = new Map<string, Channel>();
  const points = new Map<string, number>();
  const pointsOf = (viewer: string): number => points.get(viewer) ?? POINTS;

  return {
    lena,
    /** Too small a channel for points. */
    kit,
    all,
    byId: (id: unknown) => all.find((one) => one.id === id),
    /** A token to act on this channel. */
    issue(of: Channel): string {
      const token = randomBytes(15).toString('hex');
      tokens.set(token, of);
      return token;
    },
    byToken: (token: string) => tokens.get(token),
    /** Tokens for this channel are good for nothing any more. */
    revoke(of: Channel): void {
      for (const [token, channel] of tokens) if (channel === of) tokens.delete(token);
    },

    pointsOf,
    /** A viewer pays, and wishes. */
    redeem(on: Channel, title: string, input = '', viewer = 'mo'): Redemption {
      const reward = on.rewards.find((reward) => reward.title === title);
      if (!reward) throw new Error(`${on.login} has no reward "${title}"`);
      if (reward.paused) throw new Error(`"${title}" is paused`);
      if (reward.needsInput && !input) throw new Error(`"${title}" needs words`);
      if (pointsOf(viewer) < reward.cost) throw new Error(`${viewer} has too few points`);
      points.set(viewer, pointsOf(viewer) - reward.cost);
      const redemption: Redemption = { id: randomUUID(), reward, viewer, input, status: 'UNFULFILLED' };
      on.redemptions.push(redemption);
      return redemption;
    },
    settle(redemption: Redemption, status: 'FULFILLED' | 'CANCELED'): void {
      redemption.status = status;
      const { viewer, reward } = redemption;
      if (status === 'CANCELED') points.set(viewer, pointsOf(viewer) + reward.cost);
    },
    /** With the reward, whatever is open counts as fulfilled. */
    removeReward(on: Channel, reward: Reward): void {
      on.rewards = on.rewards.filter((one) => one !== reward);
      for (const redemption of on.redemptions) {
        if (redemption.reward === reward && redemption.status === 'UNFULFILLED') redemption.status = 'FULFILLED';
      }
    },
  };
}

export const describeReward = ({ id, title, cost, prompt, needsInput, paused = false }: Reward): Json => ({
  ...{ id, title, cost, prompt },
  is_enabled: true,
  is_paused: paused,
  is_user_input_required: needsInput,
});

export const describeRedemption = ({ id, reward, viewer, input, status }: Redemption, on: Channel): Json => ({
  id,
  broadcaster_user_id: on.id,
  broadcaster_user_login: on.login,
  user_login: viewer,
  user_name: viewer,
  user_input: input,
  status: status.toLowerCase(),
  reward: describeReward(reward),
  redeemed_at: new Date().toISOString(),
});
