/*
 * Builds the social part of the test service by handing one set of friendships, notices and faces
 * to the families of paths. Some families need one another, so the order of the constants matters:
 * a value passed directly must already exist, while one that comes later is reached through a
 * function. The result holds the families by name, ready to be routed.
 */
import { record } from '../../src/shared/read';
import type { Accounts } from './accounts';
import { createFaces } from './faces';
import { createFriendships } from './friendships';
import type { Live } from './live';
import { cheerPaths } from './paths/cheers';
import { cofocusPaths } from './paths/cofocus';
import { coopPaths } from './paths/coop';
import type { focusPaths } from './paths/focus';
import { friendPaths } from './paths/friends';
import { groupPaths } from './paths/groups';
import { noticePaths } from './paths/notices';
import { createProfiles } from './paths/profiles';
import { realtimePaths } from './paths/realtime';
import { roomPaths } from './paths/rooms';
import { strangerPaths } from './paths/strangers';
import type { syncPaths } from './paths/sync';
import type { People } from './people';

interface Parts {
  live: Live;
  people: People;
  accounts: Accounts;
  focus: ReturnType<typeof focusPaths>;
  sync: ReturnType<typeof syncPaths>;
}

/** All that one person does and another sees: one state, shared by the families of paths about it. */
export function companyPaths({ live, people, accounts, focus, sync }: Parts) {
  const friendships = createFriendships(live);
  const notices = noticePaths(live);
  const faces = createFaces({
    live,
    people,
    look: (person) => accounts.of(person).look,
    // Someone whose timer is of another kind than 'focus' does not count as focusing.
    focusing: (person) => focus.holder(person)?.kind === 'focus',
  });
  const known = { live, people, faces, friendships, notices };
  // `friends`, `profiles` and `coop` are declared further down. These functions may therefore run
  // only after `companyPaths` has set them up; a call while `groupPaths` is still building would
  // throw a ReferenceError.
  const groups = groupPaths({
    ...known,
    byFriendCode: (code) => people.all.find((person) => friends.codeOf(person) === code),
    focusOf: (person) => record(profiles.of(person).daily_focus),
    expeditionsOf: (group) => coop.expeditionsOf(group),
  });
  // `groups.sharedBy` is read at once here, so `groups` has to come first.
  const profiles = createProfiles({
    ...known,
    peeks: (person) => accounts.of(person).openToPeeks,
    skyDays: (person) => record(sync.document(person)).gallery,
    groupsOf: groups.sharedBy,
  });
  const cheers = cheerPaths(known);
  const cofocus = cofocusPaths(known);
  const coop = coopPaths({ ...known, groups });
  // Takes four finished families, which is why it stands after them.
  const friends = friendPaths({ ...known, cheers, cofocus, groups, profiles });
  const rooms = roomPaths({
    ...known,
    groups,
    workOf: (person) => profiles.of(person).current_task,
    onCredit: coop.credit,
  });

  return {
    realtime: realtimePaths({
      inGroup: groups.isIn,
      // A room that `groupFor` style lookups do not grant to the person gives a falsy answer, and
      // the face is then not asked for.
      inRoom: (person, room) => groups.roomFor(person, room) && faces.member(person),
    }),
    notices,
    friends,
    profiles: { routes: profiles.routes({ cheers, cofocus, coop }), tell: profiles.tell },
    cheers,
    cofocus,
    coop,
    groups,
    rooms,
    strangers: strangerPaths(known),
  };
}
