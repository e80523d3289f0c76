/*
 * Serves the friend list and the ways into and out of it: asking by code or by user id, accepting,
 * ending, muting and blocking. Both ways of asking meet in the inner ask, which decides on the
 * answer before friendships stores anything. The relations themselves live in friendships; this
 * code keeps just the invite codes, and builds what one person sees of another out of the other
 * parts.
 */
import { randomBytes } from 'node:crypto';
import { record, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Friendship, Friendships } from '../friendships';
import type { People, Person } from '../people';
import { gone, invalid, memberRoute, type Reply, refuse, reply } from '../router';
import type { Cheers } from './cheers';
import type { Cofocus } from './cofocus';
import type { Groups } from './groups';
import type { Notices } from './notices';
import type { Profiles } from './profiles';

interface Parts {
  people: People;
  faces: Faces;
  friendships: Friendships;
  notices: Notices;
  cheers: Cheers;
  cofocus: Cofocus;
  groups: Groups;
  profiles: Profiles;
}

/** The friends of a person: their codes, requests, mutes and blocks. */
export function friendPaths({ people, faces, friendships, notices, cheers, cofocus, groups, profiles }: Parts) {
  const codes = new Map<Person, string>();
  // Setting the code replaces the former one, so after a rotation the old code finds nobody.
  const newCode = (person: Person) => {
    const code = randomBytes(4).toString('hex').toUpperCase();
    codes.set(person, code);
    return code;
  };
  // Codes are made on first need. The search by code calls this for the people it passes, so it
  // also gives a code to those who had none.
  const codeOf = (person: Person) => codes.get(person) ?? newCode(person);

  // Told from the side of person: the fields describe the other one. A pending request shows no
  // more than this.
  const requestOf = (friendship: Friendship, person: Person) => {
    const who = friendships.other(friendship, person);
    return { friendship_id: friendship.id, user_id: who.id, name: faces.name(who), pet: profiles.petFor(who, person) };
  };
  // Adds to requestOf what a friend may see. When the status is hidden, online is left out of the
  // answer altogether, while focusing stays in it without being looked up. Mind the order of
  // arguments: shownTo takes the viewer first, petFor and growthFor take the viewer last.
  const friendOf = (friendship: Friendship, person: Person) => {
    const who = friendships.other(friendship, person);
    const shown = profiles.shownTo(person, who);
    return {
      ...requestOf(friendship, person),
      ...(shown('onlineStatus') && { online: faces.online(who) }),
      focusing: shown('working') && faces.focusing(who),
      growth: profiles.growthFor(who, person),
      cofocus_minutes: cofocus.minutesThisWeek(person, who),
      cheer_available_at: cheers.availableAt(person, who),
      invitable: cofocus.invitable(who),
      at_group_limit: groups.atLimit(who),
    };
  };

  // The order of the checks matters, as the first that applies gives the answer. The ask that is
  // handed out at the end is the one of friendships and does not pass through here.
  function ask(person: Person, whom: Person | undefined): Reply {
    // A person who was blocked must not learn of it.
    if (!whom || friendships.hasBlocked(whom, person)) return gone('Nobody has this code.');
    if (whom === person) return invalid({ code: 'That is your own code.' });
    if (friendships.hasBlocked(person, whom)) return refuse(422, 'You have blocked this person.');
    const known = friendships.between(person, whom);
    if (known?.accepted) return refuse(422, 'You are friends already.');
    // A request that came from the other side is let through; the accepted flag of the result then
    // tells whether the two are friends now, and just in that case whom is notified.
    if (known?.from === person) return refuse(422, 'You have asked them already.');
    const { id, accepted } = friendships.ask(person, whom);
    if (accepted) notices.notify(whom, 'friend_accepted', faces.name(person));
    return reply(200, { status: accepted ? 'accepted' : 'pending', friendship_id: id });
  }

  return {
    routes: [
      memberRoute('GET /api/friends', ({ session: { person } }) => {
        const mine = friendships.of(person);
        return reply(200, {
          friends: mine.filter(({ accepted }) => accepted).map((each) => friendOf(each, person)),
          incoming: mine
            .filter(({ accepted, to }) => !accepted && to === person)
            .map((each) => requestOf(each, person)),
          outgoing: mine
            .filter(({ accepted, from }) => !accepted && from === person)
            .map((each) => requestOf(each, person)),
          invite_code: codeOf(person),
          unseen_cheers: cheers.unseen(person),
        });
      }),
      memberRoute('POST /api/friends', ({ session: { person }, body }) => {
        // The code is compared exactly as typed, and codes are in capitals.
        const code = text(record(body).code);
        if (!code) return invalid({ code: 'Type a code.' });
        return ask(
          person,
          people.all.find((who) => codeOf(who) === code),
        );
      }),
      memberRoute('POST /api/friends/invite-code/rotate', ({ session: { person } }) =>
        reply(200, { invite_code: newCode(person) }),
      ),
      memberRoute('POST /api/friends/:id/accept', ({ session: { person }, params }) => {
        const request = friendships.find(params.id, person);
        // Just the one who was asked can accept; the sender gets the same answer as for an unknown
        // request.
        if (!request || request.accepted || request.to !== person) return gone('This request is gone.');
        friendships.accept(request);
        notices.notify(request.from, 'friend_accepted', faces.name(person));
        return reply(200, { status: 'accepted' });
      }),
      memberRoute('DELETE /api/friends/:id', ({ session: { person }, params }) => {
        // Acceptance is not looked at, so this also withdraws or declines a pending request.
        const friendship = friendships.find(params.id, person);
        if (!friendship) return gone();
        friendships.end(friendship);
        return reply(204);
      }),
      memberRoute('PATCH /api/friends/:id/mute', ({ session: { person }, params, body }) => {
        const friendship = friendships.find(params.id, person);
        if (!friendship?.accepted) return gone();
        // These two names hide the parts of the same name within this route.
        const { cheers, cofocus } = record(body);
        if (typeof cheers !== 'boolean' || typeof cofocus !== 'boolean') return refuse(422, 'Say what to mute.');
        // Stored under the person who mutes, so the choice of the other friend stays as it is.
        // Both flags are replaced together.
        friendship.mutes.set(person, { cheers, cofocus });
        return reply(200, { cheers, cofocus });
      }),

      memberRoute('POST /api/users/:id/friend-request', ({ session: { person }, params }) => {
        const whom = people.byId(params.id);
        // This setting is heeded when asking by user id; the route that takes a code goes straight
        // to ask.
        if (whom && !profiles.shownTo(person, whom)('friendRequests')) return refuse(403, 'They take no requests.');
        return ask(person, whom);
      }),
      memberRoute('GET /api/blocks', ({ session: { person } }) =>
        reply(200, { blocks: friendships.blockedBy(person).map((who) => ({ id: who.id, name: faces.name(who) })) }),
      ),
      memberRoute('POST /api/users/:id/block', ({ session: { person }, params }) => {
        const whom = people.byId(params.id);
        if (!whom || whom === person) return gone();
        friendships.block(person, whom);
        return reply(204);
      }),
      memberRoute('DELETE /api/users/:id/block', ({ session: { person }, params }) => {
        const whom = people.byId(params.id);
        if (!whom) return gone();
        friendships.unblock(person, whom);
        return reply(204);
      }),
    ],
    codeOf,
    /** Makes two people friends without their asking. */
    befriend: friendships.befriend,
    ask: friendships.ask,
  };
}
