/*
 * Stores the profile that a person's program last pushed and decides, attribute by attribute, what
 * another person gets to see of it. A viewer is sorted into audiences through friendship and
 * shared groups, and an attribute is shown once one of these audiences may see it. The routes,
 * petFor and growthFor take that decision from shownTo, which reads the same in-memory map that
 * the PUT route and tell write to. The profile route answers in stages: a blocked viewer gets
 * little more than a name, some viewers only a header, the others the attributes open to them.
 */
import { finite, isRecord, type Json, list, record } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendships } from '../friendships';
import type { Live } from '../live';
import type { People, Person } from '../people';
import { gone, memberRoute, refuse, reply } from '../router';
import type { Cheers } from './cheers';
import type { Cofocus } from './cofocus';
import type { Coop } from './coop';
import type { Groups } from './groups';

/**
 * The literal strings give the Attribute type and are also the keys looked up in a pushed privacy
 * record, so a renamed entry no longer finds the setting stored under the old name.
 */
const ATTRIBUTES = [
  'onlineStatus',
  'petName',
  'petCustomization',
  'level',
  'streak',
  'growth',
  'achievements',
  'charts',
  'skiesSolo',
  'skiesDuo',
  'skiesGroup',
  'working',
  'friendRequests',
] as const;

type Attribute = (typeof ATTRIBUTES)[number];
type Audience = 'friends' | 'privateGroups' | 'publicGroups';

/** Whether an audience sees a fact of somebody who has not decided yet. */
function shownAtFirst(attribute: Attribute, audience: Audience): boolean {
  if (audience === 'friends') return true;
  if (attribute === 'petName' || attribute === 'petCustomization') return true;
  // Public groups therefore start with the pet's name and looks alone, while private groups see
  // all but duo skies and current work.
  return audience === 'privateGroups' && attribute !== 'skiesDuo' && attribute !== 'working';
}

interface Parts {
  live: Live;
  people: People;
  faces: Faces;
  friendships: Friendships;
  /** Whether a person looks into the full profiles of people in public groups. */
  peeks(person: Person): boolean;
  /** The skies of a person's days, as their devices keep them. */
  skyDays(person: Person): unknown;
  /**
   * Yields the visibilities of the groups that two people share. An empty list means that they
   * have no group in common.
   */
  groupsOf: Groups['sharedBy'];
}

/** The profiles of people, and the rules for who sees them. */
export type Profiles = ReturnType<typeof createProfiles>;

export function createProfiles({ live, people, faces, friendships, peeks, skyDays, groupsOf }: Parts) {
  // Keyed by the Person object, not by an id, so a lookup needs the same instance. A push replaces
  // the whole profile and merges nothing.
  const pushed = new Map<Person, Json>();
  const { onStream } = faces;
  const profileOf = (person: Person) => pushed.get(person) ?? {};

  // A friend who also shares a private group gets ['friends', 'privateGroups']. Two groups of one
  // kind repeat an audience, which does no harm because one match is enough.
  function audiences(viewer: Person, who: Person): Audience[] {
    const shared = groupsOf(viewer, who).map((visibility): Audience => `${visibility}Groups`);
    return friendships.areFriends(viewer, who) ? ['friends', ...shared] : shared;
  }

  /** The view that one person has of another, attribute by attribute. */
  const shownTo = (viewer: Person, who: Person) => {
    const { privacy } = profileOf(who);
    // Defaults hold only until a privacy record has been pushed; the two are not merged. With {
    // level: { friends: true } } friends see the level but not the streak, since a flag that is
    // not exactly true hides. The record is read when shownTo is called, so a kept function goes
    // on using the old settings.
    return (attribute: Attribute): boolean =>
      viewer === who ||
      audiences(viewer, who).some((audience) =>
        isRecord(privacy) ? record(privacy[attribute])[audience] === true : shownAtFirst(attribute, audience),
      );
  };
  // Takes the owner first and the viewer second, the reverse of shownTo.
  const petFor = (who: Person, viewer: Person) => (shownTo(viewer, who)('petCustomization') ? faces.pet(who) : null);

  /** The days that a person has not hidden, as far as their devices have told. */
  const soloSkies = (who: Person) =>
    list(skyDays(who) ?? profileOf(who).gallery, (entry) => {
      // A day without a profileHidden setting is hidden until its shape is discovered. An explicit
      // false shows it earlier, and then revealedName stays null so that the shape is not given
      // away.
      const { date, name, shapeId, discovered, points, dots, lines, profileHidden = !discovered } = record(entry);
      const revealedName = discovered ? shapeId : null;
      return profileHidden ? undefined : { date, name, revealedName, discovered, points, dots, lines };
    });

  // Turns the three sky settings into text, so that they can be compared by value and not by
  // object identity.
  const skiesRows = ({ privacy }: Json) => {
    const { skiesSolo, skiesDuo, skiesGroup } = record(privacy);
    return JSON.stringify([skiesSolo, skiesDuo, skiesGroup]);
  };

  return {
    /** The profile that a person's program last told. */
    of: profileOf,
    /** Tells it in their place, while nobody has their program open. */
    tell: (person: Person, profile: Json) => void pushed.set(person, profile),
    shownTo,
    petFor,
    // Hidden figures are left out altogether, because spreading false adds no key.
    growthFor(who: Person, viewer: Person) {
      const { streak, weekly_minutes } = profileOf(who);
      const shown = shownTo(viewer, who);
      return { ...(shown('streak') && { streak }), ...(shown('growth') && { weekly_minutes }) };
    },
    routes: ({ cheers, cofocus, coop }: { cheers: Cheers; cofocus: Cofocus; coop: Coop }) => [
      memberRoute('PUT /api/social/profile', ({ session: { person }, body }) => {
        // A level that is missing or not a number falls back to 0 and is refused with those below
        // 1.
        if (!isRecord(body) || finite(body.level, 0) < 1) return refuse(422, 'This is no profile.');
        // Must be read before the new profile is stored, or the comparison below would find no
        // difference and nobody would be told.
        const before = skiesRows(profileOf(person));
        pushed.set(person, body);
        if (skiesRows(body) !== before) {
          for (const friendship of friendships.of(person))
            live.toPerson(friendships.other(friendship, person), 'skies');
        }
        return reply(200, { ok: true });
      }),
      memberRoute('GET /api/social/profile', ({ session: { person } }) =>
        reply(200, { ...profileOf(person), nameOnStream: onStream.has(person) }),
      ),
      memberRoute('PATCH /api/social/privacy', ({ session: { person }, body }) => {
        const { nameOnStream } = record(body);
        if (typeof nameOnStream !== 'boolean') return refuse(422, 'Say whether your name may be shown.');
        if (nameOnStream) onStream.add(person);
        else onStream.delete(person);
        return reply(200, { nameOnStream });
      }),

      memberRoute('GET /api/users/:id/profile', ({ session: { person }, params }) => {
        const who = people.byId(params.id);
        if (!who) return gone();
        const friendship = friendships.between(person, who);
        const relation = relationOf(friendships, person, who);
        const name = faces.name(who);
        // Has to come before the header is built, which would reveal the pet, presence and more to
        // somebody who was blocked.
        if (relation === 'blockedBy') return reply(200, { name, pet: null, relation });
        const shown = shownTo(person, who);
        const focusing = shown('working') && faces.focusing(who);
        const header = {
          name,
          pet: petFor(who, person),
          ...(shown('petName') && {
            petName: faces.petName(who),
            petAge: ageOf(record(profileOf(who).stats).daysTogether),
          }),
          ...(shown('onlineStatus') && { online: faces.online(who) }),
          focusing,
          relation,
          friendshipId: friendship?.id ?? null,
          canRequest: relation === 'none' && shown('friendRequests'),
        };
        const met = groupsOf(person, who);
        // Applies to viewers who share public groups alone with the person, are not their friend
        // and do not look into such profiles. One shared private group lifts it; with no group in
        // common the attribute rules decide by themselves.
        const peekHidden =
          relation !== 'self' && relation !== 'friend' && met.length > 0 && !met.includes('private') && !peeks(person);
        if (peekHidden) return reply(200, { ...header, peekHidden });
        const { stats, current_task, ...told } = profileOf(who);
        // Whatever else stats holds lands in figures and is sent under 'streak', so a field newly
        // added there becomes visible without a change here.
        const { title, rank, into, span, ...figures } = record(stats);
        return reply(200, {
          ...header,
          peekHidden,
          ...(focusing && { working: current_task }),
          can: {
            general: shown('level') || shown('streak'),
            growth: shown('growth'),
            achievements: shown('achievements'),
            charts: shown('charts'),
          },
          ...(relation === 'friend' && {
            cheer_available_at: cheers.availableAt(person, who),
            invitable: cofocus.invitable(who),
            cofocus: cofocus.together(person, who),
            cheers: cheers.between(person, who),
          }),
          ...(shown('level') && stats !== undefined && { levelInfo: { level: told.level, title, rank, into, span } }),
          ...(shown('streak') && stats !== undefined && { stats: figures }),
          ...(shown('growth') && { tracks: told.tracks, trackProgress: told.track_progress }),
          ...(shown('achievements') && { achievements: told.achievements, metricValues: told.metric_values }),
          ...(shown('charts') && {
            dailyFocus: told.daily_focus,
            dailyBreak: told.daily_break,
            hourlyFocus: told.hourly_focus,
          }),
        });
      }),
      memberRoute('GET /api/users/:id/skies', ({ session: { person }, params }) => {
        const who = people.byId(params.id);
        // A blocked viewer gets the same answer as for an unknown id, while the profile route
        // still gives them the name.
        if (!who || friendships.hasBlocked(who, person)) return gone();
        const shown = shownTo(person, who);
        return reply(200, {
          solo: shown('skiesSolo') ? soloSkies(who) : [],
          duo: shown('skiesDuo') ? coop.shownOnProfile(who, 'duo') : [],
          group: shown('skiesGroup') ? coop.shownOnProfile(who, 'group') : [],
        });
      }),
    ],
  };
}

/** A pet is as old as its user's time with it. */
function ageOf(days: unknown) {
  const all = finite(days, 0);
  // 400 days give 1 year; the 35 left over give 1 month of 30.5 days, and the remaining 4.5 are
  // cut to 4 days.
  return { years: Math.floor(all / 365), months: Math.floor((all % 365) / 30.5), days: Math.floor((all % 365) % 30.5) };
}

/**
 * The order of the tests matters: if both have blocked each other the viewer's own block wins,
 * giving 'blocked'. An open request is 'pending' for the one who sent it and 'incoming' for the
 * other.
 */
function relationOf(friendships: Friendships, viewer: Person, who: Person): string {
  if (viewer === who) return 'self';
  if (friendships.hasBlocked(viewer, who)) return 'blocked';
  if (friendships.hasBlocked(who, viewer)) return 'blockedBy';
  const friendship = friendships.between(viewer, who);
  if (!friendship) return 'none';
  if (friendship.accepted) return 'friend';
  return friendship.from === viewer ? 'pending' : 'incoming';
}
