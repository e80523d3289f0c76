/*
 * Handles the ways into an account: password with an optional second step, a code by e-mail or
 * phone, a new sign-up, and a provider in the browser. Whichever way is taken, it ends in
 * `signIn`, which checks the device and answers with a token. Between the requests of one attempt,
 * codes wait in `letters`, while sign-up tickets, languages and browser codes wait in maps that
 * live as long as these routes.
 */
import { randomUUID } from 'node:crypto';
import { type Json, record, text } from '../../../src/shared/read';
import type { Accounts } from '../accounts';
import type { Letters } from '../letters';
import type { People, Person } from '../people';
import { invalid, memberRoute, type Received, type Reply, reply, route } from '../router';

/** Signing up, in and out. */
export function authPaths(people: People, accounts: Accounts, letters: Letters) {
  const { byEmail, byPhone, channelsOf, addressOf } = accounts;
  /** Codes that a browser has taken back to the program. */
  const handedOver = new Map<string, Person>();
  /** Tickets of people who have confirmed an address that has no account yet. */
  const tickets = new Map<string, { email: string; locale: string }>();
  // Remembers the language from the sign-up request by e-mail address, because the verify request
  // does not bring it along.
  const languages = new Map<string, string>();

  const sent = ({ body }: Received) => record(body);
  // A stored password that is empty matches nothing, not even an empty one. That matters for
  // people who signed up by e-mail, as they join with an empty password and come in by code.
  const byPassword = ({ email, password }: Json) => {
    const person = byEmail(email);
    return person?.password && person.password === password ? person : undefined;
  };

  // Both device checks come before people.signIn, so a refused request creates no session.
  function signIn(person: Person, { device_name, platform }: Json): Reply {
    if (!text(device_name)) return invalid({ device_name: 'A device has a name.' });
    if (!['win', 'mac'].includes(text(platform))) return invalid({ platform: 'This platform is unknown.' });
    // Has to be read before people.signIn below, which adds a device; afterwards the answer would
    // be true for a first sign-in as well.
    const usedDesktopBefore = people.devicesOf(person).length > 0;
    return reply(200, { token: people.signIn(person, text(device_name), text(platform)).token, usedDesktopBefore });
  }

  const noMatch = () => invalid({ email: 'These credentials do not match.' });
  const wrongCode = () => invalid({ code: 'That code is wrong.' });

  // Sends the code and tells the program which channel it went to and which others it may offer.
  // No token is given out at this stage.
  function secondStep(person: Person, channel: unknown): Reply {
    const channels = channelsOf(person);
    if (!channels.includes(text(channel))) return invalid({ channel: 'No code can go there.' });
    letters.send(addressOf(person, channel), 'second step');
    return reply(200, { two_factor_required: true, channel, channels });
  }

  // Makes the request and verify routes for one kind of address; `field` is both part of the path
  // and the name of the field in the body.
  const codeRoutes = (field: 'email' | 'phone', find: (value: unknown) => Person | undefined) => [
    route(`POST /api/auth/otp/${field}/request`, (request) => {
      const to = text(sent(request)[field]);
      // Nobody learns here who has an account.
      if (find(to)) letters.send(to, 'sign-in');
      return reply(200, { ok: true });
    }),
    route(`POST /api/auth/otp/${field}/verify`, (request) => {
      const body = sent(request);
      const to = text(body[field]);
      const person = find(to);
      // An address without an account and a wrong code get the same answer, in keeping with the
      // silence of the request route.
      return person && letters.redeem(to, 'sign-in', body.code) === 'right' ? signIn(person, body) : wrongCode();
    }),
  ];

  return {
    routes: [
      route('POST /api/auth/token', (request) => {
        const person = byPassword(sent(request));
        if (!person) return noMatch();
        const channel = accounts.of(person).secondStep;
        // With a second step set, the right password leads to a code; without one it signs the
        // person in straight away.
        return channel ? secondStep(person, channel) : signIn(person, sent(request));
      }),
      route('POST /api/auth/token/2fa', (request) => {
        // Nothing is kept from the first request, so the program sends e-mail and password again
        // together with the code.
        const person = byPassword(sent(request));
        const right =
          person &&
          channelsOf(person).some(
            (channel) => letters.redeem(addressOf(person, channel), 'second step', sent(request).code) === 'right',
          );
        return right ? signIn(person, sent(request)) : wrongCode();
      }),
      route('POST /api/auth/token/2fa/resend', (request) => {
        const person = byPassword(sent(request));
        // Stays empty both for a wrong password and for an account without a second step, and both
        // get the same refusal. Otherwise the request may name another channel, and the usual one
        // is the fallback.
        const usual = person && accounts.of(person).secondStep;
        return usual ? secondStep(person, sent(request).channel ?? usual) : noMatch();
      }),
      ...codeRoutes('email', byEmail),
      ...codeRoutes('phone', byPhone),
      memberRoute('DELETE /api/auth/token', ({ session }) => {
        people.signOut(session);
        return reply(204);
      }),

      route('POST /api/auth/register/email/request', (request) => {
        const { email, locale } = sent(request);
        if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text(email))) return invalid({ email: 'This is no e-mail address.' });
        if (byEmail(email)) {
          return reply(409, { error: 'account_exists', message: 'There is already an account for this address.' });
        }
        languages.set(text(email), text(locale));
        letters.send(text(email), 'sign-up');
        return reply(200, { ok: true });
      }),
      route('POST /api/auth/register/email/verify', (request) => {
        const { email, code } = sent(request);
        const result = letters.redeem(text(email), 'sign-up', code);
        if (result !== 'right') {
          return reply(422, { error: result === 'wrong' ? 'wrong_code' : 'too_many_attempts', message: 'Wrong code.' });
        }
        // The ticket stands for the confirmed address, so the last request needs no e-mail: the
        // account takes the address from the ticket.
        const ticket = randomUUID();
        tickets.set(ticket, { email: text(email), locale: languages.get(text(email)) ?? '' });
        return reply(200, { signup_token: ticket });
      }),
      route('POST /api/auth/register/email/complete', (request) => {
        const { signup_token, first_name, last_name, accepted } = sent(request);
        const ticket = tickets.get(text(signup_token));
        // Gathers every failed check, so one answer can name several fields. The address is looked
        // up again because an account for it may have appeared since the ticket was made.
        const wrong = {
          ...((!ticket || byEmail(ticket.email)) && { signup_token: 'This sign-up is no longer valid.' }),
          ...(!/\p{L}/u.test(text(first_name)) && { first_name: 'A name has letters.' }),
          ...(accepted !== true && { accepted: 'The terms must be accepted.' }),
        };
        // A missing ticket is already in `wrong`; testing it again lets TypeScript know that
        // `ticket` is defined below.
        if (!ticket || Object.keys(wrong).length > 0) return invalid(wrong);
        const names = { firstName: text(first_name), lastName: text(last_name) };
        const person = people.join({ email: ticket.email, password: '', ...names });
        accounts.of(person).locale = ticket.locale || null;
        const answer = signIn(person, sent(request));
        if (answer.status === 200) tickets.delete(text(signup_token));
        return answer;
      }),

      route('GET /api/auth/providers', () => reply(200, { google: true, apple: true })),
      // The browser is at the provider's; everybody there is Ada.
      route('GET /desktop/auth/:provider/start', ({ query }) => {
        const code = randomUUID();
        handedOver.set(code, people.ada);
        // The state goes back as it came, so the program can match the answer to its own request.
        const answer = new URLSearchParams({ code, state: query.get('state') ?? '' });
        return reply(302, undefined, { location: `${query.get('callback')}?${answer}` });
      }),
      route('POST /api/auth/desktop/exchange', (request) => {
        const code = text(sent(request).code);
        const person = handedOver.get(code);
        // Removed before the sign-in is tried, so a code works once, even if the device details
        // are then refused.
        handedOver.delete(code);
        return person ? signIn(person, sent(request)) : reply(422, { message: 'This sign-in is no longer valid.' });
      }),
    ],
  };
}
