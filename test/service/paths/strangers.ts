/*
 * Matches people who look for company and runs the sitting they share, for accounts and guests
 * alike. A stranger joins the queue, polls until match has put two places into a sitting, then
 * syncs with the token of their seat; the clock starts once both have been heard. No timers run:
 * match is called from within requests, and presence, time left and status are worked out from
 * stored times when asked for. The queue and the sittings are the shared state, and a stranger is
 * recognised in them by key.
 */
import { randomUUID } from 'node:crypto';
import { finite, type Json, record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import type { Person } from '../people';
import { invalid, memberRoute, type Received, type Reply, refuse, reply, route, tooMany } from '../router';

/** How long a match waits for an answer, and a dropped partner's seat for them. */
const HOLD_MS = 120_000;
/**
 * Up to this long after the last sync a person counts as here; from then until HOLD_MS they count
 * as reconnecting.
 */
const SILENT_MS = 20_000;
const GUESTS_WAITING = 5;

type GuestLimit = 'guest_address_minute' | 'guest_address_day' | 'guest_address_waiting';

/** Somebody who looks for company, with an account or without. */
interface Stranger {
  /**
   * The lasting identity of a stranger. Requests build a new Stranger object, so places and seats
   * are compared by this key and not by object.
   */
  key: string;
  /**
   * Null for guests and for the visitor, who therefore have neither friends nor blocks.
   */
  person: Person | null;
}

/** Guests meet under made-up names, with pets that are not their own. */
const MASKS = [
  ['Pip', { color: 'sage', eyes: 'round', mouth: 'smile', accessory: 'glasses' }],
  ['Momo', { color: 'peach', eyes: 'dot', mouth: 'cat', accessory: 'flower' }],
  ['Kiwi', { color: 'ocean', eyes: 'oval', mouth: 'grin', accessory: 'none' }],
] as const;

interface Place {
  who: Stranger;
  device: string;
  /**
   * In the queue, the length asked for. In a seat it counts from the beginning of the sitting, so
   * it is larger for somebody who came later or has extended.
   */
  minutes: number;
  /**
   * The start of the wait while in the queue; in a seat, the moment of the match, from which the
   * time to answer runs.
   */
  since: number;
}

/** One of the two places of a sitting. */
interface Seat extends Place {
  token: string;
  /** When they were last heard of; 0 until they have joined. */
  heard: number;
  /**
   * A seat that was 'dropped' is taken up again by the next sync, while 'for good' is not undone.
   */
  left: 'no' | 'dropped' | 'for good';
  /**
   * Whether match may fill the other seat once the partner is gone.
   */
  wants: boolean;
  /**
   * Minutes granted by request id, so that a repeated request gets its first answer again.
   */
  extensions: Map<string, number>;
}

interface Sitting {
  seats: [Seat, Seat];
  /**
   * Null until both have synced for the first time; until then nobody's time runs down.
   */
  began: number | null;
}

interface Parts {
  faces: Faces;
  friendships: Friendships;
}

/** Company for a while: a queue, a match, and a sitting in which each has a time of their own. */
export function strangerPaths({ faces, friendships }: Parts) {
  let queue: Place[] = [];
  let sittings: Sitting[] = [];
  const guests = new Map<string, string>();
  const apart = new Set<string>();
  let limit: { reason: GuestLimit; retryAfter?: number } | null = null;
  // Handed out by reference below, so a change made by the caller counts from the next request on.
  const rules = { waitMs: 10 * 60_000, capMinutes: 180 };
  /** Has no program: it sits down at once, and does what it is told. */
  let visitor: Stranger | null = null;

  // Sorting makes the text the same whichever of the two comes first.
  const pair = (one: Stranger, two: Stranger) => [one.key, two.key].sort().join(' ');
  const shuns = ({ person }: Stranger, other: Stranger) =>
    person !== null && other.person !== null && friendships.hasBlocked(person, other.person);
  // Blocks are tested in both directions, since one from either side is enough to keep two people
  // apart.
  const mayMeet = (one: Stranger, two: Stranger) =>
    one.key !== two.key && !apart.has(pair(one, two)) && !shuns(one, two) && !shuns(two, one);

  const seatOf = (place: Place): Seat => ({
    ...place,
    token: randomUUID(),
    heard: 0,
    left: 'no',
    wants: true,
    extensions: new Map(),
  });
  const partnerOf = ({ seats }: Sitting, seat: Seat) => (seats[0] === seat ? seats[1] : seats[0]);
  // Token and key must both fit, so a token does not open the seat for another stranger. It stops
  // working once the seat is replaced or the sitting is removed.
  const held = (token: string, who: Stranger) => {
    for (const sitting of sittings) {
      const seat = sitting.seats.find((each) => each.token === token && each.who.key === who.key);
      if (seat) return { sitting, seat };
    }
    return null;
  };
  /** The sitting that somebody was matched into and has not left. */
  const matched = (who: Stranger) => {
    for (const sitting of sittings) {
      const seat = sitting.seats.find((each) => each.who.key === who.key && each.left === 'no');
      // Ended sittings are passed over, which leaves the person free to queue again.
      if (seat && statusOf(sitting, seat) !== 'ended') return { sitting, seat };
    }
    return null;
  };

  // Heard 5 seconds ago means 'here', 30 seconds 'reconnecting' and 120 seconds 'gone'. A dropped
  // seat is 'reconnecting' even after 5 seconds. Somebody who has not synced yet is 'pending' for
  // HOLD_MS from the match.
  function presenceOf({ heard, left, since }: Seat): 'pending' | 'here' | 'reconnecting' | 'gone' {
    if (left === 'for good') return 'gone';
    if (!heard) return Date.now() - since < HOLD_MS ? 'pending' : 'gone';
    if (left === 'no' && Date.now() - heard < SILENT_MS) return 'here';
    return Date.now() - heard < HOLD_MS ? 'reconnecting' : 'gone';
  }
  const remaining = ({ minutes }: Seat, { began }: Sitting) =>
    began === null ? null : Math.max(0, Math.round(minutes * 60 - (Date.now() - began) / 1000));

  // Once a sitting has begun, a person's own time alone decides, so it goes on even when the
  // partner is gone. Before that, a partner who does not come ends it.
  function statusOf(sitting: Sitting, seat: Seat): 'waiting' | 'active' | 'ended' {
    if (sitting.began !== null) return remaining(seat, sitting) === 0 ? 'ended' : 'active';
    return presenceOf(partnerOf(sitting, seat)) === 'gone' ? 'ended' : 'waiting';
  }

  /** Where the visitor sits. */
  function visit(): { sitting: Sitting; seat: Seat } | undefined {
    for (const sitting of sittings) {
      // Comparing objects works here because the visitor is one object that is kept and copied by
      // reference into places and seats.
      const seat = sitting.seats.find(({ who, left }) => who === visitor && left !== 'for good');
      if (seat) return { sitting, seat };
    }
    return undefined;
  }

  /** Brings together who is waiting, and gives those who were left the next who comes. */
  function match(): void {
    // The callback also does the seating: false means that the place was given a seat. This runs
    // before new pairs are formed, so somebody left alone comes ahead of two who are both still
    // waiting.
    queue = queue.filter((place) => {
      for (const sitting of sittings) {
        const alone = sitting.seats.find(
          (seat) => seat.wants && presenceOf(seat) === 'here' && presenceOf(partnerOf(sitting, seat)) === 'gone',
        );
        // A sitting that has not begun is not refilled; its status turns to 'ended' instead.
        if (!alone || sitting.began === null || !mayMeet(alone.who, place.who)) continue;
        const began = sitting.began;
        // Their time begins now, in a sitting that has gone on for a while.
        const minutes = place.minutes + (Date.now() - began) / 60_000;
        // The seat of the one who stayed remains the same object, so callers holding it can go on
        // using it. The former partner's seat is gone, and their token with it.
        sitting.seats = [alone, seatOf({ ...place, minutes, since: Date.now() })];
        return false;
      }
      return true;
    });
    const paired = new Set<Place>();
    for (const place of queue) {
      const free = (other: Place) => !paired.has(other) && mayMeet(place.who, other.who);
      // Takes the first suitable place in the queue, so those further ahead are served first. The
      // set keeps a place from being used in two pairs.
      const other = paired.has(place) ? undefined : queue.find(free);
      if (!other) continue;
      const since = Date.now();
      sittings.push({ seats: [seatOf({ ...place, since }), seatOf({ ...other, since })], began: null });
      paired.add(place).add(other);
    }
    queue = queue.filter((place) => !paired.has(place));
    const there = visit();
    // Stands in for the syncs the visitor cannot send. A visitor who has left gets no renewal, so
    // a dropped one passes from 'reconnecting' to 'gone'.
    if (there?.seat.left === 'no') there.seat.heard = Date.now();
  }

  function faceOf({ key, person }: Stranger, viewer: Stranger) {
    // The last character of the key picks the mask, so a guest keeps the same face: '0' has code
    // 48, 48 % 3 is 0, and that is Pip.
    const [name, look] = MASKS[key.charCodeAt(key.length - 1) % MASKS.length] ?? MASKS[0];
    if (!person) return { name, look, friends: false };
    const friends = viewer.person !== null && friendships.areFriends(person, viewer.person);
    return { name: person.firstName, look: faces.pet(person), friends };
  }

  function inQueue(who: Stranger): Json {
    // Matching first lets the poll itself find a partner, so nobody depends on the other's
    // request.
    match();
    const found = matched(who);
    if (found) {
      const { sitting, seat } = found;
      const partner = partnerOf(sitting, seat);
      // Friendship is held back here and told once the sitting is synced.
      const { friends, ...face } = faceOf(partner.who, who);
      return { state: 'matched', token: seat.token, partner: face, partnerPresence: presenceOf(partner) };
    }
    const place = queue.find((each) => each.who.key === who.key);
    if (!place) return { state: 'gone' };
    const waited = { waitedSeconds: Math.round((Date.now() - place.since) / 1000), minutes: place.minutes };
    if (Date.now() - place.since < rules.waitMs) return { state: 'waiting', ...waited };
    // The expired place is removed, so the answer 'expired' comes once and a further poll says
    // 'gone'.
    queue = queue.filter((each) => each !== place);
    return { state: 'expired', ...waited };
  }

  function asSeen(sitting: Sitting, seat: Seat): Json {
    const partner = partnerOf(sitting, seat);
    const presence = presenceOf(partner);
    // A partner last heard 30 seconds ago is held for 90 more. The figure is sent only while they
    // are reconnecting.
    const heldFor = Math.max(0, Math.round((partner.heard + HOLD_MS - Date.now()) / 1000));
    return {
      status: seat.left === 'no' ? statusOf(sitting, seat) : 'ended',
      me: {
        remainingSeconds: remaining(seat, sitting),
        wantsReplacement: seat.wants,
        extensions: seat.extensions.size,
        extendRoomMinutes: Math.floor(rules.capMinutes - seat.minutes),
        capMinutes: rules.capMinutes,
      },
      partner: faceOf(partner.who, seat.who),
      partnerPresence: presence,
      ...(presence === 'reconnecting' && { partnerHeldForSeconds: heldFor }),
      startsInSeconds: 0,
    };
  }

  const leaveQueue = (who: Stranger) => {
    queue = queue.filter((each) => each.who.key !== who.key);
  };

  function giveUp(sitting: Sitting, seat: Seat, how: 'dropped' | 'for good'): void {
    seat.left = how;
    const partner = partnerOf(sitting, seat);
    // A person who has not answered yet waits on.
    if (sitting.began === null && !partner.heard && partner.left === 'no') {
      partner.left = 'for good';
      queue.unshift({ who: partner.who, device: partner.device, minutes: partner.minutes, since: Date.now() });
    }
    // Two dropped seats count as well, after which neither token finds a sitting.
    if (sitting.seats.every(({ left }) => left !== 'no')) sittings = sittings.filter((each) => each !== sitting);
  }

  function join(who: Stranger, { minutes, device_id }: Json): Reply {
    const asked = finite(minutes, 0);
    // Checked before anything is touched, so a refused request leaves an earlier place in the
    // queue as it was.
    if (!Number.isInteger(asked) || asked < 1 || asked > rules.capMinutes)
      return invalid({ minutes: 'Choose another length.' });
    const device = text(device_id);
    if (!device) return invalid({ device_id: 'Say which device waits.' });
    // The person's own place is not counted, so a guest who joins again is not refused because of
    // it.
    const waiting = queue.filter((place) => !place.who.person && place.who.key !== who.key).length;
    if (!who.person && waiting >= GUESTS_WAITING) return limited({ reason: 'guest_address_waiting', retryAfter: 60 });
    leaveQueue(who);
    const before = matched(who);
    // A person who looks for company anew has left the sitting that they were in.
    if (before && before.sitting.began !== null) before.seat.left = 'for good';
    // Somebody matched into a sitting that has not begun gets no second place; inQueue tells them
    // of the match instead.
    if (!matched(who)) queue.push({ who, device, minutes: asked, since: Date.now() });
    return reply(200, inQueue(who));
  }

  function sync(who: Stranger, token: string, { leave, unattended }: Json): Reply {
    const found = held(token, who);
    // An unknown token is answered as an ended session here, while extend, replacement and report
    // refuse it with 404.
    if (!found) return reply(200, { status: 'ended' });
    const { sitting, seat } = found;
    if (leave === true) {
      // A person who quits the program may come back, one who leaves may not.
      giveUp(sitting, seat, unattended === true && sitting.began !== null ? 'dropped' : 'for good');
      return reply(200, { status: 'ended' });
    }
    if (seat.left === 'dropped') seat.left = 'no';
    seat.heard = Date.now();
    // Comes after this seat's own time is set, so the second person's first sync starts the clock
    // for both.
    if (sitting.began === null && sitting.seats.every(({ heard }) => heard)) sitting.began = Date.now();
    // Run before the answer is built, so a newcomer for an empty seat already shows in it.
    match();
    return reply(200, asSeen(sitting, seat));
  }

  function extend(who: Stranger, token: string, { minutes, request_id }: Json): Reply {
    const found = held(token, who);
    if (!found) return refuse(404, 'This session is over.');
    const { sitting, seat } = found;
    // Without a request id a fresh one is made, so such a request counts as new each time it is
    // sent.
    const id = text(request_id, randomUUID());
    const asked = Math.round(finite(minutes, 0));
    if (asked < 1) return invalid({ minutes: 'Say how much longer.' });
    // The limit covers the whole sitting from its beginning. With 170 of 180 minutes taken, a wish
    // for 25 is cut to 10.
    const room = Math.floor(rules.capMinutes - seat.minutes);
    // A request that was sent twice counts once.
    if (!seat.extensions.has(id)) {
      // Tested for new requests alone, so repeating one that reached the limit still returns the
      // minutes it was granted.
      if (room < 1) return refuse(409, 'extend_cap');
      seat.extensions.set(id, Math.min(asked, room));
      seat.minutes += Math.min(asked, room);
    }
    return reply(200, { ...asSeen(sitting, seat), extend: { appliedMinutes: seat.extensions.get(id) } });
  }

  function replacement(who: Stranger, token: string, { wants, endHold }: Json): Reply {
    const found = held(token, who);
    if (!found) return refuse(404, 'This session is over.');
    const { sitting, seat } = found;
    // Must be set before match runs, which looks at this wish. Anything but true turns it off.
    seat.wants = wants === true;
    const partner = partnerOf(sitting, seat);
    // Ends the wait for a missing partner early, so that match can fill the seat in this same
    // call.
    if (endHold === true && presenceOf(partner) === 'reconnecting') partner.left = 'for good';
    match();
    return reply(200, asSeen(sitting, seat));
  }

  function report(who: Stranger, token: string, { neverAgain }: Json): Reply {
    const found = held(token, who);
    if (!found) return refuse(404, 'This session is over.');
    // Bears on later matches; the present sitting goes on.
    if (neverAgain === true) apart.add(pair(who, partnerOf(found.sitting, found.seat).who));
    return reply(200, { ok: true });
  }

  // One table for both families of routes below, so accounts and guests share the same handlers
  // and differ just in how the stranger is found.
  const WAYS = {
    '/queue': (who: Stranger, body: Json) => join(who, body),
    '/queue/poll': (who: Stranger) => reply(200, inQueue(who)),
    '/queue/leave': (who: Stranger) => {
      leaveQueue(who);
      // They may have been found without having heard of it.
      const found = matched(who);
      // Gives the match up at once, which returns a partner who has not answered either to the
      // queue and spares them the hold.
      if (found && !found.seat.heard) giveUp(found.sitting, found.seat, 'for good');
      return reply(200, { state: 'gone' });
    },
    '/session/:token/sync': (who: Stranger, body: Json, token: string) => sync(who, token, body),
    '/session/:token/extend': (who: Stranger, body: Json, token: string) => extend(who, token, body),
    '/session/:token/replacement': (who: Stranger, body: Json, token: string) => replacement(who, token, body),
    '/session/:token/report': (who: Stranger, body: Json, token: string) => report(who, token, body),
  };

  const limited = ({ reason, retryAfter }: NonNullable<typeof limit>): Reply => {
    const answer = tooMany({ reason, retryAfter });
    return { ...answer, body: { ...record(answer.body), ...(retryAfter && { retry_after: retryAfter }) } };
  };

  /** The guest behind a request, by the token that was given out for their key. */
  function guest({ body, headers }: Received): Stranger | null {
    const key = text(record(body).guest_key);
    return key && guests.get(key) === headers.get('x-tovrin-guest-token') ? { key, person: null } : null;
  }

  return {
    routes: [
      route('POST /api/stranger/guest/token', ({ body }) => {
        if (limit) return limited(limit);
        const key = text(record(body).guest_key);
        if (!/^g-d[0-9a-f]{20}$/.test(key)) return invalid({ guest_key: 'This is no guest.' });
        const token = randomUUID();
        // A new token replaces the former one for this key, which then no longer fits.
        guests.set(key, token);
        return reply(200, { token, refreshInSeconds: 3600 });
      }),
      ...Object.entries(WAYS).flatMap(([path, answer]) => [
        memberRoute(`POST /api/stranger${path}`, ({ session: { person }, params, body }) =>
          answer({ key: `user ${person.id}`, person }, record(body), (params as Json).token as string),
        ),
        route(`POST /api/stranger/guest${path}`, (request) => {
          if (limit) return limited(limit);
          const who = guest(request);
          if (!who) return refuse(401, 'This guest is not known.');
          return answer(who, record(request.body), (request.params as Json).token as string);
        }),
      ]),
    ],
    /** From now on guests of this address are refused, until it is lifted with null. */
    limitGuests(next: typeof limit) {
      limit = next;
    },
    /** The tokens given to guests are good for nothing any more. */
    forgetGuests: () => guests.clear(),
    rules,
    /** Somebody comes who waits for company, in place of who still does. */
    sendVisitor() {
      // Takes the old visitor out of the queue alone. If they already sit somewhere, their seat
      // gets no more renewals and falls silent, because visit looks for the new one.
      if (visitor) leaveQueue(visitor);
      visitor = { key: `visitor ${randomUUID()}`, person: null };
      // Just queues the visitor; the seat is given when the next request runs match.
      queue.push({ who: visitor, device: '', minutes: 25, since: Date.now() });
    },
    /** The visitor's connection breaks, or they leave for good. */
    endVisit(how: 'dropped' | 'for good') {
      const there = visit();
      if (there) there.seat.left = how;
    },
    /** The places that are held for a device, with an account or without. */
    placesOf(device: string): ('queue' | 'session')[] {
      // A seat still counts while its owner is pending or reconnecting, not only while they are
      // here.
      const sits = (sitting: Sitting) => (seat: Seat) =>
        seat.device === device && presenceOf(seat) !== 'gone' && statusOf(sitting, seat) !== 'ended';
      return [
        ...queue.filter((place) => place.device === device).map(() => 'queue' as const),
        ...sittings.filter((sitting) => sitting.seats.some(sits(sitting))).map(() => 'session' as const),
      ];
    },
    /** How many wait, and how many sit together. */
    count: () => ({
      waiting: queue.length,
      sitting: sittings.filter(({ seats }) => seats.every(({ left }) => left === 'no')).length,
    }),
  };
}
