/*
 * Answers the account requests of a signed-in person: settings, password, second step, devices,
 * deletion, look and bug reports. Handlers change the person or the account record that `of` hands
 * out, and some then send the person a message through `live`. Changing the password, turning the
 * second step on and deleting the account take two requests: the first sends a code for a purpose,
 * the second redeems it for the same purpose. Bug reports collect in an array that is returned
 * beside the routes.
 */
import { isRecord, type Json, record, text } from '../../../src/shared/read';
import type { Accounts } from '../accounts';
import type { Letters } from '../letters';
import type { Live } from '../live';
import type { People, Person } from '../people';
import { invalid, memberRoute, type Received, reply } from '../router';

const GRACE_DAYS = 30;
const MOST_PICTURES = 10;
const LARGEST_PICTURE = 5 * 1024 * 1024;

/** The service's record of a person, and their actions with their account. */
export function accountPaths(people: People, accounts: Accounts, letters: Letters, live: Live) {
  const { of, channelsOf, addressOf } = accounts;
  const bugReports: { person: Person; message: string; version: string; pictures: File[] }[] = [];
  const sent = ({ body }: Received) => record(body);

  /** Sends a code to whatever the account has confirmed first. */
  function sendCode(person: Person, purpose: string): string | undefined {
    // The first channel in the list wins. With an empty list nothing is sent and `undefined` comes
    // back, which the callers turn into a refusal.
    const [channel] = channelsOf(person);
    if (channel) letters.send(addressOf(person, channel), purpose);
    return channel;
  }
  // Picks the first channel just as sendCode does, so a code is looked up at the address it went
  // to. The caller has to pass the purpose that the code was sent with.
  const redeem = (person: Person, purpose: string, code: unknown) =>
    letters.redeem(addressOf(person, channelsOf(person)[0]), purpose, code);

  return {
    routes: [
      memberRoute('GET /api/me', ({ session: { id, person } }) =>
        reply(200, { currentTokenId: id, activeTokenId: id, ...accounts.describe(person) }),
      ),
      memberRoute('POST /api/me/onboarded', ({ session: { person } }) => {
        of(person).onboarded = true;
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/me/onboarding-token', ({ session: { person }, ...request }) => {
        const account = of(person);
        // `??=` keeps the first token that arrives, and a later request gets that one back
        // whatever it sends. An empty token is stored as null, so the next request can still set
        // one.
        account.keepsake ??= text(sent(request).token) || null;
        return reply(200, { onboarding_token: account.keepsake });
      }),
      memberRoute('POST /api/me/locale', ({ session: { person }, ...request }) => {
        of(person).locale = text(sent(request).locale) || null;
        // The message carries the stored value, so an emptied locale goes out as null.
        live.toPerson(person, 'prefs', { locale: of(person).locale });
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/me/tz', ({ session: { person }, ...request }) => {
        const tz = text(sent(request).tz);
        // Checked before anything is stored: an unknown zone leaves the old one in place and sends
        // no message.
        if (!isZone(tz)) return invalid({ tz: 'This time zone is unknown.' });
        of(person).tz = tz;
        live.toPerson(person, 'prefs', { tz });
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/me/preferences/seed', ({ session: { person }, ...request }) => {
        const account = of(person);
        const { locale, tz } = sent(request);
        // Seeding fills gaps and overwrites nothing. If the account has a locale but no time zone,
        // a request with both changes just the time zone.
        account.locale ??= text(locale) || null;
        account.tz ??= text(tz) || null;
        return reply(200, { ok: true });
      }),
      memberRoute('PATCH /api/me/name', ({ session: { person }, ...request }) => {
        // Trimmed before the check, so a name made of spaces is refused like an empty one.
        const firstName = text(sent(request).first_name).trim();
        if (!firstName) return invalid({ first_name: 'Enter a first name.' });
        // Changes the person object in place, so whoever else holds it sees the new name. This has
        // to come before `describe`, which is asked for the resulting full name.
        Object.assign(person, { firstName, lastName: text(sent(request).last_name).trim() });
        const { name, lastName } = accounts.describe(person);
        return reply(200, { name, firstName, lastName });
      }),
      memberRoute('POST /api/me/public-profile-peek', ({ session: { person }, ...request }) => {
        const { publicProfilePeek } = sent(request);
        // Tests the type and not the truth of the value, so `false` is a valid answer while the
        // string 'true' is refused.
        if (typeof publicProfilePeek !== 'boolean') return invalid({ publicProfilePeek: 'Yes or no?' });
        of(person).openToPeeks = publicProfilePeek;
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/account/legal/accept', ({ session: { person }, ...request }) => {
        if (sent(request).platform !== 'desktop') return invalid({ platform: 'This platform is unknown.' });
        of(person).termsAccepted = true;
        return reply(200, { termsAccepted: true });
      }),

      memberRoute('POST /api/account/password/code', ({ session: { person } }) => {
        const channel = sendCode(person, 'password');
        return channel ? reply(200, { channel }) : invalid({ code: 'There is nowhere to send a code to.' });
      }),
      memberRoute('POST /api/account/password', ({ session: { person }, ...request }) => {
        const { code, password, password_confirmation } = sent(request);
        // A password must pass all four rules: twelve characters in a row, a lower-case letter, an
        // upper-case letter and a digit. The `u` flag counts code points and `s` lets a line break
        // count too. 'Abcdefghijk1' has exactly twelve characters and passes; without its 1 it
        // breaks both the length and the digit rule.
        const isStrong = [/.{12}/su, /[a-z]/, /[A-Z]/, /\d/].every((rule) => rule.test(text(password)));
        if (!isStrong) return invalid({ password: 'This password is too weak.' });
        if (password !== password_confirmation) return invalid({ password: 'The passwords differ.' });
        // The code is looked at last, so a weak or mistyped password is refused before any attempt
        // is made with the code.
        if (redeem(person, 'password', code) !== 'right') return invalid({ code: 'That code is wrong.' });
        person.password = text(password);
        return reply(200, { ok: true });
      }),

      memberRoute('POST /api/account/2fa/code', ({ session: { person }, ...request }) => {
        const { channel } = sent(request);
        // Here the person names the channel, unlike in sendCode, so it must be one of theirs
        // before a code goes out.
        if (!channelsOf(person).includes(text(channel))) return invalid({ channel: 'No code can go there.' });
        letters.send(addressOf(person, channel), 'second step on');
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/account/2fa', ({ session: { person }, ...request }) => {
        const { channel, code } = sent(request);
        // The request names the channel again, and the code is redeemed at that channel's address.
        // The setting changes after this check, so a wrong code leaves it as it was.
        const right = letters.redeem(addressOf(person, channel), 'second step on', code) === 'right';
        if (!right) return invalid({ code: 'That code is wrong.' });
        of(person).secondStep = channel === 'phone' ? 'phone' : 'email';
        return reply(200, { ok: true });
      }),
      memberRoute('DELETE /api/account/2fa', ({ session: { person }, ...request }) => {
        if (sent(request).password !== person.password) return invalid({ password: 'That password is wrong.' });
        of(person).secondStep = null;
        return reply(200, { ok: true });
      }),

      memberRoute('GET /api/account/devices', ({ session }) =>
        reply(200, {
          devices: people.devicesOf(session.person).map(({ id, device, platform, lastUsedAt }) => ({
            id,
            name: device,
            platform,
            last_used_at: lastUsedAt,
            is_current: id === session.id,
          })),
        }),
      ),
      memberRoute('DELETE /api/account/devices/:id', ({ session, params }) => {
        // The id in the path is text, so the device's id is turned into text to compare them. The
        // search covers this person's devices alone, so somebody else's id gets the same 404 as an
        // unknown one.
        const device = people.devicesOf(session.person).find(({ id }) => String(id) === params.id);
        if (!device) return reply(404, { message: 'Not found.' });
        // Compares the objects themselves: the session that makes the request cannot be removed by
        // this route.
        if (device === session) return reply(422, { message: 'Sign out on this device instead.' });
        // The message names the device by its id and goes out before signOut ends that session.
        live.toPerson(session.person, 'logout', { tokenId: device.id });
        people.signOut(device);
        return reply(204);
      }),

      memberRoute('POST /api/account/delete/code', ({ session: { person } }) => {
        const channel = sendCode(person, 'deletion');
        return channel
          ? reply(200, { ok: true, channel, expiresInMinutes: 10 })
          : reply(422, { code: 'no_verified_contact', message: 'Confirm an address first.' });
      }),
      memberRoute('POST /api/account/delete', ({ session: { person }, ...request }) => {
        // A wrong code and a used-up one get different answers, because the second calls for a new
        // code and the first for another try.
        const result = redeem(person, 'deletion', sent(request).code);
        if (result === 'wrong') return reply(422, { code: 'code_wrong', message: 'That code is wrong.' });
        if (result === 'used-up') return reply(422, { code: 'code_used_up', message: 'Ask for a new code.' });
        // 30 days of 86,400,000 ms put the date 2,592,000,000 ms from now. Nothing is deleted
        // here; the date is just recorded, and cancel-deletion sets it back to null.
        const scheduledFor = new Date(Date.now() + GRACE_DAYS * 86_400_000).toISOString();
        of(person).deletionAt = scheduledFor;
        return reply(200, { ok: true, scheduledFor, graceDays: GRACE_DAYS });
      }),
      memberRoute('POST /api/me/cancel-deletion', ({ session: { person } }) => {
        of(person).deletionAt = null;
        return reply(200, { ok: true });
      }),

      memberRoute('GET /api/customization', ({ session: { person } }) =>
        reply(200, { customization: of(person).look }),
      ),
      memberRoute('PUT /api/customization', ({ session: { person }, ...request }) => {
        if (!isRecord(request.body)) return invalid({ customization: 'This is no look.' });
        // The new look replaces the old one whole, with no merging, so a field missing from the
        // request is gone afterwards.
        of(person).look = request.body;
        // This message carries no data, in contrast to 'prefs', which brings the new value along.
        live.toPerson(person, 'customization');
        return reply(200, { customization: request.body });
      }),

      memberRoute('POST /api/bug-reports', ({ session: { person }, body }) => {
        if (!(body instanceof FormData)) return reply(415, { message: 'Send a form.' });
        const message = text(body.get('message')).trim();
        // Text parts under the same name are dropped silently, so they do not count towards the
        // limit of ten.
        const pictures = body.getAll('attachments[]').filter((part) => part instanceof File);
        if (!message) return invalid({ message: 'Say what happened.' });
        if (pictures.length > MOST_PICTURES) return invalid({ attachments: 'These are too many pictures.' });
        // The limit is 5 * 1024 * 1024 = 5,242,880 bytes, and a picture of exactly that size still
        // passes. One unfit picture refuses the whole report.
        const unfit = pictures.some(({ type, size }) => !type.startsWith('image/') || size > LARGEST_PICTURE);
        if (unfit) return invalid({ attachments: 'Send pictures of at most 5 MB.' });
        if (body.get('platform') !== 'desktop') return invalid({ platform: 'This platform is unknown.' });
        bugReports.push({ person, message, version: text(body.get('app_version')), pictures });
        return reply(201, { ok: true });
      }),
    ],
    bugReports,
    /** The record of a person, to read or to change. */
    of,
    /** Lays this over what the service says of a person; `undefined` takes a field out of its answer. */
    describe(person: Person, said: Json) {
      // Merges into what was laid over before, so calls add up. Object.assign copies keys whose
      // value is `undefined` as well, and taking a field out relies on that.
      Object.assign(of(person).said, said);
    },
  };
}

/**
 * Intl.DateTimeFormat throws a RangeError for a zone it does not know, so building one is the
 * test. An empty name gives false without building anything.
 */
function isZone(name: string): boolean {
  try {
    return Boolean(name && new Intl.DateTimeFormat('en', { timeZone: name }));
  } catch {
    return false;
  }
}
