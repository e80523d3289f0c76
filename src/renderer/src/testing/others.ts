/*
 * Supplies a fake core's answers about friends, groups and their shared skies. The small builders
 * make challenges and skies with the fox's geometry, and `others` hands them out by id, so a test
 * picks a situation by the group number or the profile key it asks for. Past skies are made once,
 * when the module loads, with ids 40 to 43 and ends 170 hours apart; challenges are made anew at
 * each request, so their ends are reckoned from that moment.
 */
import type { Answers } from './fakeCore';
import { aProfile } from './profile';
import { aSky, FOX } from './skies';

/** A user among friends and study groups, as the service tells it. */

const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();

/** The whole shape, with the number of its stars. */
const frozen = { points: FOX.points, lines: FOX.lines };

/**
 * Only the colour differs, so it alone tells the pets of the helpers apart.
 */
const pet = (color: string) => ({ color, eyes: 'default', mouth: 'smile', accessory: 'none', skin: 'free' });
/**
 * The first is the user and has no name; the last has neither a name nor the `self` mark, which
 * covers a helper who stays unnamed.
 */
const HELPERS = [
  { self: true, pet: pet('violet') },
  { name: 'Noa', pet: pet('amber') },
  { name: 'Emre', pet: pet('teal') },
  { name: 'Lina', pet: pet('pink') },
  { pet: pet('blue') },
];

/**
 * The challenge takes its group's number as its own id, so the two must not be told apart by value
 * in a test. `contributors` is 7 while five helpers are listed: the count is not the length of the
 * list.
 */
export const aGroupChallenge = (studyGroupId: number, more: object = {}) => ({
  id: studyGroupId,
  category: 'group',
  studyGroupId,
  state: 'active',
  dotCount: 15,
  personSeconds: 18_720,
  contributors: 7,
  helpers: HELPERS,
  youHelped: true,
  endsAt: inHours(9.7),
  ...more,
});

/**
 * Seed and palette key follow from the id: 7 gives seed 7 and "p7", so skies with different ids
 * differ in both. It has no name until `more` brings one. `dotCount` is set apart from the
 * geometry, which is the same object in all of them.
 */
export const aSharedSky = (id: number, more: object = {}) => ({
  id,
  category: 'group',
  state: 'active',
  geometry: frozen,
  dotCount: 15,
  seed: id,
  paletteKey: `p${id}`,
  ...more,
});

/** Those of a group: named, found, run out, and one from before the user joined. */
export const PAST_SKIES = [
  { shapeName: 'The Fox', signature: { names: ['Noa', 'Emre', 'Ada'], hidden: 3 }, mine: true },
  { artName: 'Exam week', signature: { names: ['Ada', 'Lina'], hidden: 0 }, mine: true },
  { state: 'failed', dotCount: 9, signature: { names: ['Noa'], hidden: 0 }, mine: true },
  { shapeName: 'The Fox', signature: { names: [], hidden: 2 }, mine: false },
].map((more, nth) =>
  aSharedSky(nth + 40, {
    state: 'discovered',
    dotCount: 24,
    canName: true,
    finishedAt: inHours(-170 * (nth + 1)),
    ...more,
  }),
);

/** People by how the user stands to them. */
export const PROFILES: Readonly<Record<string, object>> = {
  friend: {},
  'friend, away': { online: false, focusing: false },
  'friend who keeps most to themselves': { can: { general: true }, pet: undefined, stats: undefined },
  incoming: { relation: 'incoming', focusing: false, cofocus: undefined },
  pending: { relation: 'pending', focusing: false, cofocus: undefined },
  none: { relation: 'none', canRequest: true, focusing: false, cofocus: undefined },
  blocked: { relation: 'blocked', focusing: false, cofocus: undefined },
  blockedBy: { relation: 'blockedBy', focusing: false },
  'in a public group': { relation: 'none', peekHidden: true },
};

/** Groups 1 to 5: the user takes part, has left, came too late, owns a quiet one, and is a member of another. */
export const others: Answers = {
  coop: {
    // Group 3 is only watched; 4 and 5 appear in neither list.
    state: () => ({
      challenges: [aGroupChallenge(1), aGroupChallenge(2, { abandoned: true, canRejoin: true })],
      watching: [{ studyGroupId: 3, dotCount: 8, endsAt: inHours(3) }],
    }),
    // Id 41 finds the second past sky, "Exam week"; 7 finds none and gets a new active sky.
    show: (id) => PAST_SKIES.find((sky) => sky.id === id) ?? aSharedSky(Number(id)),
    // Group 4 can be opened by the user now; for any other id the last one was called off and the
    // group is free in two hours. The past skies are the same for all.
    groupHistory: (id) => ({
      data: PAST_SKIES,
      opening:
        id === 4
          ? { last: { outcome: 'discovered' }, you: { canOpen: true } }
          : { last: { outcome: 'called_off' }, groupFreeAt: inHours(2) },
    }),
    // Nothing is kept: a sky that was named comes back unchanged from `show`.
    name: () => null,
    profilePin: () => null,
  },
  friends: {
    // The id is a key of `PROFILES`, such as "incoming", not a number.
    profile: (id) => aProfile(PROFILES[id]),
    // The middle day has 9 moments and no name, the others 24 and a name. `revealedName` comes
    // after the spread, so it overrides what `aSky` brings.
    skies: () => ({
      solo: ['2026-03-13', '2026-03-10', '2026-03-07'].map((date, nth) => ({
        ...aSky(date, nth === 1 ? 9 : 24),
        revealedName: nth === 1 ? undefined : 'The Fox',
      })),
      duo: [aSharedSky(7, { artName: 'Library', dotCount: 24, finishedAt: '2026-03-11T18:00:00Z' })],
      group: [aSharedSky(8, { state: 'failed', finishedAt: '2026-03-09T18:00:00Z' })],
    }),
  },
};
