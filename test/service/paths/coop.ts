/*
 * Lets two friends or a group fill a shared sky with stars inside a 24-hour window, and serves the
 * routes to ask, open, leave, name and look at such skies. A sky for two starts as a request and
 * becomes active on acceptance, while a group's sky is active at once. Focus time arrives through
 * light and credit, and finish closes an active sky, sends the notices that its outcome calls for
 * and tells those concerned. Expiry has no timer: sweep runs before each route answers, so a sky
 * ends or a request lapses with the next request from anybody.
 */
import { isRecord, type Json, record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import type { Live } from '../live';
import type { Person } from '../people';
import { gone, invalid, memberRoute, type Reply, reply } from '../router';
import type { Group, Groups } from './groups';
import type { Notices } from './notices';

const HOUR = 3_600_000;
const WINDOW_HOURS = 24;
const REQUEST_MINUTES = 120;
/** So many stars and the shape is found. */
const STARS = 12;
/**
 * Twelve points in percent, turned into fractions: 8,38 becomes x 0.08 and y 0.38. Their number
 * matches STARS, so a found shape uses each point once.
 */
const FOX = '8,38 20,13 28,25 39,10 43,32 57,49 66,73 83,76 95,50 76,56 59,91 34,91'.split(' ').map((place) => {
  const [x = 0, y = 0] = place.split(',').map(Number);
  return { x: x / 100, y: y / 100 };
});
/**
 * From this many stars on, the picture is reported as kept even if time ran out.
 */
const KEPT = 6;
/**
 * Five minutes of group focus, added up over everybody, light one star.
 */
const SECONDS_A_STAR = 300;
const PAGE = 60;

type Category = 'duo' | 'group';

/**
 * A sky that several fill
 *
 *     asked ──> active ──> discovered | failed | abandoned
 *        └────> (declined, withdrawn or lapsed: gone)
 */
interface Sky {
  id: number;
  category: Category;
  state: 'asked' | 'active' | 'discovered' | 'failed' | 'abandoned';
  /**
   * Tells more than the state: called_off and everyone_left both end as abandoned. Null while the
   * sky is open.
   */
  outcome: 'discovered' | 'ran_out' | 'called_off' | 'everyone_left' | null;
  /** The person who asked, or opened it. */
  from: Person;
  /**
   * Null for a sky of two.
   */
  group: Group | null;
  /**
   * Fixed when the sky is made: somebody who joins the group later is not in it and can just
   * watch. The order of entry matters, as it decides the colour of a person's stars.
   */
  members: Map<Person, { left: boolean; pinned: boolean; seen: boolean; name: string | null; note: string | null }>;
  /**
   * When it was asked for or opened. Accepting a request sets it anew, so the same field serves as
   * the start of both the request's time limit and the 24-hour window.
   */
  at: number;
  /**
   * Set by finish and not cleared again; much of the code below takes it as the sign that a sky is
   * over.
   */
  finishedAt: number | null;
  /** The person who lit each star. */
  stars: Person[];
  /**
   * Focus seconds gathered for a group's sky. The part that has not filled a star yet carries over
   * to the next credit.
   */
  seconds: number;
}

interface Parts {
  live: Live;
  faces: Faces;
  friendships: Friendships;
  notices: Notices;
  groups: Groups;
}

/** Why somebody may not begin; pages have the words. */
const no = (reason: string, status = 409): Reply => reply(status, { reason });

/** Skies that two friends or a group fill together. */
export type Coop = ReturnType<typeof coopPaths>;

export function coopPaths({ live, faces, friendships, notices, groups }: Parts) {
  // Replaced, not changed in place, when a request lapses, is declined or is withdrawn.
  let all: Sky[] = [];
  // A counter of its own, because requests leave the list and its length would hand out an id
  // twice.
  let ids = 0;
  const iso = (ms: number) => new Date(ms).toISOString();
  const expires = ({ at }: Sky) => at + REQUEST_MINUTES * 60_000;
  const ends = ({ at }: Sky) => at + WINDOW_HOURS * HOUR;
  const people = ({ members }: Sky) => [...members.keys()];
  // Takes in the group's present members as well as those in the sky, so that watchers refresh
  // too. The set keeps somebody who is both from being told twice.
  const tell = (sky: Sky) => {
    for (const person of new Set([...people(sky), ...(sky.group?.members.keys() ?? [])])) live.toPerson(person, 'coop');
  };
  const about = ({ id, category, group }: Sky): Json => ({
    challenge_id: id,
    category,
    ...(group && { group_id: group.id, group_name: group.name }),
  });

  function add(sky: Pick<Sky, 'category' | 'state' | 'from' | 'group'>, members: Person[]): Sky {
    ids += 1;
    // A fresh object per person, since each has their own flags and note. A sky is pinned to the
    // profile from the start, until its member turns that off.
    const place = () => ({ left: false, pinned: true, seen: false, name: null, note: null });
    const made: Sky = {
      ...sky,
      id: ids,
      outcome: null,
      members: new Map(members.map((person) => [person, place()])),
      at: Date.now(),
      finishedAt: null,
      stars: [],
      seconds: 0,
    };
    all.push(made);
    return made;
  }

  // The state follows from the outcome, so the two cannot disagree. The finish time is when this
  // runs, which for a lapsed sky is the next sweep and not the exact end of its window.
  function finish(sky: Sky, outcome: NonNullable<Sky['outcome']>): void {
    const states = {
      discovered: 'discovered',
      ran_out: 'failed',
      called_off: 'abandoned',
      everyone_left: 'abandoned',
    } as const;
    Object.assign(sky, { outcome, state: states[outcome], finishedAt: Date.now() });
    // A null means no notice: when everyone has left there is nobody to surprise with the end.
    const types = {
      discovered: 'coop_discovered',
      ran_out: 'coop_failed',
      called_off: 'coop_group_cancelled',
      everyone_left: null,
    };
    const type = types[outcome];
    // Members who left earlier hear of the end as well.
    for (const person of people(sky)) {
      if (type) notices.notify(person, type, null, { ...about(sky), artKept: sky.stars.length >= KEPT });
    }
    tell(sky);
  }

  function sweep(): void {
    // Lapsed requests vanish without a notice to either side.
    all = all.filter((sky) => sky.state !== 'asked' || expires(sky) > Date.now());
    // Finishing changes a sky but not the list, so it can be done while walking through it.
    for (const sky of all) if (sky.state === 'active' && ends(sky) <= Date.now()) finish(sky, 'ran_out');
  }

  // Comparing with false also rules out people who are not in the sky, for whom the lookup gives
  // undefined.
  const takesPart = (sky: Sky, person: Person) => sky.state === 'active' && sky.members.get(person)?.left === false;
  const duos = (person: Person) => all.filter(({ category, members }) => category === 'duo' && members.has(person));
  /** When a person may begin the next sky for two, and why not now. */
  function duoBlock(person: Person): { reason: 'live' | 'daily'; freeAt: number | null } | null {
    const mine = duos(person);
    // Someone who left a running sky is no longer live, but falls through to the daily wait below.
    if (mine.some((sky) => takesPart(sky, person))) return { reason: 'live', freeAt: null };
    // The wait counts from the start, not the end. A sky accepted on Monday at 10:00 and found at
    // noon blocks both friends until Tuesday at 10:00. Open requests are left out, as they do not
    // use up the day.
    const last = mine.filter(({ state }) => state !== 'asked').at(-1);
    return last && ends(last) > Date.now() ? { reason: 'daily', freeAt: ends(last) } : null;
  }
  const asked = (person: Person) => all.find(({ state, from }) => state === 'asked' && from === person);
  const ofGroup = (group: Group) => all.filter((sky) => sky.group === group);
  // The last sky counts here even while it is still active, so a result does not prove that the
  // group has finished one.
  const groupFreeAt = (group: Group) => {
    const last = ofGroup(group).at(-1);
    return last && ends(last) > Date.now() ? ends(last) : null;
  };

  const shapeOf = (sky: Sky) => ({
    geometry: {
      v: 2,
      points: sky.stars.map((_, at) => FOX[at % FOX.length]),
      lines: sky.stars.slice(1).map((_, at) => [at, at + 1]),
      hues: sky.stars.map((person) => people(sky).indexOf(person) % 5),
    },
    dotCount: sky.stars.length,
    seed: sky.id,
    paletteKey: `palette-${sky.id}`,
  });
  // Meaningful for a sky of two. In a group it would give just the first other member, so callers
  // check the category first.
  const partnerOf = (sky: Sky, person: Person) => people(sky).find((who) => who !== person);

  // The viewer may be a group member who was not in the sky. They get no name, note or seal, and
  // may not name it.
  function asRow(sky: Sky, person: Person): Json {
    const mine = sky.members.get(person);
    // A person who took part sees its end by opening it.
    const isSealed = sky.finishedAt !== null && mine?.seen === false;
    // Undefined for a group, which leaves the partner fields null or false.
    const partner = sky.category === 'duo' ? partnerOf(sky, person) : undefined;
    return {
      id: sky.id,
      category: sky.category,
      state: sky.state,
      ...shapeOf(sky),
      ...(isSealed && { geometry: null }),
      seen: !isSealed,
      artName: mine?.name ?? null,
      note: mine?.note ?? null,
      shapeName: sky.state === 'discovered' ? 'The Fox' : null,
      redacted: false,
      showOnProfile: mine?.pinned ?? false,
      signature: { names: [...new Set(sky.stars)].map(faces.name), hidden: 0 },
      canName: mine !== undefined && sky.finishedAt !== null,
      startedAt: iso(sky.at),
      finishedAt: sky.finishedAt && iso(sky.finishedAt),
      partnerName: partner ? faces.name(partner) : null,
      partnerStranger: partner ? !friendships.areFriends(person, partner) : false,
      groupName: sky.group?.name ?? null,
      mine: mine !== undefined,
    };
  }

  function asChallenge(sky: Sky, person: Person): Json {
    const partner = sky.category === 'duo' ? partnerOf(sky, person) : undefined;
    // The set keeps one entry per person, in the order of their first star.
    const helpers = [...new Set(sky.stars)];
    return {
      id: sky.id,
      category: sky.category,
      state: sky.state,
      abandoned: sky.members.get(person)?.left === true,
      startsAt: iso(sky.at),
      endsAt: iso(ends(sky)),
      dotCount: sky.stars.length,
      canRejoin: sky.state === 'active' && sky.members.get(person)?.left === true,
      ...(partner && {
        partnerId: partner.id,
        partnerName: faces.name(partner),
        partnerLeft: sky.members.get(partner)?.left === true,
        partnerStranger: !friendships.areFriends(person, partner),
      }),
      ...(sky.group && {
        studyGroupId: sky.group.id,
        groupName: sky.group.name,
        personSeconds: sky.seconds,
        contributors: helpers.length,
        helpers: helpers.map((who) => ({ self: who === person, name: faces.name(who), pet: faces.pet(who) })),
        youHelped: helpers.includes(person),
      }),
    };
  }

  function state(person: Person): Json {
    // A group's sky drops out for someone who has left the group since, even though they are still
    // among its members.
    const mine = all.filter((sky) => sky.members.has(person) && (!sky.group || sky.group.members.has(person)));
    const requests = mine.filter(({ state }) => state === 'asked');
    const block = duoBlock(person);
    // Seconds to wait, for the daily block alone; while a sky is live there is no known moment to
    // count down to.
    const wait = block?.freeAt ? Math.round((block.freeAt - Date.now()) / 1000) : null;
    // Finished within the last 24 hours, the latest created first.
    const done = mine.filter(({ finishedAt }) => finishedAt && Date.now() - finishedAt < WINDOW_HOURS * HOUR).reverse();
    // Running skies of the person's groups that began without them.
    const watching = all.filter(
      (sky) => sky.state === 'active' && sky.group?.members.has(person) && !sky.members.has(person),
    );
    // The latest finished sky of each group. The slice gives one entry or none, and flatMap drops
    // the groups that have none.
    const finished = groups.of(person).flatMap((group) =>
      ofGroup(group)
        .filter((sky) => sky.finishedAt)
        .slice(-1),
    );
    const request = (sky: Sky) => ({ id: sky.id, category: sky.category, expiresAt: iso(expires(sky)) });
    return {
      challenges: mine.filter(({ state }) => state === 'active').map((sky) => asChallenge(sky, person)),
      incoming: requests
        .filter(({ from }) => from !== person)
        .map((sky) => ({ ...request(sky), requesterId: sky.from.id })),
      outgoing: requests
        .filter(({ from }) => from === person)
        .map((sky) => ({ ...request(sky), partnerId: partnerOf(sky, person)?.id })),
      watching: watching.map((sky) => ({
        studyGroupId: sky.group?.id,
        dotCount: sky.stars.length,
        endsAt: iso(ends(sky)),
      })),
      recent: done.map((sky) => ({
        id: sky.id,
        category: sky.category,
        state: sky.state,
        artKept: sky.state === 'failed' && sky.stars.length >= KEPT,
        finishedAt: iso(sky.finishedAt ?? 0),
        groupName: sky.group?.name ?? null,
      })),
      duoFriends: friendships
        .of(person)
        .filter(({ accepted }) => accepted)
        .map((friendship) => {
          // Runs the same check for the friend as for the person, so a page can tell beforehand
          // whom it makes sense to ask.
          const friend = friendships.other(friendship, person);
          const busy = duoBlock(friend);
          const freeAt = busy?.freeAt ? iso(busy.freeAt) : null;
          return { userId: friend.id, available: !busy, ...(busy && { reason: busy.reason, freeAt }) };
        }),
      duoRefusal: block && { reason: block.reason, retryAfter: wait },
      canRequestDuo: !block && !asked(person),
      groupsFinished: finished.map((sky) => {
        const free = sky.group && groupFreeAt(sky.group);
        return {
          studyGroupId: sky.group?.id,
          state: sky.state,
          finishedAt: iso(sky.finishedAt ?? 0),
          freeAt: free && iso(free),
        };
      }),
      windowHours: WINDOW_HOURS,
      requestTtlMinutes: REQUEST_MINUTES,
    };
  }

  const named = (id: string, person: Person) => all.find((sky) => String(sky.id) === id && sky.members.has(person));
  // With 45 rows and 20 to a page, page 1 names 2 as the next, and page 3 holds the last five and
  // gives null.
  const page = (rows: Json[], query: URLSearchParams, size: number) => {
    const at = Math.max(1, Number(query.get('page')) || 1);
    return { data: rows.slice((at - 1) * size, at * size), nextPage: rows.length > at * size ? at + 1 : null };
  };

  // What a member can do to a sky. Returning a reply refuses; returning undefined means it is
  // done, and the shared route below then tells the others and answers with the new state.
  const verbs: Record<string, (sky: Sky, person: Person) => Reply | undefined> = {
    accept(sky, person) {
      // The one who asked cannot accept for the other, and gets the same answer as for a sky that
      // does not exist.
      if (sky.state !== 'asked' || sky.from === person) return no('not_found', 404);
      // Either side may have begun another sky since the request. One's own reason is named, while
      // the other person's is given just as unavailable.
      if (duoBlock(person)) return no(duoBlock(person)?.reason ?? 'live');
      if (duoBlock(sky.from)) return no('unavailable');
      // Restarting the time gives the pair the full 24 hours, however long the request had waited.
      Object.assign(sky, { state: 'active', at: Date.now() });
      notices.notify(sky.from, 'coop_duo_accepted', faces.name(person), about(sky));
      return undefined;
    },
    decline(sky, person) {
      if (sky.state !== 'asked' || sky.from === person) return no('not_found', 404);
      // The sky leaves the list, but the route still holds the object and can tell both people
      // about it.
      all = all.filter((each) => each !== sky);
      notices.notify(sky.from, 'coop_duo_unavailable', faces.name(person), about(sky));
      return undefined;
    },
    withdraw(sky, person) {
      if (sky.state !== 'asked' || sky.from !== person) return no('not_found', 404);
      // Nobody gets a notice, just the live signal that the route sends.
      all = all.filter((each) => each !== sky);
      return undefined;
    },
    abandon(sky, person) {
      const place = sky.members.get(person);
      if (!place || !takesPart(sky, person)) return no('not_found', 404);
      // Has to be set before the check below, or the last to leave would not end the sky.
      place.left = true;
      const partner = sky.category === 'duo' && partnerOf(sky, person);
      if (partner) notices.notify(partner, 'coop_partner_left', faces.name(person), about(sky));
      // One of two leaving does not end it: the partner can go on, and the one who left can come
      // back until the window closes.
      if ([...sky.members.values()].every(({ left }) => left)) finish(sky, 'everyone_left');
      return undefined;
    },
    // Clears the flag and nothing else; the stars stay and the window keeps its end.
    rejoin(sky, person) {
      const place = sky.members.get(person);
      if (sky.state !== 'active' || !place?.left) return no('not_found', 404);
      place.left = false;
      return undefined;
    },
  };

  const routes = [
    memberRoute('GET /api/coop/state', ({ session: { person } }) => reply(200, state(person))),
    memberRoute('POST /api/coop/duo', ({ session: { person }, body }) => {
      const friend = friendships.friend(record(body).friendship_id, person);
      if (!friend) return no('not_found', 404);
      // One open request per asker at a time, whoever it went to.
      if (asked(person)) return no('pending');
      const block = duoBlock(person);
      if (block) return no(block.reason);
      if (duoBlock(friend)) return no('unavailable');
      // The asker comes first among the members, which gives their stars the first hue.
      const sky = add({ category: 'duo', state: 'asked', from: person, group: null }, [person, friend]);
      notices.notify(friend, 'coop_duo_request', faces.name(person), about(sky));
      tell(sky);
      return reply(201, { id: sky.id });
    }),
    ...Object.entries(verbs).map(([verb, act]) =>
      memberRoute(`POST /api/coop/challenges/:id/${verb}`, ({ session: { person }, params }) => {
        const sky = named((params as Json).id as string, person);
        if (!sky) return no('not_found', 404);
        // A refusal returns before anybody is told, since nothing has changed.
        const refusal = act(sky, person);
        if (refusal) return refusal;
        tell(sky);
        return reply(200, state(person));
      }),
    ),
    memberRoute('GET /api/coop/mine', ({ session: { person }, query }) => {
      // Takes in skies of groups that the person has left since.
      const mine = all.filter((sky) => sky.finishedAt && sky.members.has(person)).reverse();
      const rows = mine.map((sky) => asRow(sky, person));
      return reply(200, page(rows, query, Number(query.get('per_page')) || PAGE));
    }),
    memberRoute('GET /api/coop/challenges/:id', ({ session: { person }, params }) => {
      const sky = all.find(({ id }) => String(id) === params.id);
      const mine = sky?.members.get(person);
      // Group members may look at a sky they were not part of; for others it does not exist.
      if (!sky || (!mine && !sky.group?.members.has(person))) return gone();
      // Set before the row is made, so that this very answer already carries the geometry that was
      // sealed until now.
      if (mine && sky.finishedAt) mine.seen = true;
      return reply(200, asRow(sky, person));
    }),
    memberRoute('PATCH /api/coop/challenges/:id', ({ session: { person }, params, body }) => {
      const sky = named(params.id, person);
      const mine = sky?.members.get(person);
      // Names and notes wait for the end; a running sky answers as gone.
      if (!sky?.finishedAt || !mine || !isRecord(body)) return gone();
      const { art_name: name, note } = body;
      if (text(name).length > 60) return invalid({ art_name: 'Choose a shorter name.' });
      if (text(note).length > 2000) return invalid({ note: 'Write a shorter note.' });
      // A group has one name for its sky.
      const places = sky.group ? [...sky.members.values()] : [mine];
      // A field left out stays as it was, while a name of nothing but spaces clears it.
      if (name !== undefined) for (const place of places) place.name = text(name).trim() || null;
      // Unlike the name, a note belongs to its writer, in a group as well.
      if (note !== undefined) mine.note = text(note) || null;
      return reply(200, asRow(sky, person));
    }),
    memberRoute('PATCH /api/coop/challenges/:id/profile', ({ session: { person }, params, body }) => {
      const mine = named(params.id, person)?.members.get(person);
      const { show_on_profile } = record(body);
      if (!mine) return gone();
      if (typeof show_on_profile !== 'boolean') return invalid({ show_on_profile: 'Say whether to show it.' });
      mine.pinned = show_on_profile;
      // The signal goes to the friends, whose view of this profile has changed.
      for (const friendship of friendships.of(person)) live.toPerson(friendships.other(friendship, person), 'skies');
      return reply(200, { showOnProfile: mine.pinned });
    }),

    memberRoute('GET /api/groups/:id/coop', ({ session: { person }, params, query }) => {
      const group = groups.find(params.id, person);
      if (!group) return gone();
      const past = ofGroup(group)
        .filter(({ finishedAt }) => finishedAt)
        .reverse();
      const freeAt = groupFreeAt(group);
      const running = ofGroup(group).some(({ state }) => state === 'active');
      const rows = past.map((sky) => asRow(sky, person));
      // Tells a manager whether they may open the next sky. It joins the answer below just for
      // those who manage the group.
      const you = { reason: freeAt ? 'daily' : null, at: freeAt && iso(freeAt), canOpen: !freeAt && !running };
      const opening = {
        last: past[0] ? { ...asRow(past[0], person), outcome: past[0].outcome } : null,
        groupFreeAt: freeAt && iso(freeAt),
        ...(groups.manages(group, person) && { you }),
      };
      return reply(200, { ...page(rows, query, 20), opening });
    }),
    memberRoute('POST /api/groups/:id/coop', ({ session: { person }, params }) => {
      const group = groups.find(params.id, person);
      if (!group || !groups.manages(group, person)) return no('not_found', 404);
      // Asked before the daily check, because a running sky would trip that one too and hide the
      // better reason.
      if (ofGroup(group).some(({ state }) => state === 'active')) return no('live');
      if (groupFreeAt(group)) return no('daily');
      if (group.members.size < 2) return no('empty');
      // Takes the members as they are now; whoever joins the group afterwards watches this sky.
      const sky = add({ category: 'group', state: 'active', from: person, group }, [...group.members.keys()]);
      for (const member of people(sky)) {
        const expiresAt = iso(ends(sky));
        if (member !== person)
          notices.notify(member, 'coop_group_started', faces.name(person), { ...about(sky), expiresAt });
      }
      tell(sky);
      return reply(201, state(person));
    }),
    memberRoute('POST /api/groups/:id/coop/cancel', ({ session: { person }, params }) => {
      const group = groups.find(params.id, person);
      const sky = group && ofGroup(group).find(({ state }) => state === 'active');
      if (!sky || !groups.manages(group, person)) return no('not_found', 404);
      // This tells everybody by itself, so the route does not do so again.
      finish(sky, 'called_off');
      return reply(200, state(person));
    }),
  ];

  /** Lights stars in the sky that a person takes part in; the last of them finds the shape. */
  function light(person: Person, category: Category, stars = 1, group?: Group): void {
    // Takes the oldest fitting sky in the list. Without a group, a category is enough, which suits
    // duos, where a person takes part in at most one through these routes.
    const sky = all.find(
      (each) => each.category === category && takesPart(each, person) && (!group || each.group === group),
    );
    // Focus without an open sky is not saved up for a later one.
    if (!sky) return;
    // With zero stars nothing is pushed, but the others are still told, which lets them see the
    // added seconds.
    for (let lit = 0; lit < stars; lit += 1) sky.stars.push(person);
    // One credit can light several stars and go past twelve, so this is not a test for equality.
    if (sky.stars.length >= STARS) finish(sky, 'discovered');
    else tell(sky);
  }

  return {
    /** A switch for somebody who tries the program by hand, for all shared skies: everybody lights stars in turn. */
    fill(stars: number): void {
      for (const sky of all.filter(({ state }) => state === 'active')) {
        const helpers = people(sky);
        // Stops at twelve, so that a large number does not overfill the shape.
        const wanted = Math.min(STARS, sky.stars.length + stars);
        // The turn goes on from the stars already there: with five lit and two members, the sixth
        // goes to member 5 % 2, the second.
        for (let at = sky.stars.length; at < wanted; at += 1) sky.stars.push(helpers[at % helpers.length] ?? sky.from);
        sky.seconds += stars * SECONDS_A_STAR;
        if (wanted === STARS) finish(sky, 'discovered');
        else tell(sky);
      }
    },
    runOut(): void {
      for (const sky of all) if (sky.state === 'active') finish(sky, 'ran_out');
    },
    /** Nobody has to wait for the next one any more. */
    passDay(): void {
      for (const sky of all.filter(({ finishedAt }) => finishedAt)) {
        // Moves the start back by a day, so the window now closes at the old start, which is past,
        // and blocks no one. The finish time stays, so the sky remains among the recent ones.
        sky.at -= WINDOW_HOURS * HOUR;
        tell(sky);
      }
    },
    // Skips the daily wait, the minimum of two members and the notices that the route for opening
    // a sky has.
    openIn(group: Group): void {
      if (ofGroup(group).some(({ state }) => state === 'active')) return;
      const { owner, members } = group;
      tell(add({ category: 'group', state: 'active', from: owner, group }, [...members.keys()]));
    },
    expeditionsOf: (group: Group) => ofGroup(group).filter(({ state }) => state === 'discovered').length,
    /** Focus in a group's room lights a star for every five minutes. */
    credit(group: Group, person: Person, seconds: number): void {
      // Someone who joined the group after the sky began, or who left the sky, earns nothing for
      // it.
      const sky = ofGroup(group).find((each) => takesPart(each, person));
      if (!sky) return;
      // Stars come from the shared total. At 250 seconds, a credit of 100 makes 350, which goes
      // from 0 full stars to 1, and the 50 left over count towards the next. The star belongs to
      // whoever's time completed it.
      const before = Math.floor(sky.seconds / SECONDS_A_STAR);
      sky.seconds += seconds;
      light(person, 'group', Math.floor(sky.seconds / SECONDS_A_STAR) - before, group);
    },
    routes: routes.map((each) => ({
      ...each,
      answer(request: Parameters<typeof each.answer>[0]) {
        // Must run first, so that the handler meets no lapsed request and no sky whose window is
        // over.
        sweep();
        return each.answer(request);
      },
    })),
    light,
    /** The finished skies that a person shows to whoever may see them. */
    shownOnProfile: (person: Person, category: Category) =>
      all
        .filter((sky) => sky.finishedAt && sky.category === category && sky.members.get(person)?.pinned)
        .map((sky) => ({ ...asRow(sky, person), ...shapeOf(sky), note: null })),
  };
}
