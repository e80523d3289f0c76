/*
 * Links a person to a channel by way of a trip through the browser, then issues tokens for that
 * channel and posts to its chat. A trip starts with a callback and a challenge, gets its code when
 * a login is chosen on the allow page, and is used up when the person who started it brings that
 * code and the matching verifier. That stores the link which the token, chat and delete routes
 * look up. Withdrawing a channel marks its link as broken, and linking anew mends it.
 */
import { createHash, randomBytes } from 'node:crypto';
import { record, text } from '../../../src/shared/read';
import type { Person } from '../people';
import { gone, invalid, memberRoute, type Reply, refuse, reply, route } from '../router';
import { type Channel, CLIENT } from '../twitch/channels';
import type { Twitch } from '../twitch/twitch';
import { html, pageOf } from '../words';

/**
 * A linking under way, filed under a random id. channel and code are missing until a login has
 * been chosen.
 */
interface Trip {
  person: Person;
  callback: string;
  challenge: string;
  /** The code with which Twitch has sent the browser back: good once. */
  code?: string;
  channel?: Channel;
}

const TOKEN_MS = 4 * 60 * 60_000;

/** Whose channel is linked, the page at Twitch that allows it, and the bot that posts there. */
export function twitchPaths(twitch: Twitch) {
  const { channels } = twitch;
  // One link at most for each person. Channels are compared by identity below, so a copy of one
  // would not be recognised.
  const links = new Map<Person, { channel: Channel; broken: boolean }>();
  const trips = new Map<string, Trip>();
  const says = { ready: true, botReady: true, botMayPost: true };
  const linkOf = (person: Person) => links.get(person);

  const page = (id: string, { person }: Trip): Reply => {
    const answers: [answer: string, words: string][] = [
      ...channels.all.map(({ login, isAffiliate }): [string, string] => [
        login,
        `Allow it, as ${login}${isAffiliate ? '' : ', who is neither Affiliate nor Partner'}`,
      ]),
      ['scopes_missing', 'Allow only some of it'],
      ['denied', 'Refuse'],
    ];
    const links = answers.map(([to, words]) => html`<li><a href="?trip=${id}&answer=${to}">${words}</a></li>`);
    return pageOf(`May Tovrin act on your channel, ${person.firstName}?`, html`<ul>${links}</ul>`);
  };

  return {
    routes: [
      memberRoute('GET /api/twitch/link', ({ session: { person } }) => {
        const link = linkOf(person);
        const { ready, botReady } = says;
        if (!ready) return gone();
        const broken = link?.broken ?? false;
        return reply(200, {
          ready,
          botReady,
          linked: Boolean(link) && !broken,
          broken,
          login: link?.channel.login ?? null,
        });
      }),
      memberRoute('POST /api/twitch/link/start', ({ session: { person }, body, headers }) => {
        const { callback, challenge } = record(body);
        if (!says.ready) return gone();
        // The browser is later redirected here with the code, so only a loopback address with a
        // port and this exact path will do.
        if (!/^http:\/\/127\.0\.0\.1:\d+\/callback$/.test(text(callback)))
          return invalid({ callback: 'Not a callback.' });
        // A SHA-256 digest has 256 bits; at 6 bits a character, base64url without padding needs
        // 43.
        if (!/^[\w-]{43}$/.test(text(challenge))) return invalid({ challenge: 'Not a challenge.' });
        const id = randomBytes(9).toString('base64url');
        trips.set(id, { person, callback: text(callback), challenge: text(challenge) });
        return reply(200, { url: `http://${headers.get('host')}/twitch/allow?trip=${id}` });
      }),
      route('GET /twitch/allow', ({ query }) => {
        const id = query.get('trip') ?? '';
        const trip = trips.get(id);
        const answer = query.get('answer');
        if (!trip) return gone();
        if (!answer) return page(id, trip);
        trip.channel = channels.all.find(({ login }) => login === answer);
        if (trip.channel) trip.code = randomBytes(15).toString('base64url');
        const back = trip.code ? `code=${trip.code}` : `error=${encodeURIComponent(answer)}`;
        return reply(302, undefined, { location: `${trip.callback}?${back}` });
      }),
      memberRoute('POST /api/twitch/link/complete', ({ session: { person }, body }) => {
        const { code, verifier } = record(body);
        // Trips without a code are passed over first, or a request that sends none would match
        // them, undefined being equal to undefined.
        const [id, trip] = [...trips].find(([, trip]) => trip.code !== undefined && trip.code === code) ?? [];
        // The PKCE check: only who made the challenge at the start knows the verifier that hashes
        // to it.
        const challenge = createHash('sha256').update(text(verifier)).digest('base64url');
        if (!id || !trip?.channel || trip.person !== person || trip.challenge !== challenge) {
          return reply(422, { error: 'invalid_code' });
        }
        // Deleted before the look at other people's links, so the code is spent even when the
        // answer is 409, and another try needs a new trip. After a 422 the trip is still there.
        trips.delete(id);
        const { channel } = trip;
        // One's own link to the same channel is no obstacle: it is replaced below, which also
        // clears broken.
        if ([...links].some(([other, link]) => other !== person && link.channel === channel)) {
          return reply(409, { error: 'already_linked' });
        }
        links.set(person, { channel, broken: false });
        return reply(200, {});
      }),
      memberRoute('POST /api/twitch/token', ({ session: { person } }) => {
        const link = linkOf(person);
        if (!link) return gone();
        if (link.broken) return refuse(409, 'The channel has to be linked again.');
        const expiresAt = new Date(Date.now() + TOKEN_MS).toISOString();
        const { id } = link.channel;
        return reply(200, {
          accessToken: channels.issue(link.channel),
          twitchUserId: Number(id),
          clientId: CLIENT,
          expiresAt,
        });
      }),
      memberRoute('DELETE /api/twitch/link', ({ session: { person } }) => {
        const link = linkOf(person);
        if (!link) return gone();
        links.delete(person);
        channels.revoke(link.channel);
        return reply(204);
      }),
      memberRoute('POST /api/twitch/chat', ({ session: { person }, body }) => {
        const link = linkOf(person);
        const { kind, minutes, plan } = record(body);
        if (!link) return gone();
        if ((kind !== 'focus' && kind !== 'break') || !Number.isInteger(minutes)) return invalid({ kind: 'Of what?' });
        // A bot that may not post is no failed request: the answer is 200 with a reason, and the
        // chat stays as it was.
        if (!says.botMayPost) return reply(200, { sent: false, reason: 'msg_rejected' });
        const { n, total } = record(plan);
        const what = kind === 'focus' ? 'focuses' : 'takes a break';
        // With n 2 and total 4, a focus of 25 minutes ends in "focuses for 25 minutes, block 2 of
        // 4."
        const block = plan ? `, block ${n} of ${total}` : '';
        link.channel.chat.push(`${link.channel.login} ${what} for ${minutes} minutes${block}.`);
        return reply(200, { sent: true });
      }),
    ],
    /** The service's answer about itself and its bot. */
    says,
    link: (person: Person, channel: Channel) => void links.set(person, { channel, broken: false }),
    linkOf,
    /** The streamer has taken back at Twitch what they allowed: the service knows it too. */
    withdraw(channel: Channel): void {
      // Marked and not deleted, so that the link route can still name the login, and the token
      // route asks for a new linking with 409 where a missing link gets the answer of gone.
      for (const link of links.values()) if (link.channel === channel) link.broken = true;
      twitch.revoke(channel);
    },
  };
}
