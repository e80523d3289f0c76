/*
 * Takes two friends from an invitation through joining to a timed session, and keeps the finished
 * ones as their history. Changes of state go through move, which restarts the clock of the state
 * and wakes both people. There are no timers: each route runs sweep before it answers, so
 * deadlines take effect with the next request from anybody. A person's share of a session lives in
 * their seat, and the weekly minutes and profile totals are added up from the seats of sessions
 * that began and are over.
 */
import { finite, isNumber, record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import type { Live } from '../live';
import type { Person } from '../people';
import { gone, invalid, memberRoute, refuse, reply } from '../router';
import type { Notices } from './notices';

/**
 * An invitation lapses after five minutes without an answer, and an accepted one after two minutes
 * unless both have joined.
 */
const ANSWER_MS = 300_000;
const JOIN_MS = 120_000;
/** A person who has not been heard of for so long is not there. */
const SILENT_MS = 75_000;
const PAGE = 10;
const REASONS = ['busy', 'tired', 'later', 'longer', 'shorter'];

/**
 * One person's side of a session. The heard time is 0 until they join, then the time of their
 * latest join or heartbeat.
 */
interface Seat {
  joined: boolean;
  left: boolean;
  paused: boolean;
  heard: number;
  /** Milliseconds focused, once they have left. */
  spent: number;
}

/**
 * Two friends who focus together
 *
 *     invited ──> joining ──> active ──> over
 *        └───────────┴───> over, without having begun
 */
interface Together {
  id: number;
  from: Person;
  to: Person;
  minutes: number;
  state: 'invited' | 'joining' | 'active' | 'over';
  /** When this state began. */
  since: number;
  /**
   * Null until both have joined. It also marks which finished records count as history, since a
   * declined or lapsed one keeps null.
   */
  began: number | null;
  /**
   * Filled with both people when the record is made, and keyed by the person object itself, so a
   * copy of a person would not be found.
   */
  seats: Map<Person, Seat>;
}

interface Parts {
  live: Live;
  faces: Faces;
  friendships: Friendships;
  notices: Notices;
}

/** Invitations to focus together, and the sessions that come of them. */
export type Cofocus = ReturnType<typeof cofocusPaths>;

export function cofocusPaths({ live, faces, friendships, notices }: Parts) {
  const all: Together[] = [];
  // People who have reported a session of their own. It stops them from accepting, not from
  // inviting, and lasts until they call free or leave; the minutes they send are checked but not
  // kept.
  const busy = new Set<Person>();

  // Whoever is not the sender gets the sender back, so call it just with one of the two people.
  const other = ({ from, to }: Together, person: Person) => (from === person ? to : from);
  // The cast holds for the two people of the record; for anybody else this would be undefined.
  const seat = (together: Together, person: Person) => together.seats.get(person) as Seat;
  const tell = ({ from, to }: Together) => {
    live.toPerson(from, 'cofocus');
    live.toPerson(to, 'cofocus');
  };
  // The extra fields are spread last, so the minutes sent along with a refusal take the place of
  // the invited length.
  const note = (person: Person, type: string, { id, minutes }: Together, actor: Person, more = {}) =>
    notices.notify(person, type, faces.name(actor), { invite_id: id, minutes, ...more });

  // The new state and its start are set before the two are told, so a page that asks again at once
  // reads the new state. Deadlines count from since, which is why it restarts here.
  function move(together: Together, state: Together['state']): void {
    together.state = state;
    together.since = Date.now();
    tell(together);
  }
  // Rounds up to whole seconds, so it reaches 0 when the time is really over: half a second before
  // the deadline still gives 1.
  const left = ({ since }: Together, ms: number) => Math.max(0, Math.ceil((since + ms - Date.now()) / 1000));
  // Rounds to the nearest second, so it can reach 0 slightly early. In a session of 25 minutes,
  // 1,499.6 seconds leave 0.4, which gives 0.
  const remaining = ({ began, minutes }: Together) =>
    began === null ? null : Math.max(0, Math.round(minutes * 60 - (Date.now() - began) / 1000));

  /** Ends what nobody has answered, joined or stopped in time. */
  function sweep(): void {
    for (const together of all) {
      const { state, from, to } = together;
      if (state === 'invited' && !left(together, ANSWER_MS)) {
        note(from, 'cofocus_no_reply', together, to);
        move(together, 'over');
      } else if (state === 'joining' && !left(together, JOIN_MS)) {
        // Just the one who came is told of the no-show; if neither joined, the session ends
        // without a notice.
        for (const person of [from, to]) {
          if (seat(together, person).joined) note(person, 'cofocus_no_show', together, other(together, person));
        }
        move(together, 'over');
      } else if (state === 'active' && remaining(together) === 0) {
        // The first call marks one seat as left and the session goes on; the second finds the
        // other seat empty and ends it. Both seats get their time this way.
        for (const person of [from, to]) leave(together, person);
      }
    }
  }

  // Leaving while the two are still joining calls the whole thing off. Once active, the session
  // goes on for the partner until they leave too or the time is up.
  function leave(together: Together, person: Person): void {
    const place = seat(together, person);
    if (together.state === 'active') {
      place.left = true;
      // The cap keeps a late sweep from crediting more than was agreed: with 25 minutes chosen and
      // a request after 40, the seat gets 25.
      place.spent = Math.min(Date.now() - (together.began ?? Date.now()), together.minutes * 60_000);
    }
    const goesOn = together.state === 'active' && !seat(together, other(together, person)).left;
    if (goesOn) tell(together);
    else move(together, 'over');
  }

  // An open invitation does not count, and neither does a session that this person has left, so
  // they may start another while the partner goes on. For outsiders the lookup gives undefined,
  // which is not false.
  const sessionOf = (person: Person) =>
    all.find(({ state, seats }) => (state === 'joining' || state === 'active') && seats.get(person)?.left === false);

  function asSeen(together: Together, person: Person) {
    const partner = other(together, person);
    const [mine, theirs] = [seat(together, person), seat(together, partner)];
    const waiting = mine.joined ? 'waiting' : theirs.joined ? 'other_waiting' : 'joining';
    return {
      invite_id: together.id,
      role: together.from === person ? 'from' : 'to',
      with: faces.name(partner),
      with_user_id: partner.id,
      minutes: together.minutes,
      phase: together.state === 'active' ? 'active' : waiting,
      i_joined: mine.joined,
      other_joined: theirs.joined,
      remaining: remaining(together),
      join_deadline_in: together.state === 'joining' ? left(together, JOIN_MS) : 0,
      partner_pet: faces.pet(partner),
      partner_present: theirs.joined && !theirs.left && Date.now() - theirs.heard < SILENT_MS,
      partner_paused: theirs.paused,
      partner_left: theirs.left,
    };
  }

  /** An invitation that is still open, as the one who sent it or the one who got it may name it. */
  const invited = (id: string, role: 'from' | 'to', person: Person) =>
    all.find((each) => String(each.id) === id && each.state === 'invited' && each[role] === person);
  // The id has to match the person's current session, so a page with an old invitation cannot join
  // or keep alive another one.
  const mine = (id: string, person: Person) => {
    const session = sessionOf(person);
    return String(session?.id) === id ? session : undefined;
  };
  const over = () => gone('This invite is no longer valid.');
  const done = () => reply(200, { ok: true });

  // In the order in which the invitations were made, which the history route reverses.
  const histories = (one: Person, two: Person) =>
    all.filter(({ began, state, seats }) => began !== null && state === 'over' && seats.has(one) && seats.has(two));
  const minutesOf = (together: Together, person: Person) => Math.round(seat(together, person).spent / 60_000);

  const routes = [
    memberRoute('GET /api/cofocus/state', ({ session: { person } }) => {
      const open = all.filter(({ state }) => state === 'invited');
      const asInvite = (together: Together) => ({
        invite_id: together.id,
        from: faces.name(together.from),
        minutes: together.minutes,
        expires_in: left(together, ANSWER_MS),
      });
      const session = sessionOf(person);
      return reply(200, {
        has_friends: friendships.of(person).some(({ accepted }) => accepted),
        incoming: open
          .filter(({ from, to }) => to === person && !friendships.mutes(person, 'cofocus', from))
          .map(asInvite),
        outgoing: open.filter(({ from }) => from === person).map(asInvite),
        session: session ? asSeen(session, person) : null,
      });
    }),
    memberRoute('POST /api/cofocus/invites', ({ session: { person }, body }) => {
      const { friendship_id, minutes } = record(body);
      const friend = friendships.friend(friendship_id, person);
      if (!friend) return gone('You are not friends any more.');
      // Both ends are allowed: 5 and 90 pass, 4, 91 and 7.5 do not.
      if (!Number.isInteger(minutes) || finite(minutes, 0) < 5 || finite(minutes, 0) > 90) {
        return invalid({ minutes: 'Choose between 5 and 90 minutes.' });
      }
      if (!faces.online(friend)) return refuse(422, 'They are not online right now.');
      // Just the inviter is checked here. The friend may be in a session now, and accepting checks
      // both of them.
      if (sessionOf(person)) return refuse(409, 'You are focusing with somebody already.');
      // Blocks a repeat in the same direction; the friend may still have invited this person.
      if (all.some(({ state, from, to }) => state === 'invited' && from === person && to === friend)) {
        return refuse(409, 'You have invited them already.');
      }
      // A function, so that the two seats are separate objects and one person's join does not mark
      // the other.
      const empty = (): Seat => ({ joined: false, left: false, paused: false, heard: 0, spent: 0 });
      const together: Together = {
        id: all.length + 1,
        from: person,
        to: friend,
        minutes: Number(minutes),
        state: 'invited',
        since: Date.now(),
        began: null,
        seats: new Map([person, friend].map((who) => [who, empty()])),
      };
      all.push(together);
      // Someone who muted the inviter gets no notice, and the state route hides the invitation
      // from them, but the inviter still sees it as outgoing.
      if (!friendships.mutes(friend, 'cofocus', person)) note(friend, 'cofocus_invite', together, person);
      tell(together);
      return reply(201, { invite_id: together.id });
    }),
    memberRoute('POST /api/cofocus/invites/:id/accept', ({ session: { person }, params }) => {
      const together = invited(params.id, 'to', person);
      if (!together) return over();
      if (busy.has(person)) return refuse(409, 'Finish your current session first.');
      // Checked again because either of them may have begun another session since the invitation
      // went out.
      if (sessionOf(person) || sessionOf(together.from))
        return refuse(409, 'One of you is focusing with somebody else.');
      note(together.from, 'cofocus_accepted', together, person);
      move(together, 'joining');
      return reply(200, asSeen(together, person));
    }),
    memberRoute('POST /api/cofocus/invites/:id/reject', ({ session: { person }, params, body }) => {
      const { reason, minutes } = record(body);
      if (reason !== null && !REASONS.includes(text(reason))) return invalid({ reason: 'There is no such reason.' });
      if (minutes !== null && !isNumber(minutes)) return invalid({ minutes: 'Say how long it should be.' });
      const together = invited(params.id, 'to', person);
      if (!together) return over();
      note(together.from, 'cofocus_rejected', together, person, { reason, minutes });
      move(together, 'over');
      return done();
    }),
    memberRoute('POST /api/cofocus/invites/:id/cancel', ({ session: { person }, params }) => {
      const together = invited(params.id, 'from', person);
      if (!together) return over();
      move(together, 'over');
      return done();
    }),
    memberRoute('POST /api/cofocus/invites/:id/join', ({ session: { person }, params, body }) => {
      if (!text(record(body).device_id)) return invalid({ device_id: 'Say which device joins.' });
      const together = mine(params.id, person);
      if (!together) return over();
      Object.assign(seat(together, person), { joined: true, heard: Date.now() });
      const partner = other(together, person);
      // The second join starts the clock. Joining again once active just refreshes the heard time.
      if (together.state === 'joining' && seat(together, partner).joined) {
        // Set before move tells both, so that the remaining time is a number by then.
        together.began = Date.now();
        for (const who of [person, partner]) note(who, 'cofocus_started', together, other(together, who));
        move(together, 'active');
      } else if (together.state === 'joining') {
        note(partner, 'cofocus_waiting', together, person);
        tell(together);
      }
      return reply(200, asSeen(together, person));
    }),
    memberRoute('POST /api/cofocus/invites/:id/heartbeat', ({ session: { person }, params }) => {
      const together = mine(params.id, person);
      if (!together) return over();
      seat(together, person).heard = Date.now();
      return reply(200, asSeen(together, person));
    }),
    memberRoute('POST /api/cofocus/leave', ({ session: { person }, body }) => {
      if (!text(record(body).device_id)) return invalid({ device_id: 'Say which device leaves.' });
      busy.delete(person);
      const together = sessionOf(person);
      if (together) leave(together, person);
      return done();
    }),
    memberRoute('POST /api/cofocus/busy', ({ session: { person }, body }) => {
      if (!isNumber(record(body).minutes)) return invalid({ minutes: 'Say for how long.' });
      busy.add(person);
      return done();
    }),
    memberRoute('POST /api/cofocus/free', ({ session: { person } }) => {
      busy.delete(person);
      return done();
    }),
    ...(['pause', 'resume'] as const).map((what) =>
      memberRoute(`POST /api/cofocus/${what}`, ({ session: { person } }) => {
        const together = sessionOf(person);
        if (!together) return done();
        // The flag is for the partner to see; the session clock does not look at it and runs on.
        seat(together, person).paused = what === 'pause';
        tell(together);
        return done();
      }),
    ),
    memberRoute('GET /api/cofocus/history', ({ session: { person }, query }) => {
      const friend = friendships.friend(query.get('friendship_id'), person);
      if (!friend) return gone();
      // A missing, zero or unreadable page becomes 1, and so does a negative one.
      const page = Math.max(1, Number(query.get('page')) || 1);
      const sessions = histories(person, friend).reverse();
      const items = sessions.slice((page - 1) * PAGE, page * PAGE).map((together) => {
        // Rounded minutes decide whether both completed, so 24.5 of 25 minutes counts as complete.
        const [from, to] = [minutesOf(together, together.from), minutesOf(together, together.to)];
        return {
          id: together.id,
          from_name: faces.name(together.from),
          to_name: faces.name(together.to),
          at: new Date(together.began ?? 0).toISOString(),
          minutes: together.minutes,
          both_completed: Math.min(from, to) >= together.minutes,
          from_spent: from,
          to_spent: to,
        };
      });
      return reply(200, {
        items,
        page,
        last_page: Math.max(1, Math.ceil(sessions.length / PAGE)),
        total: sessions.length,
      });
    }),
  ];

  return {
    routes: routes.map((each) => ({
      ...each,
      answer(request: Parameters<typeof each.answer>[0]) {
        // Has to come before the handler, or it could accept or join something whose time has run
        // out.
        sweep();
        return each.answer(request);
      },
    })),
    invitable: (person: Person) => faces.online(person),
    isBusy: (person: Person) => busy.has(person),
    minutesThisWeek(person: Person, friend: Person): number {
      // Goes by the start of the session and a rolling seven days, not by calendar weeks.
      const recent = histories(person, friend).filter(({ began }) => Date.now() - (began ?? 0) < 7 * 86_400_000);
      return recent.reduce((sum, together) => sum + minutesOf(together, person), 0);
    },
    /** They have focused side by side for so many minutes, so many days ago. */
    remember(from: Person, to: Person, minutes: number, daysAgo: number): void {
      // Places the end that many days ago: 25 minutes one day ago began 24 hours and 25 minutes
      // before now.
      const began = Date.now() - daysAgo * 86_400_000 - minutes * 60_000;
      const spent: Seat = { joined: true, left: true, paused: false, heard: began, spent: minutes * 60_000 };
      // Copies the seat for each person, so that the two do not share one object.
      const seats = new Map([from, to].map((who) => [who, { ...spent }]));
      all.push({ id: all.length + 1, from, to, minutes, state: 'over', since: began, began, seats });
    },
    /** The focus of two people together, for their profiles. */
    together(person: Person, friend: Person) {
      const daily: Record<string, number> = {};
      for (const each of histories(person, friend)) {
        // The Swedish locale writes dates as year-month-day, which makes a sortable key in local
        // time. A session that runs past midnight counts towards the day it began.
        const day = new Date(each.began ?? 0).toLocaleDateString('sv');
        daily[day] = (daily[day] ?? 0) + Math.round(seat(each, person).spent / 1000);
      }
      const total = Object.values(daily).reduce((sum, seconds) => sum + seconds, 0);
      const todaySeconds = daily[new Date().toLocaleDateString('sv')] ?? 0;
      return { todaySeconds, streak: todaySeconds ? 1 : 0, totalMinutes: Math.round(total / 60), daily };
    },
  };
}
