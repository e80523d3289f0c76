/*
 * Runs study groups in memory: founding, finding, joining, leaving, settings, goals, commitments
 * and focus given by hand. The lists of groups and invitations are shared by all routes and by the
 * helpers handed out at the end. A route first resolves the group, through inside for members or
 * through named where guests may look, then changes it and mostly answers through changed, which
 * tells the group and returns the full detail. Joining goes through enter, leaving through drop,
 * and settings through set, so the rules on places, roles and allowed values sit there. Member
 * focus is kept in seconds, time given by hand in minutes.
 */
import { randomBytes } from 'node:crypto';
import { CONTINENTS } from '../../../src/shared/countries/continents';
import { addDays, isDay, mondayOf, startOfDay, today } from '../../../src/shared/days';
import { finite, type Json, record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import {
  commitmentHistory,
  committed,
  type Group,
  goalLock,
  groupMinutes,
  type Member,
  minutesOf,
  PERIODS,
  type Period,
  periodOf,
  periodsReached,
  type Room,
} from '../group';
import { chartsOf, hallOf, weekOf } from '../groupFigures';
import type { Live } from '../live';
import type { People, Person } from '../people';
import { gone, invalid, memberRoute, type Reply, refuse, reply } from '../router';
import type { Notices } from './notices';

export type { Group } from '../group';

/**
 * Most members by visibility. A public group with 13 members can therefore not be made private.
 */
const CAPS = { private: 12, public: 200 };
const GROUPS_EACH = 10;
/**
 * Holds for groups whose own codeDays is null.
 */
const LINK_DAYS = 30;
/**
 * Zero stands for no limit, see codeState.
 */
const LINK_JOINS = 0;
const DAY_MS = 86_400_000;
/** Focus of so many days can still be given by hand. */
const BANK_DAYS = 14;

/**
 * A code that is no continent, such as that of a country or global, gives an empty list, so
 * callers need no check of their own.
 */
const countriesOf = (region: string): string[] =>
  CONTINENTS.find(({ code }) => code === region)?.countries.map(({ code }) => code) ?? [];

const isCountry = (region: unknown) => CONTINENTS.some(({ code }) => countriesOf(code).includes(text(region)));
const isText = (value: unknown) => typeof value === 'string' && value.trim() !== '';
const isFlag = (value: unknown) => typeof value === 'boolean';
/**
 * Null and zero both pass and mean different things later: for a link null takes the default and
 * zero lifts the limit, while for a goal both clear it. Numbers sent as text are refused.
 */
const isLimit = (value: unknown) => value === null || (Number.isInteger(value) && Number(value) >= 0);

/** The fields of the forms that set up a group, but for its goals. */
const FORM: Record<string, { key: keyof Group; fits(value: unknown, group: Group): boolean }> = {
  name: { key: 'name', fits: (name) => isText(name) && text(name).length <= 60 },
  profile_text: { key: 'profileText', fits: (words) => words === null || (isText(words) && text(words).length <= 280) },
  icon: { key: 'icon', fits: isText },
  icon_color: { key: 'iconColor', fits: isText },
  visibility: {
    key: 'visibility',
    // Measured against the members at the time of the form, so the smaller cap of private groups
    // cannot be broken by switching.
    fits: (value, { members }) => value === 'public' || (value === 'private' && members.size <= CAPS.private),
  },
  mode: { key: 'mode', fits: (mode) => mode === 'chill' || mode === 'hardcore' },
  region: {
    key: 'region',
    fits: (region) => CONTINENTS.some(({ code }) => code === region) || region === 'global' || isCountry(region),
  },
  self_report: { key: 'selfReport', fits: isFlag },
  allow_member_invites: { key: 'allowMemberInvites', fits: isFlag },
  allow_member_sessions: { key: 'allowMemberSessions', fits: isFlag },
  invite_link_expiry_days: { key: 'codeDays', fits: isLimit },
  invite_link_max_joins: { key: 'codeMaxJoins', fits: isLimit },
};

/**
 * An invitation that waits for its receiver; it leaves the list when accepted, declined or when
 * the group closes.
 */
interface Invite {
  id: number;
  group: Group;
  from: Person;
  to: Person;
  /**
   * The visibility at the time of inviting; it stays so if the group changes later.
   */
  wasPublic: boolean;
}

interface Parts {
  live: Live;
  people: People;
  faces: Faces;
  friendships: Friendships;
  notices: Notices;
  /** Whose friend code this is. */
  byFriendCode(code: string): Person | undefined;
  /** Minutes that a person has focused in all, by day. */
  focusOf(person: Person): Json;
  expeditionsOf(group: Group): number;
}

/** Study groups: their members, settings and work. Their rooms have a file of their own. */
export type Groups = ReturnType<typeof groupPaths>;

export function groupPaths(parts: Parts) {
  const { live, people, faces, friendships, notices } = parts;
  // Replaced as a whole when a group closes, so read it afresh through of or named and do not keep
  // the array.
  let all: Group[] = [];
  let invites: Invite[] = [];
  // One counter serves groups and invitations alike: after group 1 an invitation gets 2 and the
  // next group 3.
  let ids = 0;

  const of = (person: Person) => all.filter(({ members }) => members.has(person));
  // Finds a group whoever asks. Routes that use this must check visibility or membership
  // themselves, which find does by searching just the person's own groups.
  const named = (id: string) => all.find((group) => String(group.id) === id);
  const find = (id: string, person: Person) => of(person).find((group) => String(group.id) === id);
  /** Settings are also for who acts as the owner; members are not. */
  const manages = (group: Group, person: Person) => group.owner === person || group.actingOwner === person;
  const atLimit = (person: Person) => of(person).length >= GROUPS_EACH;
  const newCode = () => randomBytes(3).toString('hex').toUpperCase();
  // The cast holds only for somebody who is in the group; call it after a lookup through find,
  // inside or of.
  const member = (group: Group, person: Person) => group.members.get(person) as Member;
  const online = (group: Group) => [...group.members.keys()].filter(faces.online);
  const focusing = (group: Group) => [...group.members.keys()].filter(faces.focusing);
  // Builds one field per period, so goal and daily give goalDaily. The sort keys of the discover
  // route name these fields, so the two must change together.
  const perPeriod = (prefix: string, value: (period: Period) => unknown) =>
    Object.fromEntries(
      PERIODS.map((period) => [`${prefix}${period[0]?.toUpperCase()}${period.slice(1)}`, value(period)]),
    );

  // Made anew for each entry, so that no two members share a map or a set of preferences. Someone
  // who leaves and returns starts from nothing here.
  const newMember = (): Member => ({
    joinedAt: Date.now(),
    focus: new Map(),
    given: new Map(),
    commitments: new Map(),
    rests: false,
    showToMembers: false,
    reminders: { app: true, email: false },
    notifications: {
      weeklySummaryApp: true,
      weeklySummaryEmail: false,
      achievementApp: true,
      achievementEmail: false,
      memberJoinedApp: true,
      coopApp: true,
      coopEmail: false,
    },
  });

  // Checks nothing: the route that founds groups validates the form and the limit beforehand. The
  // defaults fill in for undefined but not for null. The owner is a member from the start, which
  // of and manages count on.
  function create(owner: Person, { name, visibility = 'private', mode = 'chill' }: Json): Group {
    ids += 1;
    const group: Group = {
      id: ids,
      name: text(name).trim(),
      icon: null,
      iconColor: null,
      mode: mode as Group['mode'],
      visibility: visibility as Group['visibility'],
      region: 'global',
      profileText: null,
      selfReport: false,
      allowMemberInvites: false,
      allowMemberSessions: true,
      owner,
      actingOwner: null,
      fallbackOwner: null,
      members: new Map([[owner, newMember()]]),
      code: newCode(),
      codeSince: Date.now(),
      codeJoins: 0,
      codeDays: null,
      codeMaxJoins: null,
      goals: { daily: null, weekly: null, monthly: null },
      createdAt: Date.now(),
      hours: Array(24).fill(0),
      rooms: [],
    };
    all.push(group);
    return group;
  }

  const asRow = (group: Group, person: Person): Json => {
    // Counts the distinct days on which anybody focused. If one member has Monday and another
    // Monday and Tuesday, that makes 2, and a total of 120 minutes averages 60. A group without
    // focus counts as 1 day, which avoids dividing by zero.
    const days = Math.max(1, new Set([...group.members.values()].flatMap(({ focus }) => [...focus.keys()])).size);
    const { id, name, icon, iconColor, mode, visibility, region, members } = group;
    return {
      ...{ id, name, icon, iconColor, mode, visibility, region },
      members: members.size,
      cap: CAPS[visibility],
      online: online(group).length,
      focusing: focusing(group).length,
      selfOnline: members.has(person) && faces.online(person),
      selfFocusing: members.has(person) && faces.focusing(person),
      ...perPeriod('goal', (period) => group.goals[period]),
      ...perPeriod('current', (period) => groupMinutes(group, period)),
      avgDailyMinutes: Math.round(groupMinutes(group) / days),
      createdAt: new Date(group.createdAt).toISOString(),
      roomActive: group.rooms.some(({ people }) => people.size > 0),
      isMember: members.has(person),
      isOwner: group.owner === person,
    };
  };

  // The moment at which the code stops working, or null for never. Own days of 7 end it a week
  // after codeSince, null falls back to 30, and 0 lifts the end, which is why the default is
  // applied with ?? and not with ||.
  const codeEnds = ({ codeDays, codeSince }: Group) => {
    const days = codeDays ?? LINK_DAYS;
    return days ? codeSince + days * DAY_MS : null;
  };
  // Null means that the code can be used. A code that is both too old and used up is reported as
  // expired, since time is tested first.
  function codeState(group: Group): 'expired' | 'exhausted' | null {
    const most = group.codeMaxJoins ?? LINK_JOINS;
    // A code without an end is compared as infinity and so does not expire.
    if ((codeEnds(group) ?? Number.POSITIVE_INFINITY) <= Date.now()) return 'expired';
    // With a limit of 5 the code is exhausted once 5 have joined by it. A limit of 0 is falsy and
    // skips the comparison.
    return most && group.codeJoins >= most ? 'exhausted' : null;
  }

  function commitmentOf(person: Person, mine: Member): Json {
    // A commitment that counts now also locks the form: the commitment route refuses a new one on
    // the same test. The asked flag looks for an entry under this Monday instead, so it is true
    // even if the member stored null for both times.
    const now = committed(mine);
    return {
      dailyMinutes: now?.daily ?? null,
      weeklyMinutes: now?.weekly ?? null,
      actualDailyMinutes: minutesOf(mine, 'daily'),
      actualWeeklyMinutes: minutesOf(mine, 'weekly'),
      weekEndsAt: new Date(startOfDay(periodOf('weekly', today()).next)).toISOString(),
      locked: now !== null,
      asked: mine.commitments.has(mondayOf(today())),
      showToMembers: mine.showToMembers,
      appReminder: mine.reminders.app,
      emailReminder: mine.reminders.email,
      hasEmail: person.email !== '',
      history: commitmentHistory(mine),
    };
  }

  // The whole group as this person may see it. Guests of a public group have no entry of their
  // own, so they get no commitment or preferences, and zero for their own minutes.
  function detail(group: Group, person: Person): Json {
    const mine = group.members.get(person);
    // Decides whether the code, the link and their limits appear at all; spreading false further
    // down adds no fields.
    const mayInvite = mine !== undefined && (manages(group, person) || group.allowMemberInvites);
    const ends = codeEnds(group);
    const { id, name, icon, iconColor, mode, visibility, region, profileText, selfReport } = group;
    // Members without a commitment yield an empty list and vanish here, so the length of the
    // result is the number who committed.
    const made = [...group.members.values()].flatMap((each) => committed(each) ?? []);
    // A missing time counts as nothing: weekly times of 300, null and 120 make 420. The sums
    // include members who keep theirs hidden, whereas the list of members shows a commitment just
    // for those who chose to show it.
    const total = (what: 'daily' | 'weekly') => made.reduce((sum, each) => sum + (each[what] ?? 0), 0);
    return {
      group: {
        ...{ id, name, icon, iconColor, mode, visibility, region, profileText, selfReport },
        online: online(group).length,
        memberCap: CAPS[visibility],
        privateCap: CAPS.private,
        publicCap: CAPS.public,
        isOwner: group.owner === person,
        actingOwner: group.actingOwner?.id ?? null,
        fallbackOwnerId: group.fallbackOwner?.id ?? null,
        canInvite: mayInvite,
        canDeleteGroup: group.owner === person,
        allowMemberInvites: group.allowMemberInvites,
        allowMemberSessions: group.allowMemberSessions,
        ...(mayInvite && {
          joinCode: group.code,
          inviteLink: `https://example.org/g/${group.code}`,
          inviteLinkState: codeState(group),
          inviteLinkExpiresAt: ends && new Date(ends).toISOString(),
          inviteLinkJoins: group.codeJoins,
          inviteLinkExpiryDaysOwn: group.codeDays,
          inviteLinkExpiryDaysDefault: LINK_DAYS,
          inviteLinkMaxJoinsOwn: group.codeMaxJoins,
          inviteLinkMaxJoinsDefault: LINK_JOINS,
        }),
        ...(mine && { commitment: commitmentOf(person, mine), notifications: mine.notifications }),
        commitmentSummary: {
          committed: made.length,
          dailyCommitted: made.filter(({ daily }) => daily).length,
          weeklyMinutesTotal: total('weekly'),
          dailyMinutesTotal: total('daily'),
        },
      },
      members: [...group.members].map(([who, each]) => ({
        id: who.id,
        name: faces.name(who),
        pet: faces.pet(who),
        isOwner: group.owner === who,
        online: faces.online(who),
        inFocus: faces.focusing(who),
        timeOff: each.rests,
        restRemovable: false,
        joinedAt: new Date(each.joinedAt).toISOString(),
        ...Object.fromEntries(PERIODS.map((period) => [period, minutesOf(each, period)])),
        allTime: minutesOf(each),
        activeDays: each.focus.size,
        ...(each.showToMembers &&
          committed(each) && {
            commitment: {
              dailyMinutes: committed(each)?.daily,
              weeklyMinutes: committed(each)?.weekly,
              actualDailyMinutes: minutesOf(each, 'daily'),
              actualWeeklyMinutes: minutesOf(each, 'weekly'),
            },
          }),
      })),
      goals: Object.fromEntries(
        PERIODS.map((period) => [
          period,
          {
            goalMinutes: group.goals[period],
            currentMinutes: groupMinutes(group, period),
            myMinutes: mine ? minutesOf(mine, period) : 0,
            reached: periodsReached(group, period),
            ...goalLock(group, period),
          },
        ]),
      ),
    };
  }

  // The usual end of a route that alters a group. Call it after the change, because the reply is
  // built from the group as it stands then.
  const changed = (group: Group, person: Person): Reply => {
    live.toGroup(group.id, 'detail');
    return reply(200, detail(group, person));
  };

  function enter(group: Group, person: Person, via?: 'code' | 'link'): Reply {
    // Entering twice succeeds without counting another join and without resetting the member's
    // focus. It stands before the two limits, so a member of a full group is not refused.
    if (group.members.has(person)) return changed(group, person);
    // The cap is inclusive: a private group takes a twelfth member and refuses the thirteenth.
    if (group.members.size >= CAPS[group.visibility]) return refuse(422, 'This group is full.');
    if (atLimit(person)) return refuse(422, 'You are in as many groups as you can be.');
    group.members.set(person, newMember());
    // Without via, as for an accepted invitation or a public group, the join does not use up the
    // code and the owner gets no notice.
    if (via) {
      group.codeJoins += 1;
      notices.notify(group.owner, 'group_member_joined', faces.name(person), { via, group_name: group.name });
    }
    return changed(group, person);
  }

  // Takes a person out of the roles, rooms and member list in one go. The owner field is not
  // touched, so an owner must have handed the group over before this runs.
  function drop(group: Group, person: Person): void {
    group.members.delete(person);
    if (group.actingOwner === person) group.actingOwner = null;
    if (group.fallbackOwner === person) group.fallbackOwner = null;
    // Otherwise the room would go on counting them, and the group would show an active room.
    for (const room of group.rooms) room.people.delete(person);
    live.toGroup(group.id, 'detail');
  }

  function close(group: Group): void {
    // Sent first, while the group is still listed and can be looked up by its id.
    live.toGroup(group.id, 'group-deleted', { name: group.name });
    all = all.filter((each) => each !== group);
    // An invitation that outlived its group could still be accepted and would put the person into
    // a group that no lookup finds.
    invites = invites.filter((invite) => invite.group !== group);
  }

  // The right to invite is tested before the receiver is looked at. Whether the group is full is
  // not tested here but in enter, when the invitation is accepted.
  function invite(group: Group, from: Person, to: Person | null | undefined): Reply {
    if (!manages(group, from) && !group.allowMemberInvites) return refuse(403, 'Only the owner invites.');
    if (!to) return gone('Nobody was found.');
    if (group.members.has(to)) return refuse(422, 'They are in this group already.');
    if (atLimit(to)) return refuse(422, 'They are in as many groups as they can be.');
    // A second invitation to the same person is not stored, and the first inviter stays named; the
    // receiver is signalled again and the reply is ok.
    if (!invites.some((each) => each.group === group && each.to === to)) {
      ids += 1;
      invites.push({ id: ids, group, from, to, wasPublic: group.visibility === 'public' });
    }
    live.toPerson(to, 'group-invites');
    return reply(200, { ok: true });
  }

  /** A route for the members of a group; others learn no more than that there is none. */
  const inside = (
    pattern: `${'GET' | 'POST' | 'PATCH' | 'DELETE'} /api/groups/:id${string}`,
    answer: (group: Group, person: Person, body: Json, params: Record<string, string>, query: URLSearchParams) => Reply,
  ) =>
    memberRoute(pattern, ({ session: { person }, params, body, query }) => {
      // From here on the person is known to be a member, which is what allows the answers to use
      // the member helper without a check.
      const group = find((params as Json).id as string, person);
      return group
        ? answer(group, person, record(body), params as Record<string, string>, query)
        : gone('This group is gone.');
    });
  // Turns a test into a builder of routes that adds the test to inside. Membership is settled
  // first, so outsiders hear that the group is gone, and just members can get the 403.
  const only =
    (may: (group: Group, person: Person) => boolean) =>
    (pattern: Parameters<typeof inside>[0], answer: Parameters<typeof inside>[1]) =>
      inside(pattern, (group, person, ...rest) =>
        may(group, person) ? answer(group, person, ...rest) : refuse(403, 'Only the owner can do this.'),
      );
  // Open to the owner and the acting owner alike.
  const managed = only(manages);
  // The acting owner is left out here: removing members and deleting the group stay with the real
  // owner.
  const owned = only((group, person) => group.owner === person);

  const byCode = (code: string) => all.find((group) => group.code === code);

  // Tells what would happen on joining, without joining. An unknown code and one that has run out
  // give the same answer and no name.
  function preview(person: Person, code: string): Json {
    const group = byCode(code);
    if (!group || codeState(group)) return { code, state: 'invalid' };
    const { id, name, visibility, members } = group;
    const full = members.size >= CAPS[visibility];
    // Follows the order of the checks in enter: a member of a full group reads as member, and a
    // full group reads as full even for somebody who is at their own limit.
    const state = members.has(person) ? 'member' : full ? 'full' : atLimit(person) ? 'limit' : 'pending';
    return { code, state, group: { id, name, visibility } };
  }

  // How much focus a person can still give by hand, and what they gave to this group. The first is
  // reckoned over all groups they are in, so that the same minutes cannot be given twice; the rest
  // concerns this group alone.
  function bank(group: Group, person: Person): Json {
    // Kept as a flat list of entries, because the same day may occur in several groups and each
    // amount must count.
    const given = of(person).flatMap((each) => [...member(each, person).given]);
    // The limit itself is included: the day exactly 14 days back still counts.
    const since = addDays(today(), -BANK_DAYS);
    const mine = [...member(group, person).given];
    // Days are compared as text, so this relies on day strings that sort like the calendar.
    const total = (entries: [string, unknown][], from = '') =>
      entries.reduce((sum, [day, minutes]) => (day >= from ? sum + finite(minutes, 0) : sum), 0);
    // With 100 minutes focused since the limit, 30 given here and 20 in another group, 50 remain.
    // The floor of zero covers more given than focused.
    return {
      availableMinutes: Math.max(0, total(Object.entries(parts.focusOf(person)), since) - total(given, since)),
      givenToday: total(mine, today()),
      givenWeek: total(mine, periodOf('weekly', today()).from),
      givenMonth: total(mine, periodOf('monthly', today()).from),
      givenAllTime: total(mine),
    };
  }

  // Adds seconds to the member's day and, if an hour is named, to the group's hours as well. The
  // person must be a member. Time given by hand comes without an hour and so leaves the hours
  // alone.
  function credit(group: Group, person: Person, day: string, seconds: number, hour?: number): void {
    const { focus } = member(group, person);
    focus.set(day, (focus.get(day) ?? 0) + seconds);
    if (hour !== undefined) group.hours[hour] = (group.hours[hour] ?? 0) + seconds;
    live.toGroup(group.id, 'detail');
  }

  /** In public only measured focus counts. */
  function forgetReports(group: Group): void {
    group.selfReport = false;
    for (const { focus, given } of group.members.values()) {
      // Undoes what the allocate route added: a day of 3000 seconds with 20 minutes given goes
      // back to 1800. The group's hours need no correction, since given time did not enter them.
      for (const [day, minutes] of given) focus.set(day, (focus.get(day) ?? 0) - minutes * 60);
      // Needed so that a later call does not subtract the same minutes again. It also makes them
      // available once more in bank.
      given.clear();
    }
  }

  /** Takes over what a form says, or names the field that it may not say. */
  function set(group: Group, form: Json): Reply | undefined {
    // Maps form fields to periods, such as goal_daily_minutes to daily.
    const goals = Object.fromEntries(PERIODS.map((period) => [`goal_${period}_minutes`, period]));
    // The whole form is checked before anything is stored, so one bad field leaves the group
    // unchanged. A goal must also be editable by its lock, and a field that neither table knows
    // counts as wrong.
    const wrong = Object.keys(form).find((field) => {
      const period = goals[field];
      return period
        ? !goalLock(group, period).editable || !isLimit(form[field])
        : !FORM[field]?.fits(form[field], group);
    });
    if (wrong) return invalid({ [wrong]: 'This cannot be saved.' });
    // Remembered now, as the loop below may overwrite the mode.
    const wasChill = group.mode === 'chill';
    for (const [field, value] of Object.entries(form)) {
      const period = goals[field];
      // Zero and null both end as null, which stands for no goal.
      if (period) group.goals[period] = Number(value) || null;
      else Object.assign(group, { [FORM[field]?.key as string]: value });
    }
    // Runs after the loop, so a form that makes the group public and turns self-reporting on still
    // ends with it off.
    if (group.visibility === 'public' && group.selfReport) forgetReports(group);
    // Just the step from chill to hardcore sends notices; saving hardcore again sends none.
    if (wasChill && group.mode === 'hardcore') {
      for (const person of group.members.keys()) {
        if (person !== group.owner) notices.notify(person, 'group_mode_hardcore', group.name, { group_id: group.id });
      }
    }
    return undefined;
  }

  return {
    routes: [
      memberRoute('GET /api/groups', ({ session: { person } }) =>
        reply(200, { groups: of(person).map((group) => asRow(group, person)) }),
      ),
      memberRoute('POST /api/groups', ({ session: { person }, body }) => {
        const { name, visibility, mode } = record(body);
        if (!text(name).trim()) return invalid({ name: 'Give the group a name.' });
        if (text(name).length > 60) return invalid({ name: 'Choose a shorter name.' });
        // Undefined is fine, because create fills in the default; null is refused, because create
        // would store it.
        if (![undefined, 'private', 'public'].includes(visibility as string))
          return invalid({ visibility: 'Who sees it?' });
        if (![undefined, 'chill', 'hardcore'].includes(mode as string))
          return invalid({ mode: 'There is no such mode.' });
        if (atLimit(person)) return refuse(422, 'You are in as many groups as you can be.');
        return reply(201, detail(create(person, { name, visibility, mode }), person));
      }),
      memberRoute('GET /api/groups/discover', ({ session: { person }, query }) => {
        const asked = text(query.get('q')).toLowerCase();
        // A continent also matches groups set to one of its countries. A country matches just the
        // groups set to that same country.
        const region = query.get('region');
        const sort = text(query.get('sort'), 'members');
        // Short sort names for fields of asRow; a name that is not listed, such as members, is
        // taken as the field itself.
        const keys: Record<string, string> = {
          created: 'createdAt',
          daily: 'goalDaily',
          weekly: 'goalWeekly',
          monthly: 'goalMonthly',
        };
        // A missing, zero or unreadable size becomes 10, and a page below 1 becomes 1.
        const size = Number(query.get('perPage')) || 10;
        const page = Math.max(1, Number(query.get('page')) || 1);
        const value = (row: Json) => row[keys[sort] ?? sort] as string | number;
        const rows = all
          .filter(({ visibility, name }) => visibility === 'public' && name.toLowerCase().includes(asked))
          .filter((group) => !region || group.region === region || countriesOf(region).includes(group.region))
          .map((group) => asRow(group, person))
          .sort((one, two) => (value(one) > value(two) ? 1 : -1) * (query.get('dir') === 'asc' ? 1 : -1));
        // 23 groups at 10 a page make 3 pages, and page 3 slices from 20 and holds the last 3. An
        // empty result still reports one page.
        const totalPages = Math.max(1, Math.ceil(rows.length / size));
        return reply(200, { groups: rows.slice((page - 1) * size, page * size), total: rows.length, totalPages, page });
      }),
      memberRoute('POST /api/groups/join', ({ session: { person }, body }) => {
        const group = byCode(text(record(body).code));
        if (!group) return invalid({ code: 'No group has this code.' });
        // The one call here that passes via, so joining by code counts towards its limit and is
        // reported to the owner.
        return codeState(group) ? invalid({ code: 'This invitation has run out.' }) : enter(group, person, 'code');
      }),
      memberRoute('GET /api/groups/invite', ({ session: { person }, query }) =>
        reply(200, preview(person, text(query.get('code')))),
      ),
      memberRoute('GET /api/groups/invites', ({ session: { person } }) =>
        reply(200, {
          invites: invites
            .filter(({ to }) => to === person)
            .map(({ id, group, from, wasPublic }) => ({
              invite_id: id,
              group_id: group.id,
              group_name: group.name,
              inviter_name: faces.name(from),
              was_public: wasPublic,
            })),
        }),
      ),
      memberRoute('POST /api/groups/invites/:invite/accept', ({ session: { person }, params }) => {
        const found = invites.find(({ id, to }) => String(id) === params.invite && to === person);
        if (!found) return gone('This invitation is gone.');
        const answer = enter(found.group, person);
        // A refusal, for instance because the group is full, keeps the invitation, so it can be
        // tried again later. Someone who is a member already gets 200 and the invitation is
        // cleared too.
        if (answer.status === 200) invites = invites.filter((each) => each !== found);
        return answer;
      }),
      memberRoute('DELETE /api/groups/invites/:invite', ({ session: { person }, params }) => {
        // Keeps everything but the invitation with this id that is addressed to this person. One
        // that does not exist or belongs to another changes nothing, and the reply is the same.
        invites = invites.filter(({ id, to }) => String(id) !== params.invite || to !== person);
        return reply(200, { ok: true });
      }),

      memberRoute('GET /api/groups/:id', ({ session: { person }, params }) => {
        const group = named(params.id);
        if (!group) return gone('This group is gone.');
        // Guests may read a public group; detail leaves out what is meant for members.
        const open = group.visibility === 'public' || group.members.has(person);
        return open ? reply(200, detail(group, person)) : refuse(403, 'You are not in this group.');
      }),
      memberRoute('POST /api/groups/:id/join-public', ({ session: { person }, params }) => {
        const group = named(params.id);
        // An unknown group and a private one get the same answer.
        return group?.visibility === 'public' ? enter(group, person) : gone('This group is private now.');
      }),
      memberRoute('GET /api/groups/:id/public-preview', ({ params }) => {
        const group = named(params.id);
        if (group?.visibility !== 'public') return gone('This group is private now.');
        const { name, members, visibility, goals } = group;
        const numbers = { members: members.size, cap: CAPS[visibility], online: online(group).length };
        return reply(200, { name, ...numbers, goalDaily: goals.daily ?? 0 });
      }),
      managed('PATCH /api/groups/:id', (group, person, { name }) => set(group, { name }) ?? changed(group, person)),
      managed('POST /api/groups/:id/settings', (group, person, form) => set(group, form) ?? changed(group, person)),
      managed('POST /api/groups/:id/challenge', (group, person, { goal_minutes }) => {
        // A challenge is the weekly goal under another name, and going through set subjects it to
        // the same lock and range.
        return set(group, { goal_weekly_minutes: goal_minutes }) ?? changed(group, person);
      }),
      managed('POST /api/groups/:id/regenerate-code', (group, person) => {
        // The start and the count must be reset with the code, or a new code would begin as run
        // out as the old one. The group's own limits on days and joins stay.
        Object.assign(group, { code: newCode(), codeSince: Date.now(), codeJoins: 0 });
        return changed(group, person);
      }),
      managed('POST /api/groups/:id/fallback-owner', (group, person, { fallback_owner_id: id }) => {
        const heir = people.byId(id);
        // Null clears the heir. Otherwise it must be another member than the one who asks.
        if (id !== null && !(heir && group.members.has(heir) && heir !== person)) {
          return invalid({ fallback_owner_id: 'Choose a member.' });
        }
        group.fallbackOwner = heir ?? null;
        return changed(group, person);
      }),
      owned('DELETE /api/groups/:id/members/:user', (group, person, _body, { user }) => {
        const who = people.byId(user);
        // The owner cannot be removed this way; leaving is the route that hands the group over.
        if (!who || who === person || !group.members.has(who)) return gone('They are not in this group.');
        drop(group, who);
        // The removed person is addressed directly, as they are no longer among the members.
        live.toPerson(who, 'group-removed', { id: group.id, name: group.name });
        return changed(group, person);
      }),
      owned('DELETE /api/groups/:id', (group) => {
        close(group);
        return reply(204);
      }),
      inside('POST /api/groups/:id/leave', (group, person, { new_owner_id }) => {
        const others = [...group.members.keys()].filter((each) => each !== person);
        // The last member to leave takes the group along, and no choice of a new owner is asked
        // for.
        if (!others.length) {
          close(group);
          return reply(204);
        }
        if (group.owner === person) {
          const chosen = others.find(({ id }) => id === new_owner_id);
          // An owner who leaves must send either null, which lets the group choose, or the id of
          // another member. An absent field is refused as well.
          if (new_owner_id !== null && !chosen) return invalid({ new_owner_id: 'Choose a member.' });
          // First the member named, then the fallback owner, then whoever has been in the group
          // longest, since a map keeps the order of entry.
          group.owner = chosen ?? group.fallbackOwner ?? (others[0] as Person);
          notices.notify(group.owner, 'group_ownership_transferred', group.name, { group_id: group.id });
        }
        // The new owner must not remain their own heir.
        if (group.fallbackOwner === group.owner) group.fallbackOwner = null;
        // Comes after the handover, as drop leaves the owner field alone.
        drop(group, person);
        return reply(204);
      }),
      inside('POST /api/groups/:id/invite', (group, person, { friendship_id }) =>
        invite(group, person, friendships.friend(friendship_id, person)),
      ),
      inside('POST /api/groups/:id/invite-by-code', (group, person, { code }) =>
        invite(group, person, parts.byFriendCode(text(code).trim().toUpperCase())),
      ),

      inside('POST /api/groups/:id/commitment', (group, person, { daily_minutes, weekly_minutes }) => {
        const mine = member(group, person);
        const week = mondayOf(today());
        // A commitment can be made once and then holds; there is no route here that alters it.
        if (committed(mine)) return refuse(422, 'This week is set already.');
        for (const [field, value] of Object.entries({ daily_minutes, weekly_minutes })) {
          // Each time is null or a whole number above zero. Unlike for goals, zero is refused, and
          // so is an absent field, so both must be sent.
          if (value !== null && !(Number.isInteger(value) && Number(value) > 0))
            return invalid({ [field]: 'Choose another time.' });
        }
        // Filed under the Monday of this week. Two nulls are stored as well, which records that
        // the member has answered.
        mine.commitments.set(week, { daily: daily_minutes as number | null, weekly: weekly_minutes as number | null });
        return changed(group, person);
      }),
      inside('POST /api/groups/:id/commit-reminder', (group, person, { app, email }) => {
        if (typeof app !== 'boolean' || typeof email !== 'boolean') return refuse(422, 'Say how to remind you.');
        // Concerns the member alone, so the group is not told.
        member(group, person).reminders = { app, email };
        return reply(200, { ok: true });
      }),
      inside('POST /api/groups/:id/commit-visibility', (group, person, { show_to_members }) => {
        if (typeof show_to_members !== 'boolean') return invalid({ show_to_members: 'Say whether others see it.' });
        member(group, person).showToMembers = show_to_members;
        return changed(group, person);
      }),
      inside('POST /api/groups/:id/notification-prefs', (group, person, prefs) => {
        const { notifications } = member(group, person);
        // A form may hold some of the preferences and the rest stay as they are, but one unknown
        // name or a value that is not a boolean refuses the whole form.
        const wrong = Object.keys(prefs).find((key) => !(key in notifications) || typeof prefs[key] !== 'boolean');
        if (wrong) return invalid({ [wrong]: 'There is no such choice.' });
        Object.assign(notifications, prefs);
        return changed(group, person);
      }),
      inside('GET /api/groups/:id/bank', (group, person) => reply(200, bank(group, person))),
      inside('POST /api/groups/:id/allocate', (group, person, { minutes }) => {
        const { availableMinutes } = bank(group, person);
        // Tested before the amount, so a group without self-reporting refuses whatever is sent.
        if (!group.selfReport) return refuse(422, 'This group counts measured focus.');
        if (!Number.isInteger(minutes) || Number(minutes) < 1) return invalid({ minutes: 'Say how much.' });
        if (Number(minutes) > Number(availableMinutes)) return invalid({ minutes: 'You have no more to give.' });
        const { given } = member(group, person);
        // The amount is written twice, in minutes here and in seconds as focus: 25 minutes add 25
        // to given and 1500 to the day. Both must move together, because forgetReports later
        // subtracts one from the other.
        given.set(today(), (given.get(today()) ?? 0) + Number(minutes));
        credit(group, person, today(), Number(minutes) * 60);
        // The bank is worked out anew, so the reply already shows the amount as given.
        return reply(200, { ...bank(group, person), detail: detail(group, person) });
      }),

      memberRoute('GET /api/groups/:id/charts', ({ session: { person }, params }) => {
        const group = named(params.id);
        // Members and guests of public groups may look. Here a private group is answered like one
        // that does not exist.
        const open = group?.visibility === 'public' || group?.members.has(person);
        return group && open ? reply(200, chartsOf(group, faces.name)) : gone('This group is gone.');
      }),
      memberRoute('GET /api/groups/:id/hall', ({ session: { person }, params }) => {
        const group = named(params.id);
        const open = group?.visibility === 'public' || group?.members.has(person);
        return group && open ? reply(200, hallOf(group, parts.expeditionsOf(group))) : gone('This group is gone.');
      }),
      inside('GET /api/groups/:id/achievements', (group) => {
        // Takes the badges of the hall and gives them another shape: categories other than focus
        // and goals are merged into general, and the state shrinks to earned or not.
        const { memberCount, badges } = hallOf(group, parts.expeditionsOf(group));
        const achievements = badges.map(({ id, category, unit, current, target, progress, state }) => ({
          ...{ id, unit, current, target, progress },
          category: ['focus', 'goals'].includes(category) ? category : 'general',
          earned: state === 'earned',
        }));
        return reply(200, { memberCount, achievements });
      }),
      inside('GET /api/groups/:id/weekly-summary', (group, person, _body, _params, query) => {
        const week = query.get('week');
        // An absent week is passed on as null and left to weekOf; a week that is not a valid day
        // is refused.
        return week !== null && !isDay(week)
          ? invalid({ week: 'There is no such week.' })
          : reply(200, weekOf(group, person, week));
      }),
    ],
    inside,
    of,
    find,
    manages,
    atLimit,
    credit,
    /** Founds a group as if it had been done in the program. */
    found(name: string, owner: Person, ...others: Person[]): Group {
      const group = create(owner, { name });
      // Writes the members directly instead of through enter, so neither the caps nor the limit of
      // groups is applied and nobody is notified.
      for (const person of others) group.members.set(person, newMember());
      return group;
    },
    /** So many more come, who have focused in the group every day of the last weeks. */
    crowd(group: Group, size: number): void {
      for (let nth = 1; nth <= size; nth += 1) {
        const person = people.join({ email: '', password: '', firstName: `Guest ${nth}`, lastName: '' });
        const member = newMember();
        // Gives each guest and day a fixed amount from 0 to 89 minutes, the same on every run:
        // guest 1 gets 7 today and 12 for yesterday. The factor 60 turns it into the seconds that
        // focus holds.
        for (let day = 0; day < 14; day += 1) member.focus.set(addDays(today(), -day), ((nth * 7 + day * 5) % 90) * 60);
        group.members.set(person, member);
      }
    },
    // Takes the id as a number, while find compares text.
    isIn: (person: Person, id: number) => find(String(id), person) !== undefined,
    /** The rooms that a person may enter. */
    roomFor: (person: Person, id: number): Room | undefined =>
      of(person)
        .flatMap(({ rooms }) => rooms)
        .find((room) => room.id === id),
    /** The kinds of groups that two people are both in. */
    sharedBy: (one: Person, two: Person): Group['visibility'][] => [
      ...new Set(
        of(one)
          .filter(({ members }) => members.has(two))
          .map(({ visibility }) => visibility),
      ),
    ],
  };
}
