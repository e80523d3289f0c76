/*
 * Answers requests for event subscriptions, streams, markers, channel point rewards and their
 * redemptions in the manner of Twitch's Helix API. Handlers are wrapped in layers: `owned` turns
 * the token into a channel, and `managed` builds on it to find a reward, so a handler runs only
 * when these are settled. Rewards, redemptions and markers are kept on the channel object itself,
 * where everyone else who holds that channel sees the change.
 */
import { randomUUID } from 'node:crypto';
import { isNumber, type Json, record, text } from '../../../src/shared/read';
import { type Received, type Reply, type Route, refuse, reply, route } from '../router';
import { type Channel, type Channels, CLIENT, describeRedemption, describeReward, type Reward } from './channels';
import type { EventSub } from './eventSub';

const REWARDS = '/helix/channel_points/custom_rewards';

/** Twitch's own interface, below `/helix`, for whoever brings a token of the channel. */
export function helixRoutes(channels: Channels, events: EventSub): Route[] {
  type Own = (on: Channel, request: Received) => Reply;

  /** The channel is the one that the token is for. */
  const owned =
    (answer: Own, named?: 'broadcaster_id') =>
    (request: Received): Reply => {
      const on = channels.byToken(request.headers.get('authorization')?.replace(/^Bearer /, '') ?? '');
      if (!on) return refuse(401, 'Invalid OAuth token');
      if (request.headers.get('client-id') !== CLIENT) return refuse(401, 'Client ID and OAuth token do not match');
      // Just the reward routes name a parameter to compare. The marker and subscription routes
      // check the IDs in their bodies themselves.
      if (named && request.query.get(named) !== on.id) return refuse(401, `The ID in ${named} must match the token`);
      return answer(on, request);
    };
  /** The reward is one that this application has made. */
  const managed = (name: 'id' | 'reward_id', answer: (on: Channel, reward: Reward, request: Received) => Reply) =>
    owned((on, request) => {
      // A missing parameter is null, which equals no id, and so ends in the 404 as well.
      const reward = on.rewards.find(({ id }) => id === request.query.get(name));
      if (!reward) return refuse(404, 'The reward was not found');
      // A reward made by hand has null here and gets the 403: it can be listed, but not changed
      // through this interface.
      return reward.madeBy === CLIENT ? answer(on, reward, request) : refuse(403, 'Another application made it');
    }, 'broadcaster_id');

  function create(on: Channel, { body }: Received): Reply {
    const { title, cost, prompt = '', is_user_input_required } = record(body);
    // Comes before the fields are looked at, so a channel without points gets a 403 whatever was
    // sent.
    if (!on.isAffiliate) return refuse(403, 'The broadcaster is neither a partner nor an affiliate');
    // The limits themselves are allowed: a title of 45 characters passes and one of 46 does not.
    if (!text(title) || text(title).length > 45 || text(prompt).length > 200 || !isNumber(cost) || cost < 1) {
      return refuse(400, 'The reward is not as it should be');
    }
    // Titles have to be unique on a channel, because `channels.redeem` finds a reward by its title
    // and would never reach the second.
    if (on.rewards.some((reward) => reward.title === title))
      return refuse(400, 'CREATE_CUSTOM_REWARD_DUPLICATE_REWARD');
    const reward: Reward = {
      ...{ id: randomUUID(), title: text(title), cost, prompt: text(prompt) },
      needsInput: is_user_input_required === true,
      madeBy: CLIENT,
    };
    on.rewards.push(reward);
    return reply(200, { data: [describeReward(reward)] });
  }

  return [
    route(
      'POST /helix/eventsub/subscriptions',
      owned((on, { body }) => {
        const { type, condition, transport } = record(body);
        const { method, session_id } = record(transport);
        // Every ID in the condition has to be the token's channel: with a token for 7001, a
        // condition that also names 7002 is refused.
        const isOwn = Object.values(record(condition)).every((id) => id === on.id);
        if (method !== 'websocket' || !isOwn) return refuse(400, 'The condition is not as it should be');
        // The status comes from `subscribe`: 202 for a new subscription, 409 when the session
        // already hears this type on this channel, 400 when there is no such session.
        return reply(events.subscribe(session_id, text(type), on), { data: [] });
      }),
    ),
    route(
      'GET /helix/streams',
      owned((_, { query }) => {
        // The channel asked about need not be the token's. An unknown one and one that is offline
        // look the same: a 200 with an empty list.
        const asked = channels.byId(query.get('user_id'));
        return reply(200, { data: asked?.live ? [{ user_id: asked.id, type: 'live' }] : [] });
      }),
    ),
    route(
      'POST /helix/streams/markers',
      owned((on, { body }) => {
        const { user_id, description } = record(body);
        if (user_id !== on.id || text(description).length > 140)
          return refuse(400, 'The marker is not as it should be');
        if (!on.live) return refuse(404, 'The stream is not live');
        on.markers.push(text(description));
        return reply(200, { data: [{ id: randomUUID(), description }] });
      }),
    ),
    route(`POST ${REWARDS}`, owned(create, 'broadcaster_id')),
    route(
      `GET ${REWARDS}`,
      owned((on, { query }) => {
        const isManaged = query.get('only_manageable_rewards') === 'true';
        const rewards = on.rewards.filter(({ madeBy }) => !isManaged || madeBy === CLIENT);
        return reply(200, { data: rewards.map(describeReward) });
      }, 'broadcaster_id'),
    ),
    route(
      `PATCH ${REWARDS}`,
      managed('id', (_, reward, { body }) => {
        const { is_paused } = record(body);
        if (typeof is_paused !== 'boolean') return refuse(400, 'What is to change?');
        // Redemptions refer to this same object, so they see the change too. While it is true,
        // `channels.redeem` throws for this reward.
        reward.paused = is_paused;
        return reply(200, { data: [describeReward(reward)] });
      }),
    ),
    route(
      `DELETE ${REWARDS}`,
      managed('id', (on, reward) => {
        // Open redemptions become fulfilled, not canceled, so no points go back to the viewers.
        channels.removeReward(on, reward);
        return reply(204);
      }),
    ),
    route(
      `GET ${REWARDS}/redemptions`,
      managed('reward_id', (on, reward, { query }) => {
        const first = Number(query.get('first') ?? 20);
        if (!query.get('status') || first > 50) return refuse(400, 'Which ones, and how many?');
        // The status is compared in capitals, as it is stored, though `describeRedemption` writes
        // it small: `UNFULFILLED` is asked for and `unfulfilled` comes back. The oldest come
        // first, as new ones are added at the end.
        const asked = on.redemptions.filter((one) => one.reward === reward && one.status === query.get('status'));
        return reply(200, { data: asked.slice(0, first).map((one): Json => describeRedemption(one, on)) });
      }),
    ),
    route(
      `PATCH ${REWARDS}/redemptions`,
      managed('reward_id', (on, reward, { query, body }) => {
        const { status } = record(body);
        if (status !== 'FULFILLED' && status !== 'CANCELED') return refuse(400, 'The status is not as it should be');
        const redemption = on.redemptions.find((one) => one.reward === reward && one.id === query.get('id'));
        // Covers a redemption that is not there and one that is already settled. Settling happens
        // once, or canceling a wish of 300 points twice would pay back 600.
        if (redemption?.status !== 'UNFULFILLED') return refuse(404, 'Nobody waits for that');
        channels.settle(redemption, status);
        return reply(200, { data: [describeRedemption(redemption, on)] });
      }),
    ),
  ];
}
