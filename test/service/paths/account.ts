import { randomUUID } from 'node:crypto';
import { type Json, record, text } from '../../../src/shared/read';
import type { People, Person } from '../people';
import { memberRoute, type Received, type Reply, reply, route } from '../router';

/** Every code that the service sends, so that it can be typed without a letter box. */
export const CODE = '246810';

interface TwoFactor {
  channel: string;
  channels: string[];
}

/** Signing in and out, and what the service knows of a person. */
export function accountPaths(people: People) {
  const profiles = new Map<Person, Json>();
  const twoFactor = new Map<Person, TwoFactor>();
  const phones = new Map<string, Person>();
  /** Codes that a browser has taken back to the program. */
  const handedOver = new Map<string, Person>();

  const sent = ({ body }: Received) => record(body);
  const byEmail = (email: unknown) => people.all.find((person) => person.email === email);
  const byPassword = ({ email, password }: Json) => {
    const person = byEmail(email);
    return person?.password && person.password === password ? person : undefined;
  };

  function signIn(person: Person, { device_name }: Json): Reply {
    const usedDesktopBefore = [...people.sessions.values()].some((session) => session.person === person);
    return reply(200, { token: people.signIn(person, text(device_name)).token, usedDesktopBefore });
  }

  const noMatch = () => reply(422, { message: 'No match.', errors: { email: ['These credentials do not match.'] } });
  const wrongCode = () => reply(422, { message: 'That code is wrong.', errors: { code: ['That code is wrong.'] } });
  const secondStep = (second: TwoFactor) => reply(200, { two_factor_required: true, ...second });

  const codeRoutes = (field: 'email' | 'phone', find: (value: string) => Person | undefined) => [
    route(`POST /api/auth/otp/${field}/request`, () => reply(200, { ok: true })),
    route(`POST /api/auth/otp/${field}/verify`, (request) => {
      const body = sent(request);
      const person = find(text(body[field]));
      return person && body.code === CODE ? signIn(person, body) : wrongCode();
    }),
  ];

  return {
    routes: [
      route('POST /api/auth/token', (request) => {
        const person = byPassword(sent(request));
        if (!person) return noMatch();
        const second = twoFactor.get(person);
        return second ? secondStep(second) : signIn(person, sent(request));
      }),
      route('POST /api/auth/token/2fa', (request) => {
        const person = byPassword(sent(request));
        return person && sent(request).code === CODE ? signIn(person, sent(request)) : wrongCode();
      }),
      route('POST /api/auth/token/2fa/resend', (request) => {
        const person = byPassword(sent(request));
        const second = person && twoFactor.get(person);
        if (!person || !second) return noMatch();
        return secondStep({ ...second, channel: text(sent(request).channel, second.channel) });
      }),
      ...codeRoutes('email', byEmail),
      ...codeRoutes('phone', (phone) => phones.get(phone)),
      memberRoute('DELETE /api/auth/token', ({ session }) => {
        people.sessions.delete(session.token);
        return reply(204);
      }),

      route('GET /api/auth/providers', () => reply(200, { google: true, apple: true })),
      // The browser is at the provider's; everybody there is Ada.
      route('GET /desktop/auth/:provider/start', ({ query }) => {
        const code = randomUUID();
        handedOver.set(code, people.ada);
        const answer = new URLSearchParams({ code, state: query.get('state') ?? '' });
        return reply(302, undefined, { location: `${query.get('callback')}?${answer}` });
      }),
      route('POST /api/auth/desktop/exchange', (request) => {
        const code = text(sent(request).code);
        const person = handedOver.get(code);
        handedOver.delete(code);
        return person ? signIn(person, sent(request)) : reply(422, { message: 'This sign-in is no longer valid.' });
      }),

      memberRoute('GET /api/me', ({ session: { id, person } }) => {
        const { email, firstName, lastName } = person;
        const known = { id: person.id, email, name: `${firstName} ${lastName}`, firstName, lastName };
        return reply(200, { ...known, currentTokenId: id, activeTokenId: id, ...profiles.get(person) });
      }),
      memberRoute('POST /api/me/locale', ({ session: { person }, ...request }) => {
        profiles.set(person, { ...profiles.get(person), locale: sent(request).locale });
        return reply(200, { ok: true });
      }),
    ],
    /** Changes what the service says of a person; `undefined` takes a field out of its answer. */
    describe(person: Person, said: Json) {
      profiles.set(person, { ...profiles.get(person), ...said });
    },
    askSecondStep(person: Person, second: TwoFactor = { channel: 'email', channels: ['email', 'phone'] }) {
      twoFactor.set(person, second);
    },
    givePhone(person: Person, phone: string) {
      phones.set(phone, person);
    },
  };
}
