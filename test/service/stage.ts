/*
 * Gives a person at a test service labelled switches for what happens on a stream, a way to redeem
 * rewards, and an HTML view of the results. It keeps no state of its own: it changes and reads the
 * objects that it is given, so the view shows whatever they hold at that moment. What happens on a
 * channel happens on every channel that somebody has linked.
 */
import type { createDiscord } from './discord';
import type { streamPaths } from './paths/stream';
import type { twitchPaths } from './paths/twitch';
import type { People } from './people';
import type { Channel } from './twitch/channels';
import { EVENTS_PATH } from './twitch/eventSub';
import type { Happening, Twitch } from './twitch/twitch';
import { type Html, html } from './words';

interface Parts {
  people: People;
  twitch: Twitch;
  links: ReturnType<typeof twitchPaths>;
  stream: ReturnType<typeof streamPaths>;
  discord: ReturnType<typeof createDiscord>;
  /**
   * A function, because the stage is made before the server has a port.
   */
  address(): string;
}

/** For one person who plays all sides of a stream: viewers and Twitch, and what chat and Discord are told. */
export function createStage({ people, twitch, links, stream, discord, address }: Parts) {
  const { channels, events } = twitch;
  // Worked out anew on each call, as links come and go. It filters the channels rather than the
  // people, so a channel that two people have linked is still acted on once.
  const linked = () => channels.all.filter((on) => people.all.some((person) => links.linkOf(person)?.channel === on));
  // Returns the action without running it. With no channel linked, the action does nothing.
  const everywhere = (act: (on: Channel) => void) => () => linked().forEach(act);
  const happens = (what: Happening) => everywhere((on) => twitch.happen(on, what));

  return {
    switches: {
      'The stream goes live': everywhere((on) => twitch.setLive(on, true)),
      'The stream ends': everywhere((on) => twitch.setLive(on, false)),
      'Somebody follows the channel': happens('follow'),
      'Somebody subscribes': happens('sub'),
      'Somebody gives subscriptions away': happens('gift'),
      'Somebody cheers with Bits': happens('bits'),
      'Another channel raids this one': happens('raid'),
      'Twitch asks the program to move': () => events.askToMove(`${address().replace(/^http/, 'ws')}${EVENTS_PATH}`),
      'Twitch breaks off': () => events.cutOff(),
      'Twitch falls silent': () => Object.assign(events.manner, { mood: 'silent' }),
      'Twitch says everything twice': () => Object.assign(events.manner, { saysTwice: true }),
      'Twitch lets the bot post nothing': () => Object.assign(links.says, { botMayPost: false }),
      'The service offers no Twitch': () => Object.assign(links.says, { ready: false }),
      'The streamer takes the permission back': everywhere(links.withdraw),
    } satisfies Record<string, () => void>,
    /** All is as it was. */
    restore(): void {
      // Changed in place, because the Twitch events read this same object whenever they send; a
      // new object would go unnoticed.
      Object.assign(events.manner, { mood: 'well', saysTwice: false });
      Object.assign(links.says, { ready: true, botReady: true, botMayPost: true });
    },
    redeem(reward: string, words: string): void {
      for (const on of linked()) {
        // A reward is on the list of its own channel, so the others find nothing and are passed
        // over. So is a paused one, on which `redeem` in `channels.ts` throws.
        const wanted = on.rewards.find(({ id }) => id === reward);
        if (wanted && !wanted.paused) twitch.redeem(on, wanted.title, words);
      }
    },
    /** The wishes of viewers, and their outcomes. */
    show(): Html {
      // The points are those of `mo`, the viewer for whom `channels.redeem` acts when none is
      // named: from 5,000, a wish that costs 300 leaves 4,700.
      const channel = (on: Channel) => html`<h2>${on.login} ${on.live ? 'is live' : 'is offline'}</h2>
        <p>A viewer has ${channels.pointsOf('mo')} points.</p>
        ${on.rewards.map(
          ({ id, title, cost, needsInput }) => html`<form><input type="hidden" name="redeem" value="${id}">
            ${needsInput ? html`<input name="words" required>` : ''}<button>${title} (${cost})</button></form>`,
        )}
        <ul>${on.redemptions.map(({ reward, input, status }) => html`<li>${reward.title} ${input}: ${status}</li>`)}
        ${on.markers.map((marker) => html`<li>Marker: ${marker}</li>`)}
        ${on.chat.map((said) => html`<li>In the chat: ${said}</li>`)}</ul>`;
      const sharers = people.all.filter(stream.statusOf);
      return html`${linked().map(channel)}<ul>
        ${sharers.map((person) => html`<li>!focus: ${stream.answerOf(person)}</li>`)}
        <li>Discord shows: ${String(discord.heard.at(-1)?.details ?? 'nothing')}</li></ul>`;
    },
  };
}
