import { cut, type Json, list, record, text } from '../../../shared/read';
import { readAnswer } from '../../service/call';
import type { AskCreds } from './eventSub';

/** Twitch's own interface, always in the streamer's name. A token that it refuses is renewed once. */
export interface Helix {
  isLive(): Promise<boolean>;
  marker(description: string): Promise<void>;
  /** Answers its id. */
  createReward(reward: RewardWish): Promise<string>;
  /** The rewards that this application has made, and may answer for. */
  manageable(): Promise<{ id: string; title: string }[]>;
  /** While it is paused, viewers see it and cannot wish for it. */
  pauseReward(id: string, paused: boolean): Promise<void>;
  deleteReward(id: string): Promise<void>;
  /** Those of a reward that nobody has answered yet. */
  openRedemptions(reward: string): Promise<string[]>;
  setRedemption(reward: string, id: string, status: 'FULFILLED' | 'CANCELED'): Promise<void>;
}

export interface RewardWish {
  title: string;
  cost: number;
  needsInput: boolean;
  prompt?: string;
}

export class HelixError extends Error {
  constructor(
    readonly status: number,
    detail = '',
  ) {
    super(`HTTP${status}${detail && `: ${detail}`}`);
  }
}

interface Parts {
  base: string;
  creds: AskCreds;
  /** Answers whether it is still the same user, after a wait. */
  mark(): () => boolean;
  fetch: typeof fetch;
}

const ANSWER_MS = 12_000;
export const TITLE_MAX = 45;
const REWARDS = '/channel_points/custom_rewards';
const query = (fields: Record<string, string>): string =>
  Object.entries(fields)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&');

export function createHelix({ base, creds, mark, fetch }: Parts): Helix {
  async function call(
    method: string,
    path: (userId: string) => string,
    body?: (userId: string) => Json,
    isSame = mark(),
    isRetry = false,
  ): Promise<Json> {
    const { accessToken, clientId, userId } = await creds(isRetry);
    // An action that one user has begun is not done on the channel of the next.
    if (!isSame()) throw new Error('account changed');
    const response = await fetch(base + path(userId), {
      method,
      headers: {
        authorization: `Bearer ${accessToken}`,
        'client-id': clientId,
        ...(body && { 'content-type': 'application/json' }),
      },
      body: body && JSON.stringify(body(userId)),
      signal: AbortSignal.timeout(ANSWER_MS),
    });
    if (response.status === 401 && !isRetry) return call(method, path, body, isSame, true);
    const said = record(await readAnswer(response));
    if (!response.ok) throw new HelixError(response.status, text(said.message));
    return said;
  }

  return {
    async isLive() {
      const { data } = await call('GET', (user_id) => `/streams?${query({ user_id })}`);
      // Any other answer says nothing of the stream.
      if (!Array.isArray(data)) throw new HelixError(502, 'no streams');
      const [stream] = data;
      return stream !== undefined && (record(stream).type ?? 'live') === 'live';
    },
    async marker(description) {
      await call(
        'POST',
        () => '/streams/markers',
        (user_id) => ({ user_id, description: cut(description, 140) }),
      );
    },
    async createReward({ title, cost, needsInput, prompt }) {
      const { data } = await call(
        'POST',
        (broadcaster_id) => `${REWARDS}?${query({ broadcaster_id })}`,
        () => ({
          title: cut(title, TITLE_MAX),
          cost,
          is_enabled: true,
          background_color: '#7C83FF',
          is_user_input_required: needsInput,
          ...(needsInput && prompt && { prompt: cut(prompt, 200) }),
        }),
      );
      const id = text(record(Array.isArray(data) ? data[0] : null).id);
      if (!id) throw new HelixError(502, 'no reward id');
      return id;
    },
    async manageable() {
      const { data } = await call(
        'GET',
        (broadcaster_id) => `${REWARDS}?${query({ broadcaster_id, only_manageable_rewards: 'true' })}`,
      );
      return list(data, (entry) => {
        const { id, title } = record(entry);
        return text(id) ? { id: text(id), title: text(title) } : undefined;
      });
    },
    async pauseReward(id, is_paused) {
      await call(
        'PATCH',
        (broadcaster_id) => `${REWARDS}?${query({ broadcaster_id, id })}`,
        () => ({ is_paused }),
      );
    },
    async deleteReward(id) {
      try {
        await call('DELETE', (broadcaster_id) => `${REWARDS}?${query({ broadcaster_id, id })}`);
      } catch (error) {
        // Gone already.
        if (!(error instanceof HelixError && error.status === 404)) throw error;
      }
    },
    async openRedemptions(reward_id) {
      const { data } = await call(
        'GET',
        (broadcaster_id) =>
          `${REWARDS}/redemptions?${query({ broadcaster_id, reward_id, status: 'UNFULFILLED', first: '50' })}`,
      );
      return list(data, (entry) => text(record(entry).id) || undefined);
    },
    async setRedemption(reward_id, id, status) {
      await call(
        'PATCH',
        (broadcaster_id) => `${REWARDS}/redemptions?${query({ id, broadcaster_id, reward_id })}`,
        () => ({ status }),
      );
    },
  };
}
