/*
 * Keeps the cheers that people send each other in one in-memory list, and answers the member
 * routes that send, list and settle them. A cheer enters as queued, and its recipient can settle
 * it once, as responded or ignored. Sending wakes the friend over live, while settling sends a
 * notice back to the sender. The list stays in order of sending, and the rest between two cheers,
 * the newest-first lists and the ids lean on that.
 */
import { CHEER_REPLIES, cheerMessage } from '../../../src/shared/cheers';
import { isEmotion } from '../../../src/shared/pet/look';
import { record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import type { Live } from '../live';
import type { Person } from '../people';
import { gone, invalid, memberRoute, refuse, reply } from '../router';
import type { Notices } from './notices';

/** How long after a cheer the next may go to the same friend. */
const REST_MS = 60_000;

interface Cheer {
  id: number;
  from: Person;
  to: Person;
  message: string;
  face: string | null;
  inPerson: boolean;
  at: Date;
  seen: boolean;
  status: 'queued' | 'responded' | 'ignored';
  reply: string | null;
}

interface Parts {
  live: Live;
  faces: Faces;
  friendships: Friendships;
  notices: Notices;
}

/** Short messages between friends, and the answers to them. */
export type Cheers = ReturnType<typeof cheerPaths>;

export function cheerPaths({ live, faces, friendships, notices }: Parts) {
  // Cheers are appended and not taken out, so the length plus one is a fresh id and a later cheer
  // has a higher one.
  const all: Cheer[] = [];
  /** The newest first. */
  const received = (person: Person) => all.filter(({ to }) => to === person).reverse();
  const sentTo = (from: Person, to: Person) => all.filter((cheer) => cheer.from === from && cheer.to === to);
  // Reversing the newest-first list again puts the oldest cheer in front. A muted sender is left
  // out here, but still appears in the notifications and in the unseen count.
  const waiting = (person: Person) =>
    received(person)
      .filter(({ from, status }) => status === 'queued' && !friendships.mutes(person, 'cheers', from))
      .reverse();

  const asSent = ({ id, from, message, face, at, inPerson, status, reply }: Cheer) => ({
    id,
    from: faces.name(from),
    from_pet: faces.pet(from),
    from_deleted: false,
    message_id: message,
    face,
    at: at.toISOString(),
    deliver_in_person: inPerson,
    status,
    reply_id: reply,
  });

  function availableAt(from: Person, to: Person): string | null {
    const last = sentTo(from, to).at(-1);
    // With no earlier cheer this is 60,000 ms after the epoch, long past, so the result is null
    // and sending is free. After a cheer at 12:00:00 it gives 12:01:00 until that moment comes.
    const free = (last?.at.getTime() ?? 0) + REST_MS;
    return free > Date.now() ? new Date(free).toISOString() : null;
  }

  /** The cheer that a person answers now. */
  const unanswered = (id: string, person: Person) =>
    all.find((cheer) => String(cheer.id) === id && cheer.to === person && cheer.status === 'queued');

  return {
    routes: [
      memberRoute('POST /api/cheers', ({ session: { person }, body }) => {
        const { friendship_id, message_id, deliver_in_person, face } = record(body);
        const friend = friendships.friend(friendship_id, person);
        if (!friend) return gone('You are not friends any more.');
        if (!cheerMessage(text(message_id))) return invalid({ message_id: 'There is no such cheer.' });
        if (typeof deliver_in_person !== 'boolean') return invalid({ deliver_in_person: 'Say how it is delivered.' });
        // Null means that no face was chosen and passes; a missing field is undefined and has to
        // get past isEmotion.
        if (face !== null && !isEmotion(face)) return invalid({ face: 'There is no such face.' });
        // This has to run before the push, or the new cheer would itself count as the last one.
        if (availableAt(person, friend)) return refuse(422, 'Give them a moment before the next cheer.');
        all.push({
          id: all.length + 1,
          from: person,
          to: friend,
          message: text(message_id),
          face: text(face) || null,
          inPerson: deliver_in_person,
          at: new Date(),
          seen: false,
          status: 'queued',
          reply: null,
        });
        live.toPerson(friend, 'cheers');
        return reply(201, { ok: true, cheersSent: all.filter(({ from }) => from === person).length });
      }),
      memberRoute('GET /api/cheers/pending', ({ session: { person } }) =>
        reply(200, { pending: waiting(person).map(asSent) }),
      ),
      memberRoute('GET /api/cheers/notifications', ({ session: { person } }) =>
        reply(200, { notifications: received(person).map(asSent) }),
      ),
      memberRoute('POST /api/cheers/seen', ({ session: { person } }) => {
        // The filtered array is new but holds the stored objects, so this changes the cheers
        // themselves.
        for (const cheer of received(person)) cheer.seen = true;
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/cheers/:id/respond', ({ session: { person }, params, body }) => {
        const answer = text(record(body).reply_id);
        // Looking up the queued cheer first means that a second answer is refused as gone,
        // whatever reply it carries.
        const cheer = unanswered(params.id, person);
        if (!cheer) return gone('This cheer is answered already.');
        if (!CHEER_REPLIES.some((reply) => reply === answer)) return invalid({ reply_id: 'There is no such reply.' });
        // An answer also marks the cheer as seen, so it drops out of the unseen count without a
        // call to the seen route.
        Object.assign(cheer, { status: 'responded', reply: answer, seen: true });
        notices.notify(cheer.from, 'cheer_reply', faces.name(person), { reply_id: answer });
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/cheers/:id/ignore', ({ session: { person }, params }) => {
        const cheer = unanswered(params.id, person);
        if (!cheer) return gone('This cheer is answered already.');
        Object.assign(cheer, { status: 'ignored', seen: true });
        notices.notify(cheer.from, 'cheer_ignored', faces.name(person));
        return reply(200, { ok: true });
      }),
      memberRoute('GET /api/cheers/with/:friendship', ({ session: { person }, params }) => {
        const friend = friendships.friend(params.friendship, person);
        if (!friend) return gone();
        // Sorting by id merges both directions newest first, even when two cheers share a
        // timestamp.
        const history = [...sentTo(person, friend), ...sentTo(friend, person)]
          .sort((one, two) => two.id - one.id)
          .map((cheer) => ({
            id: cheer.id,
            direction: cheer.from === person ? 'sent' : 'received',
            message_id: cheer.message,
            at: cheer.at.toISOString(),
            reply_id: cheer.reply,
            status: cheer.status,
          }));
        return reply(200, { history });
      }),
    ],
    availableAt,
    unseen: (person: Person) => received(person).filter(({ seen }) => !seen).length,
    /** How many one person has got from another, and sent to them. */
    between: (person: Person, friend: Person) => ({
      received: sentTo(friend, person).length,
      sent: sentTo(person, friend).length,
    }),
  };
}
